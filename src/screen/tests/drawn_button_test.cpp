/*
 * Paints a ground and a bar in place of words, and checks that isButtonAround accepts a ground
 * close around the words but not a missing one, a row across the picture or a large panel.
 */
#include "screen/perceive/drawn_button.h"

#include <gtest/gtest.h>
#include <QPainter>

using namespace vebo;

TEST(DrawnButton, HasAnEdgeAllAroundItsWords) {
    constexpr QRect words(100, 60, 70, 14);
    const struct {
        const char *what;
        QRect ground;
        QColor color;
        bool isButton;
    } cases[] = {
        {"a button", words.adjusted(-20, -8, 20, 8), Qt::blue, true},
        {"a pale one", words.adjusted(-12, -6, 12, 6), QColor(245, 245, 245), true},
        {"a line of text", {}, Qt::white, false},
        {"a marked row of a list", {0, 50, 400, 34}, Qt::blue, false},
        {"a panel", {10, 10, 300, 180}, Qt::lightGray, false},
    };
    for (const auto &one : cases) {
        QImage picture(400, 200, QImage::Format_RGB32);
        picture.fill(Qt::white);
        QPainter painter(&picture);
        // An empty ground paints nothing, which leaves the words on plain white.
        painter.fillRect(one.ground, one.color);
        painter.fillRect(words.adjusted(0, 0, 0, -4), Qt::black);
        EXPECT_EQ(isButtonAround(words, picture), one.isButton) << one.what;
    }
}
