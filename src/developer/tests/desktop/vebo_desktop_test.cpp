/*
 * Starts the program on a desktop and looks at it from outside: at single points of the screen,
 * their colours and what a screen reader finds. The program is a process of its own, so its
 * changes are waited for with waitUntil.
 */
#include "testing/screen_reader.h"
#include "testing/vebo_test.h"

using namespace vebo;

namespace {

// Both lie on the middle line of a screen 1440 wide. The open notch reaches down to 200, the drip
// to 40.
constexpr QPoint onTheOpenNotch(720, 200);
constexpr QPoint onTheDrip(720, 40);

} // namespace

TEST_F(VeboTest, ASecondOneOpensTheNotchOfTheFirst) {
    start();
    EXPECT_FALSE(isNotchAt(onTheOpenNotch));
    // execute() waits for the end of the second process, so 0 means that it has left and doesn't
    // stay beside the first.
    EXPECT_EQ(QProcess::execute(program(), {}), 0);
    EXPECT_TRUE(waitUntil([&] { return isNotchAt(onTheOpenNotch); }));
    user.click({100, 700});
    user.goBackToWork();
    EXPECT_TRUE(waitUntil([&] { return !isNotchAt(onTheOpenNotch); }));
}

TEST_F(VeboTest, CanBeUsedWithAScreenReader) {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    // The names looked for below are the English ones.
    environment.insert("LC_ALL", "en_US.UTF-8");
    start(environment);
    ScreenReader reader;
    ASSERT_TRUE(waitUntil([&] { return reader.finds("Vebo"); }));
    EXPECT_TRUE(reader.press("Vebo"));
    EXPECT_TRUE(waitUntil([&] { return reader.finds("Ready"); }));
    EXPECT_FALSE(reader.finds("Back")) << "which is hidden";
    EXPECT_TRUE(reader.press("Jobs"));
    EXPECT_TRUE(waitUntil([&] { return reader.finds("Back") && !reader.finds("Ready"); }));
    EXPECT_TRUE(reader.press("Close"));
    EXPECT_TRUE(waitUntil([&] { return !isNotchAt(onTheOpenNotch); }));
}

TEST_F(VeboTest, StartsWithoutDBus) {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
    start(environment);
    EXPECT_TRUE(waitUntil([&] { return isNotchAt(onTheDrip); })); // where it says so
}

TEST_F(VeboTest, GrowsWithTheScreensScale) {
    user.setScale(1);
    start();
    constexpr QPoint belowTheSmallNotch(720, 7);
    EXPECT_FALSE(isNotchAt(belowTheSmallNotch));
    user.setScale(2);
    EXPECT_TRUE(waitUntil([&] { return isNotchAt(belowTheSmallNotch); }));
    user.setScale(1);
    // The point at height 1 tells a notch that has shrunk from one that is gone.
    EXPECT_TRUE(waitUntil([&] { return !isNotchAt(belowTheSmallNotch) && isNotchAt({720, 1}); }));
}

TEST_F(VeboTest, HangsInTheMiddleOfTheMainScreenWhileScreensComeAndGo) {
    start();
    // A failed ASSERT leaves only this lambda; the test itself goes on.
    const auto xrandr = [](const QStringList &arguments) {
        ASSERT_EQ(QProcess::execute("xrandr", arguments), 0);
    };
    // This is also the border between the two monitors below. Each is 720 wide, so the left one
    // has its middle at 360.
    constexpr QPoint middleOfBoth(720, 1);
    constexpr QPoint middleOfTheLeftOne(360, 1);
    xrandr({"--setmonitor", "left", "720/190x900/238+0+0", "screen"});
    xrandr({"--setmonitor", "right", "720/190x900/238+720+0", "none"});
    EXPECT_TRUE(waitUntil([&] { return isNotchAt(middleOfTheLeftOne); }));
    EXPECT_FALSE(isNotchAt(middleOfBoth));
    xrandr({"--delmonitor", "left"});
    xrandr({"--delmonitor", "right"});
    EXPECT_TRUE(waitUntil([&] { return isNotchAt(middleOfBoth); }));
}

TEST_F(VeboTest, HidesNothingWithoutACompositor) {
    start();
    constexpr QPoint besideTheNotch(420, 20); // but in its window
    EXPECT_TRUE(waitUntil([&] { return user.colorAt(besideTheNotch) == DesktopUser::ownColor; }));
    user.endCompositor();
    EXPECT_TRUE(waitUntil([&] { return user.colorAt(besideTheNotch) == DesktopUser::ownColor; }));
    // A window that had vanished would pass the check of the colour too.
    EXPECT_TRUE(waitUntil([&] { return isNotchAt({720, 1}); }));

    // The first must have ended before the next start, or that one would only open the notch of
    // the first.
    vebo.terminate();
    ASSERT_TRUE(vebo.waitForFinished());
    start();
    EXPECT_EQ(user.colorAt(besideTheNotch), DesktopUser::ownColor);
    EXPECT_TRUE(waitUntil([&] { return isNotchAt(onTheDrip); })); // where it says what is missing
}
