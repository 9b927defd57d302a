/*
 * Asks Permissions about the kinds that this desktop decides, and about the microphone, which
 * counts as refused until a source is set for it.
 */
#include "platform/permissions.h"

#include <gtest/gtest.h>

#include "platform/applications.h"
#include "testing/run_task.h"

using namespace vebo;

TEST(Permissions, KnowsOfAccessibilityAndAsksOthersForTheRest) {
    const auto applications = Applications::ofSystem();
    Permissions permissions(*applications);
    EXPECT_TRUE(permissions.isGranted(PermissionKind::screen));
    // Unlike the screen, this may take a moment to become known, hence the wait.
    EXPECT_TRUE(waitUntil([&] { return permissions.isGranted(PermissionKind::accessibility); }));
    EXPECT_TRUE(runTask(permissions.request(PermissionKind::accessibility)));

    EXPECT_FALSE(permissions.isGranted(PermissionKind::microphone));
    EXPECT_FALSE(runTask(permissions.request(PermissionKind::microphone)));
    bool isGranted = true;
    const auto answer = [&] { return isGranted; };
    // The source is asked anew on each call: once the flag turns false below, the answer changes
    // without another setSource.
    permissions.setSource(PermissionKind::microphone, {answer, {}});
    EXPECT_TRUE(permissions.isGranted(PermissionKind::microphone));
    isGranted = false;
    EXPECT_FALSE(permissions.isGranted(PermissionKind::microphone));
}
