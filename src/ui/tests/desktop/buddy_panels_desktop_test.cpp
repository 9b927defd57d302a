/*
 * Checks on a real desktop that the marks appear where they should and that the panels leave the
 * mouse to the windows below, except while a stroke is captured. The controller holds the marks
 * and the phase, the panels show them as overlays, and the desktop user clicks and reads the
 * colours from the screen. Time for the controller stands still until a test advances the clock.
 */
#include "ui/buddy/buddy_panels.h"

#include <gtest/gtest.h>
#include <QProcess>
#include <QQmlEngine>

#include "model/app_model.h"
#include "model/buddy/buddy_controller.h"
#include "testing/desktop_user.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "ui/kit/view_model.h"

using namespace vebo;

namespace {

struct BuddyPanelsTest : testing::Test {
    DesktopUser user;
    ManualClock clock;
    AppModel model{clock};
    QQmlEngine engine;
    Overlays overlays{engine};
    Screens screens;
    // The notch sits on the main screen and the pointer stays at the origin, so the real pointer
    // has no influence.
    BuddyController buddy{clock,
                          {.notch = [] { return NotchGeometry::on(Screens::mainFrame()); },
                           .pointer = [] { return QPointF(); }}};
    BuddyPanels panels{buddy, clock, overlays, screens};

    BuddyPanelsTest() { showModel(engine, model); }

    bool becomes(QPoint pixel, unsigned color) {
        // Windows reach the screen some time after the model changes, hence the waiting.
        return waitUntil([&] { return user.colorAt(pixel) == color; });
    }
    /// It has a white dot in its middle.
    void markAt(int number, QPointF pixel) {
        // Tests count pixels from the top, the controller from the bottom, so the point is
        // flipped.
        buddy.addMark(number, {.point = Screens::flipped(pixel), .action = StepAction::click});
    }
};

TEST_F(BuddyPanelsTest, MarksStandOnTheirScreensAndNeverOnTheNotch) {
    const auto xrandr = [](const QString &arguments) {
        ASSERT_EQ(QProcess::execute("xrandr", arguments.split(' ')), 0);
    };
    markAt(1, {720, 10});
    markAt(2, {200, 300});
    markAt(3, {1200, 700});
    ASSERT_TRUE(becomes({1200, 700}, 0xFFFFFF));
    // This mark would lie on the notch. It was added before the one just waited for, and still its
    // place keeps the desktop's own colour.
    EXPECT_EQ(user.colorAt({720, 10}), DesktopUser::ownColor);
    user.click({200, 300});
    EXPECT_EQ(user.received(), QStringList{"click"});

    // Splits the screen into two halves of 720 pixels, the left one only 600 high, to see the
    // marks spread over two screens.
    xrandr("--setmonitor right 720/190x900/238+720+0 screen");
    xrandr("--setmonitor left 720/190x600/238+0+0 none");
    EXPECT_TRUE(waitUntil([] { return Screens::frames().size() == 2; }));
    EXPECT_TRUE(becomes({200, 300}, 0xFFFFFF));
    EXPECT_TRUE(becomes({1200, 700}, 0xFFFFFF));
    // Column 734 is 14 pixels to the right of the seam, where a badge from the left screen must
    // not reach.
    for (int y = 200; y < 340; y += 5)
        EXPECT_EQ(user.colorAt({734, y}), DesktopUser::ownColor) << "the left screen's badge";
    xrandr("--delmonitor left --delmonitor right");
    EXPECT_TRUE(waitUntil([] { return Screens::frames().size() == 1; }));

    buddy.clearMarks(0s);
    // The marks go by the controller's clock, which doesn't move by itself.
    clock.advance(1s);
    EXPECT_FALSE(panels.mainView());
    EXPECT_TRUE(becomes({200, 300}, DesktopUser::ownColor));
}

TEST_F(BuddyPanelsTest, TakesTheMouseOnlyForAStroke) {
    buddy.appear(BuddyModel::Phase::listening);
    buddy.model().setCapturingStroke(true);
    ASSERT_TRUE(waitUntil([&] { return panels.mainView()->isExposed(); }));
    user.click({200, 300});
    ASSERT_TRUE(waitUntil([&] { return !buddy.model().stroke().isEmpty(); }));
    // Counted from the bottom of a screen 900 high: 900 - 300 = 600.
    EXPECT_EQ(buddy.model().stroke().first(), QPointF(200, 600));
    EXPECT_EQ(user.received(), QStringList());

    buddy.model().setCapturingStroke(false);
    // Clicks again each time, since the panel may take a moment to let the mouse through.
    EXPECT_TRUE(waitUntil([&] {
        user.click({200, 300});
        return !user.received().isEmpty();
    }));
}

} // namespace
