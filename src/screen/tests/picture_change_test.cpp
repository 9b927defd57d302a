/*
 * Pins down which differences between two pictures of a screen count as a change and when a place
 * still holds the same thing. The tests paint small pictures in memory and hand them to
 * PictureChange, so they need no real screen. Those on changes compare with the fixture's white
 * screen, those on sameness paint a picture of their own.
 */
#include "screen/perceive/picture_change.h"

#include <gtest/gtest.h>
#include <QPainter>
#include <QPainterPath>

namespace vebo {
namespace {

class PictureChangeTest : public testing::Test {
protected:
    // A new QImage has undefined pixels, so without this the comparisons would start from noise.
    PictureChangeTest() { screen.fill(Qt::white); }

    /// A button 80 by 30 at the left edge.
    static QImage button(const QString &text, QColor ground = Qt::lightGray,
                         QColor ink = Qt::black) {
        QImage picture(200, 100, QImage::Format_RGB32);
        picture.fill(Qt::white);
        QPainter painter(&picture);
        painter.fillRect(place, ground);
        painter.setPen(ink);
        QFont font;
        font.setPixelSize(14);
        painter.setFont(font);
        painter.drawText(place, Qt::AlignCenter, text);
        return picture;
    }
    QImage with(const QRect &part, QColor color) const {
        QImage changed = screen;
        // Painting detaches the copy, so screen itself stays white. The painter is a temporary and
        // has finished by the end of this line.
        QPainter(&changed).fillRect(part, color);
        return changed;
    }
    std::optional<QRect> changed(const QImage &now, const Motion &motion = {}) const {
        return PictureChange::find(screen, now, screen.rect(), motion);
    }

    static constexpr QRect place{0, 20, 80, 30};
    QImage screen{2560, 1440, QImage::Format_RGB32};
};

TEST_F(PictureChangeTest, FindsOneDigitOnALargeScreenButNoCursor) {
    EXPECT_EQ(changed(with({2000, 700, 5, 1}, Qt::black)), QRect(2000, 700, 5, 1));
    // The shape decides, not the number of pixels: 5 by 1 counts with 5 of them, 2 by 30 doesn't
    // with 60.
    EXPECT_FALSE(changed(with({2000, 700, 2, 30}, Qt::black)));
    EXPECT_FALSE(changed(with({0, 0, 50, 50}, QColor(245, 245, 245)))) << "lit up by the pointer";
}

TEST_F(PictureChangeTest, WhatMovesByItselfDoesNotCount) {
    const QRect film{0, 0, 64, 64};
    Motion motion;
    // The film changes four times between black and white, so its place is known to move.
    for (int frame = 0; frame < 5; ++frame)
        motion.add(with(film, frame % 2 ? Qt::white : Qt::black));
    EXPECT_FALSE(changed(with(film, Qt::black), motion));
    // The motion excuses just its own place: the same black square at x 500 still counts.
    EXPECT_TRUE(changed(with({500, 0, 64, 64}, Qt::black), motion));

    Motion popUp;
    for (int frame = 0; frame < 5; ++frame)
        popUp.add(with(film, frame < 2 ? Qt::white : Qt::black));
    EXPECT_TRUE(changed(with(film, Qt::black), popUp)) << "it has come up once";
}

TEST_F(PictureChangeTest, AButtonMayLightUpButNotSaySomethingElse) {
    const QImage seen = button("Details");
    const struct {
        QImage now;
        bool isSame;
    } cases[] = {
        {seen, true},
        {button("Details", Qt::white), true},
        {button("Details", Qt::darkBlue, Qt::white), true},
        {button("Buy now"), false},
        {button("Detail 5"), false},
        {button("Buy now", Qt::darkBlue, Qt::white), false},
        {button(""), false},
    };
    for (const auto &one : cases)
        EXPECT_EQ(PictureChange::isSameThing(seen, one.now, place), one.isSame) << &one - cases;
}

// The compared part runs from x 140 to 260, while the words begin at 10. It is the last argument,
// the whole row, that brings them into the comparison.
TEST_F(PictureChangeTest, KnowsARowByItsTextWhereItsMiddleIsEmpty) {
    const auto row = [](const QString &text, QColor ground, QColor ink) {
        QImage picture(400, 30, QImage::Format_RGB32);
        picture.fill(ground);
        QPainter painter(&picture);
        painter.setPen(ink);
        painter.drawText(QPointF(10, 20), text);
        return picture;
    };
    const QImage seen = row("Everyone", Qt::white, Qt::black);
    const auto isSame = [&](const QImage &now) {
        return PictureChange::isSameThing(seen, now, {140, 0, 120, 30}, {},
                                          PictureChange::Pointer::there, seen.rect());
    };
    EXPECT_TRUE(isSame(row("Everyone", Qt::darkBlue, Qt::white)));
    EXPECT_FALSE(isSame(row("Only me", Qt::darkBlue, Qt::white)));
    EXPECT_FALSE(isSame(row("Everyone                          Buy", Qt::darkBlue, Qt::white)));
}

TEST_F(PictureChangeTest, KnowsALineFromTextThatIsMarked) {
    QPolygonF circle;
    // 40 steps of 0.157 make 6.28, about 2π, so the outline closes.
    for (int step = 0; step <= 40; ++step)
        circle += QPointF(400 + 150 * std::cos(step * 0.157), 400 + 150 * std::sin(step * 0.157));
    QImage drawn = screen;
    QPainter painter(&drawn);
    painter.setPen(QPen(Qt::black, 3));
    painter.drawPolyline(circle);
    painter.end();
    EXPECT_TRUE(PictureChange::hasLineAlong(circle, screen, drawn));
    EXPECT_FALSE(PictureChange::hasLineAlong(circle, screen, screen));
    // The circle spans 250 to 550 both ways and lies wholly in the blue block. Each point on it
    // has changed, but so has everything around it, and that is no line.
    EXPECT_FALSE(PictureChange::hasLineAlong(circle, screen, with({0, 200, 900, 400}, Qt::blue)));
}

} // namespace
} // namespace vebo
