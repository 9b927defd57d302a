#include "system/process/cli_environment.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(CLIEnvironment, KeepsWhatWasMeantForVeboFromItsChildren) {
    QProcessEnvironment own;
    own.insert("CLAUDE_CONFIG_DIR", "x");
    own.insert("ANTHROPIC_BASE_URL", "x");
    own.insert("TERM", "xterm");
    own.insert("LANG", "it_IT");
    const auto made = CLIEnvironment::made(own, "/home/me", "/usr/bin:/snap/bin");
    QStringList names = made.keys();
    names.sort();
    EXPECT_EQ(names, QStringList({"LANG", "NO_COLOR", "PATH", "TERM"}));
    EXPECT_EQ(made.value("TERM"), "dumb");
    EXPECT_TRUE(made.value("PATH").startsWith("/home/me/.local/bin:"));
    EXPECT_TRUE(made.value("PATH").endsWith(":/usr/bin:/snap/bin"));
    EXPECT_TRUE(CLIEnvironment::made(own, "/home/me", {})
                    .value("PATH")
                    .endsWith("/usr/bin:/bin:/usr/sbin:/sbin"));
}

TEST(CLIEnvironment, FindsPrograms) {
    EXPECT_TRUE(CLIEnvironment::which("sh").endsWith("/sh"));
    EXPECT_EQ(CLIEnvironment::which("no such program"), "");
    EXPECT_EQ(CLIEnvironment::which(""), "");
}
