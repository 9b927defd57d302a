/*
 * Tries the session's screenshots and its dark style on the test's desktop, and expects a failure
 * for what that desktop has no service for.
 */
#include "platform/linux/dbus/linux_session.h"

#include <QImage>

#include "platform/linux/x11/x11_capture.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

TEST(LinuxSession, TakesScreenshots) {
    SystemClock clock;
    LinuxSession session(clock, std::make_shared<X11Capture>(clock));
    const QTemporaryDir folder;
    ASSERT_TRUE(runTask(session.takeScreenshot(folder.path() + "/screen.png")));
    // The size of the test's screen: the picture must show all of it.
    EXPECT_EQ(QImage(folder.path() + "/screen.png").size(), QSize(1440, 900));
    EXPECT_FALSE(runTask(session.takeScreenshot("/no/such/folder/screen.png")));
}

TEST(LinuxSession, ChangesTheStyle) {
    SystemClock clock;
    LinuxSession session(clock, nullptr);
    // Whatever the style was before, one of the two is a real change, and reading it back shows
    // that it took effect.
    for (const bool dark : {true, false}) {
        EXPECT_TRUE(runTask(session.setDark(dark)));
        EXPECT_EQ(runTask(session.isDark()), dark);
    }
}

TEST(LinuxSession, SaysWhatABareDesktopCannotDo) {
    SystemClock clock;
    LinuxSession session(clock, nullptr);
    EXPECT_FALSE(runTask(session.lock()));
    EXPECT_FALSE(runTask(session.sleepDisplay()));
    EXPECT_FALSE(runTask(session.setDoNotDisturb(true)));
}

} // namespace
