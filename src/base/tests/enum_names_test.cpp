/*
 * Checks that each value of an enumeration turns into its name as written in the code and back,
 * and that a name wrong in its case, by a space or by a letter gives no value.
 */
#include "base/enum_names.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {
enum class Agent { claude, claudeCode, codex };
}

TEST(EnumNames, AreThoseOfTheCode) {
    EXPECT_EQ(enumCount<Agent>, 3);
    for (const Agent agent : enumValues<Agent>)
        EXPECT_EQ(enumFromName<Agent>(enumName(agent)), agent);
    EXPECT_EQ(enumName(Agent::claudeCode), "claudeCode");
    for (const char *unknown : {"", "ClaudeCode", "claude code", "codexx"})
        EXPECT_FALSE(enumFromName<Agent>(QString(unknown))) << unknown;
}
