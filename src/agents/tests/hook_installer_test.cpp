/*
 * Checks how Vebo's hooks are written into a user's JSON settings, recognised there and taken out
 * again. The functions work on text alone: install and uninstall return the new settings, or
 * nothing if they can't make sense of the old ones. The main rule is that uninstalling gives back
 * what the user had.
 */
#include "agents/hooks/hook_installer.h"

#include <gtest/gtest.h>

#include <QJsonArray>
#include <QJsonDocument>

using namespace vebo;
using namespace vebo::HookInstaller;

namespace {

// Comparing parsed documents ignores spacing and the order of keys, which may change on the way.
QJsonDocument json(const QByteArray &text) {
    return QJsonDocument::fromJson(text);
}

TEST(HookInstaller, WhatTheUserHadIsThereAfterwards) {
    // The big number is 2^53 + 1, which a double would round to ...992. The last case holds
    // entries of unexpected types, which have to be kept as well.
    for (const QByteArray settings : {
             "{}",
             R"({"model": "x", "big": 9007199254740993, "env": {"A": "é/😀"}})",
             R"({"hooks": {"Stop": [{"matcher": "", "hooks": [{"command": "say done"}]}]}})",
             R"({"hooks": {"Stop": [{"hooks": []}, 7], "PreToolUse": [], "Other": 1}})",
         }) {
        SCOPED_TRACE(settings.constData());
        const QByteArray once = install(settings, "/old.sock", "old").value();
        const QByteArray twice = install(once, "/it's.sock", "new").value();
        // One install writes nine entries. If the second had added to the first instead of
        // replacing it, there would be 18.
        EXPECT_EQ(twice.count("--unix-socket"), 9);
        EXPECT_TRUE(isInstalled(twice, "/it's.sock", "new"));
        EXPECT_FALSE(isInstalled(twice, "/it's.sock", "old"));
        EXPECT_FALSE(isInstalled(twice, "/old.sock", "new"));
        // With a single event missing, the hooks no longer count as installed.
        EXPECT_FALSE(isInstalled(QByteArray(twice).replace("\"StopFailure\"", "\"X\""),
                                 "/it's.sock", "new"));
        EXPECT_EQ(json(uninstall(twice).value()), json(settings));
    }
}

TEST(HookInstaller, OfAMixedGroupOnlyVebosEntriesGo) {
    // The third entry also calls curl with a socket but has another path, so the path must decide
    // whose entry it is. The group stays because it still has an entry.
    const QByteArray settings = R"({"hooks": {"Stop": [{"hooks": [
        {"command": "curl --unix-socket /s http://localhost/vebo/t/Stop"},
        {"url": "http://127.0.0.1:7777/vebo/t/Stop"},
        {"command": "curl --unix-socket /s http://localhost/mine"}]}]}})";
    EXPECT_EQ(json(uninstall(settings).value()), json(R"({"hooks": {"Stop": [{"hooks": [
        {"command": "curl --unix-socket /s http://localhost/mine"}]}]}})"));
}

TEST(HookInstaller, WhatItDoesNotUnderstandIsNotWrittenOver) {
    // A list at the top, a comma too many, hooks as a list, and an event that holds an object
    // instead of a list.
    for (const QByteArray settings :
         {"[]", "{\"a\": 1,}", R"({"hooks": [1]})", R"({"hooks": {"Stop": {"command": "x"}}})"})
        EXPECT_FALSE(install(settings, "/s", "t")) << settings.constData();
    EXPECT_FALSE(uninstall("{"));
}

} // namespace
