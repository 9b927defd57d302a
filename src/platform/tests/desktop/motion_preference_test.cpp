/*
 * Switches the desktop's setting for animations off and on, and checks that MotionPreference takes
 * up the value it finds at first and then follows a change while it exists.
 */
#include "platform/motion_preference.h"

#include <gtest/gtest.h>
#include <QProcess>

#include "testing/run_task.h"

using namespace vebo;

TEST(MotionPreference, FollowsTheDesktopsSettingForAnimations) {
    const auto enable = [](const char *value) {
        return QProcess::execute(
            "gsettings", {"set", "org.gnome.desktop.interface", "enable-animations", value});
    };
    ASSERT_EQ(enable("false"), 0);
    const MotionPreference motion;
    EXPECT_TRUE(waitUntil([&] { return motion.isReduced(); }));
    ASSERT_EQ(enable("true"), 0);
    EXPECT_TRUE(waitUntil([&] { return !motion.isReduced(); }));
}
