/*
 * Opens the details window on a real desktop and checks its place, its quick reopening and how it
 * treats the user's input, with and without a compositor. Setting details in the stealth state
 * opens the window, and empty details close it.
 */
#include "ui/answers/details_window.h"

#include <gtest/gtest.h>
#include <QProcess>
#include <QQmlEngine>
#include <QQuickItem>

#include "model/app_model.h"
#include "model/state/stealth_state.h"
#include "testing/desktop_user.h"
#include "testing/run_task.h"
#include "ui/kit/view_model.h"

using namespace vebo;

namespace {

struct DetailsWindowTest : testing::Test {
    static constexpr QPoint inside{720, 560};

    DesktopUser user;
    SystemClock clock;
    AppModel model{clock};
    QQmlEngine engine;
    Overlays overlays{engine};
    DetailsWindow window{overlays, model};

    DetailsWindowTest() { showModel(engine, model); }

    bool opens() {
        model.stealth().setDetails(StealthDetails{.question = "Why?", .done = true});
        // Waits for the end of the fade and for the black pixel on the screen, as the view can be
        // ready before its picture is visible.
        return waitUntil([&] {
            return window.view() && window.view()->contentItem()->opacity() == 1 &&
                   user.colorAt(inside) == 0x000000;
        });
    }
};

TEST_F(DetailsWindowTest, CanBeReopenedAtOnceAndLeavesTheKeyboardAlone) {
    ASSERT_TRUE(opens());
    EXPECT_EQ(window.view()->geometry(), QRect(330, 42, 780, 558));
    model.stealth().setDetails({});
    // There is no wait after the closing, so the window is asked to open while it may still be
    // fading out.
    ASSERT_TRUE(opens());
    user.click(inside);
    user.type("a");
    // The click stays with the window, yet the key typed after it reaches the user's own window.
    EXPECT_EQ(user.received(), QStringList{"a"});

    model.stealth().setDetails({});
    EXPECT_TRUE(waitUntil([&] { return user.colorAt(inside) == DesktopUser::ownColor; }));
}

TEST_F(DetailsWindowTest, NeedsNoCompositor) {
    user.endCompositor();
    ASSERT_TRUE(waitUntil([&] { return !overlays.areAllowed(); }));
    EXPECT_TRUE(opens());
    // One pixel inside the window's corner the desktop must still show, even without a compositor
    // to blend it.
    EXPECT_TRUE(waitUntil([&] { return user.colorAt({331, 43}) == DesktopUser::ownColor; }));
    // Brings a compositor back for whatever uses this desktop next.
    EXPECT_EQ(QProcess::execute("picom", {"--daemon", "--backend=xrender", "--config=/dev/null"}),
              0);
}

} // namespace
