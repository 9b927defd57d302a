/*
 * Checks that a sentence's language is told by its small words, and that nothing is told when they
 * tip to neither side.
 */
#include "language/text_language.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(TextLanguage, IsToldByTheSmallestWords) {
    // "giardino or orto" stays English: the Italian names don't outweigh the small words around
    // them.
    const std::pair<const char *, std::optional<Language>> cases[] = {
        {"In quale progetto devo cercare il bug?", Language::italian},
        {"Which project is the bug in?", Language::english},
        {"Vuoi che lavori su weather-app?", Language::italian},
        {"Should I work on giardino or orto?", Language::english},
        {"Ok, Claude Code.", {}},
        {"", {}},
    };
    for (const auto &[text, language] : cases)
        EXPECT_EQ(languageOf(text), language) << text;
}
