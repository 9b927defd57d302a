/*
 * Checks which answers let something through that was refused before: a turn of mind such as
 * "anzi" or "after all" does, while a bare yes, a question or a request about something else does
 * not.
 */
#include "language/agreement.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(Agreement, WhatWasRefusedTakesMoreThanAYes) {
    for (const char *words : {"actually, allow it", "anzi sì, fallo", "no wait, allow it after all",
                              "I changed my mind", "consentilo lo stesso", "ok do it after all"})
        EXPECT_TRUE(Agreement::allowsAfterAll(Request(words).words())) << words;
    for (const char *words : {"yes", "ok great", "no", "no, wait", "ma ok", "actually no",
                              "allow it?", "actually, allow notifications"})
        EXPECT_FALSE(Agreement::allowsAfterAll(Request(words).words())) << words;
}
