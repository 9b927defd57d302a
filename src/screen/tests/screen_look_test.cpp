/*
 * Checks that one numbered list serves the description, the marks in the picture and the point to
 * click, and that scrolling keeps clear of a popup the wheel would turn. Places have y upwards,
 * while descriptions and pictures count from the top left.
 */
#include "screen/perceive/screen_look.h"

#include <gtest/gtest.h>

#include "screen/perceive/mark_renderer.h"

namespace vebo {
namespace {

// With a display that begins at x -1000, a step that forgets to take off the origin shows up.
const QRectF display(-1000, 0, 1000, 1000);

TEST(ScreenLook, HasOneNumberForListPictureAndClick) {
    const QList<UIControl> controls{
        {.kind = UIControl::Kind::menuItem, .label = "Quit", .menuPath = {"File", "Quit"}},
        {.label = "Send", .frame = QRectF(-600, 480, 200, 40)},
        {.label = "Elsewhere", .frame = QRectF(100, 0, 50, 50)}};
    const QList<TextBox> text{{"Send", {-520, 490, 40, 20}},
                              {"x", {-900, 100, 10, 10}},
                              {"Dear Anna", {-900, 880, 200, 40}}};
    const ScreenLook look{.display = display,
                          .elements = ScreenLook::merge(controls, text, display)};
    // The middle of “Dear Anna” is (-800, 900), so 200 from the left and 100 from the top. The
    // text “Send” lies in the button and merges with it. Neither “x” nor the control at x 100, off
    // the display, gets a number.
    EXPECT_EQ(look.describe(Language::english), "[1] text “Dear Anna” @200,100\n"
                                                "[2] button “Send” @500,500\n"
                                                "[3] menu item File ▸ Quit (in a closed menu)");
    EXPECT_EQ(look.point(2), QPointF(-500, 500));
    EXPECT_EQ(look.point(QPointF(0, 0)), QPointF(-1000, 1000));
    // 3 is a menu item without a frame and 4 is past the end of the list.
    EXPECT_FALSE(look.point(3) || look.point(4));

    QImage picture(2000, 2000, QImage::Format_RGB32);
    picture.fill(Qt::white);
    const QImage marked = MarkRenderer::render(look.elements, picture, display, 1000);
    // The frame of “Dear Anna” has its top left corner at (100, 80) in the picture; this is one
    // pixel further in.
    EXPECT_EQ(marked.pixel(101, 81), 0xFF1A73FF);
    EXPECT_EQ(marked.pixel(401, 481), 0xFFFF2666);
}

TEST(ScreenLook, ScrollsBesideWhatTheWheelWouldTurn) {
    ScreenLook look{.display = display};
    const QRectF list(-800, 300, 200, 20); // it comes under the pointer when the page moves
    look.shown = {{.kind = UIControl::Kind::popup, .label = "A year", .frame = list}};
    look.text = {{"Keep photos for", QRectF(-950, 302, 100, 16)}};
    // The popup and the text beside it count as one span from -950 to -600. The pointer goes 2
    // past its left end, to -952, or to -598 if that would leave the window. With no room on
    // either side it stays where it was asked for, but on the popup itself there is no place at
    // all.
    const struct {
        QPointF at;
        double left, right; ///< of the window
        std::optional<QPointF> place;
    } cases[] = {
        {{-790, 500}, -1000, 0, QPointF(-952, 500)},
        {{-500, 500}, -1000, 0, QPointF(-500, 500)}, // in another column
        {{-790, 500}, -950, 0, QPointF(-598, 500)},  // and not in the neighbouring window
        {{-750, 500}, -950, -600, QPointF(-750, 500)},
        {{-750, 310}, -950, -600, std::nullopt},
    };
    for (const auto &[at, left, right, place] : cases)
        EXPECT_EQ(look.placeToScroll(at, QRectF(left, 0, right - left, 1000)), place);
}

} // namespace
} // namespace vebo
