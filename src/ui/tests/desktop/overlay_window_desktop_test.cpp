/*
 * Puts an overlay over the whole screen and judges it from outside, by the colour of pixels and by
 * which clicks and letters still reach the user's own window. The overlay fills a view through
 * fill() when it needs one, and Overlays can take that view away and bring it back without the
 * overlay being shown anew.
 */
#include "ui/overlay/overlay_window.h"

#include <gtest/gtest.h>
#include <QProcess>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>

#include "testing/desktop_user.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A red square in the top left corner of an overlay that covers the screen of 1440 by 900.
class OverlayWindowTest : public testing::Test {
protected:
    static constexpr QRectF screen{0, 0, 1440, 900};

    DesktopUser user;
    QQmlEngine engine;
    Overlays overlays{engine};
    // Becomes null when the square is destroyed, which is how goes() tells a view that was torn
    // down from one that is merely not visible.
    QPointer<QQuickItem> content;
    OverlayWindow overlay{overlays, [this](QQuickView &view) { fill(view); }};

    void fill(QQuickView &view) {
        QQmlComponent square(&engine);
        square.setData("import QtQuick\nRectangle { width: 50; height: 50; color: 'red' }", {});
        content = qobject_cast<QQuickItem *>(square.create());
        // The QObject parent owns the square and deletes it with the view; the item parent below
        // is what gets it drawn. It needs both.
        content->setParent(view.contentItem());
        content->setParentItem(view.contentItem());
    }
    bool comes() {
        return waitUntil([&] { return user.colorAt({20, 20}) == 0xFF0000; });
    }
    bool goes() {
        return waitUntil(
            [&] { return !content && user.colorAt({20, 20}) == DesktopUser::ownColor; });
    }
};

TEST_F(OverlayWindowTest, LetsEverythingThroughUnlessItIsToTakeClicks) {
    EXPECT_FALSE(content);
    overlay.show(screen);
    ASSERT_TRUE(comes());
    EXPECT_EQ(user.colorAt({200, 200}), DesktopUser::ownColor);
    user.click({20, 20});
    EXPECT_EQ(user.received(), QStringList{"click"});

    overlay.setClicks(OverlayWindow::Clicks::taken);
    // The change reaches the window system late, so the click is repeated. received() starts
    // afresh each time, and an empty list means that this very click was taken.
    ASSERT_TRUE(waitUntil([&] {
        user.click({200, 200});
        return user.received().isEmpty();
    }));
    user.type("a");
    EXPECT_EQ(user.received(), QStringList{"a"});

    overlay.hide();
    ASSERT_TRUE(goes());
    user.click({200, 200});
    EXPECT_EQ(user.received(), QStringList{"click"});
}

TEST_F(OverlayWindowTest, IsAwayWhileTheScreenIsLocked) {
    overlay.show(screen);
    ASSERT_TRUE(comes());
    overlays.hideWhile(true);
    ASSERT_TRUE(goes());
    // Makes no view while hidden, but the wish is kept: the square comes back below without
    // another show().
    overlay.show(screen);
    EXPECT_FALSE(overlay.view());
    overlays.hideWhile(false);
    EXPECT_TRUE(comes());
}

TEST_F(OverlayWindowTest, IsAwayWithoutACompositor) {
    overlay.show(screen);
    ASSERT_TRUE(comes());
    user.endCompositor();
    EXPECT_TRUE(goes());
    // With --daemon the command returns once picom runs in the background, so 0 means that it has
    // started.
    ASSERT_EQ(QProcess::execute("picom", {"--daemon", "--backend=xrender", "--config=/dev/null"}),
              0);
    EXPECT_TRUE(comes());
}

} // namespace
