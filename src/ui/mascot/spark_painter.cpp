/*
 * Paints a star with four points and a face. motionOf turns mood and time into a hop, a tilt and a
 * size, which paintSpark puts into the painter's transform before anything is drawn. Ring, body,
 * eyes, mouth and extras then use plain coordinates of the field and all move as one. Later parts
 * cover earlier ones, so the ring comes first and the extras last.
 */
#include "ui/mascot/mascot_frame.h"

#include <cmath>
#include <numbers>

#include "ui/kit/colors.h"
#include "ui/mascot/mascot_shapes.h"

/// Drawn on a field of 24 by 24 units around the middle.
namespace vebo {

using namespace MascotShapes;

namespace {

constexpr QRgb eyeColor = 0x2B1206;

struct Motion {
    double drop = 0;
    double tilt = 0; ///< in radians
    double size = 1;
};

Motion motionOf(MascotMood mood, double time) {
    // The abs makes a bounce: up by 0.9 at most and never below the resting place. Several moods
    // borrow only its drop.
    const Motion hop{.drop = -0.9 * std::abs(std::sin(3.4 * time)),
                     .tilt = 0.08 * std::sin(2.1 * time)};
    switch (mood) {
    case MascotMood::idle:
    case MascotMood::speaking:
        return hop;
    case MascotMood::listening:
        return {hop.drop, hop.tilt, 1 + 0.08 * std::abs(std::sin(8 * time))};
    case MascotMood::thinking:
        return {.tilt = 0.12 * std::sin(1.3 * time)};
    case MascotMood::waiting:
        return {.drop = hop.drop, .tilt = 0.14 * std::sin(9 * time)};
    case MascotMood::done: {
        constexpr double turnLength = 0.7;
        // One full turn takes the first 0.7 of every 2.4 seconds. At time 5 the rest is 0.2, a
        // tilt of about 1.8 or 103 degrees. Going from 2π back to 0 shows no jump, as both look
        // the same.
        const double sinceTurn = std::fmod(time, 2.4);
        return {.drop = -1.6 * std::abs(std::sin(5 * time)),
                .tilt = sinceTurn < turnLength ? 2 * std::numbers::pi * sinceTurn / turnLength : 0};
    }
    case MascotMood::error:
        return {.drop = 0.7, .tilt = 0.25};
    case MascotMood::sleeping:
        return {.tilt = 0.05 * std::sin(0.9 * time)};
    }
}

void drawListeningRing(QPainter &painter, double time) {
    // The ring grows and fades 1.3 times a second. At time 1 the progress is 0.3, so the radius is
    // 9.2 and the opacity 0.49. It has faded out when it starts over.
    const double progress = std::fmod(1.3 * time, 1);
    const QColor color = seenThrough(Colors::veboOrange, 0.7 * (1 - progress));
    strokeArc(painter, roundPen(color, 0.5), {}, 8 + 4 * progress, 0, 2);
}

void drawBody(QPainter &painter, MascotMood mood) {
    // Four curves run clockwise from tip to tip, each the one before turned by a quarter. Their
    // control points lie near the middle and pull the sides in: the first passes through about
    // (3.8, -3.8).
    QPainterPath star({0, -11});
    star.cubicTo(2, -4.5, 4.5, -2, 11, 0);
    star.cubicTo(4.5, 2, 2, 4.5, 0, 11);
    star.cubicTo(-2, 4.5, -4.5, 2, -11, 0);
    star.cubicTo(-4.5, -2, -2, -4.5, 0, -11);
    painter.fillPath(star, mood == MascotMood::error ? QColor(0xE24B4A) : Colors::veboOrange);

    const QColor cheeks = seenThrough(0xFFB08A, 0.8);
    fillOval(painter, QRectF(-4.4, 0.65, 2.2, 1.3), cheeks);
    fillOval(painter, QRectF(2.2, 0.65, 2.2, 1.3), cheeks);
}

/// Where the eyes stand, between them.
QPointF gaze(const MascotFrame &frame) {
    if (frame.looksAhead() && frame.mood == MascotMood::waiting)
        return {0, -1.4};
    // The eyes jump from side to side about every 0.7 seconds instead of gliding.
    if (frame.looksAhead() && frame.mood == MascotMood::thinking)
        return {std::sin(4.5 * frame.time) < 0 ? -0.7 : 0.7, -1.1};
    // Straight ahead is 0.6 above the middle, which leaves room for the mouth.
    return {0.9 * frame.look.x(), 0.7 * frame.look.y() - 0.6};
}

double openness(const MascotFrame &frame, bool isRight) {
    if (frame.mood == MascotMood::listening)
        return 1.2;
    // At rest the eyes blink one by one.
    if (frame.mood == MascotMood::idle && isRight)
        return blink(frame.time + 1.3, 4.6);
    // Outside of idle and listening both eyes get the same time and period, so they blink
    // together.
    return blink(frame.time, 3.1);
}

void drawEye(QPainter &painter, const MascotFrame &frame, double side) {
    // The whole eye moves with the gaze, even when it is drawn as an arc or a cross.
    const QPointF middle = gaze(frame) + QPointF(2.1 * side, 0);
    const QPen pen = roundPen(eyeColor, 0.7);
    switch (frame.mood) {
    case MascotMood::sleeping:
        return strokeArc(painter, pen, middle - QPointF(0, 0.3), 0.9, 0.15, 0.85);
    case MascotMood::done:
        return strokeArc(painter, pen, middle + QPointF(0, 0.4), 1, 1.1, 1.9);
    case MascotMood::error:
        painter.setPen(pen);
        painter.drawLine(middle + QPointF(-0.8, -0.7), middle + QPointF(0.8, 0.7));
        painter.drawLine(middle + QPointF(0.8, -0.7), middle + QPointF(-0.8, 0.7));
        return;
    default:
        break;
    }
    const double open = openness(frame, side > 0);
    fillOval(painter, middle, 0.95, 1.45 * open, eyeColor);
    // The highlights are not clipped to the eye. At an openness of 0.3 the eye reaches 0.435 up
    // but the shine 0.89, so they go once the lid is half down.
    if (frame.hasDetails() && open > 0.5) {
        fillOval(painter, middle + QPointF(0.3, -0.55), 0.34, 0.34, Qt::white);
        fillOval(painter, middle + QPointF(-0.3, 0.5), 0.15, 0.15, Qt::white);
    }
}

void drawMouth(QPainter &painter, const MascotFrame &frame) {
    constexpr QRgb tongue = 0xFF8FA0;
    const QPen pen = roundPen(eyeColor, 0.7);
    switch (frame.mood) {
    case MascotMood::idle:
    case MascotMood::thinking: {
        QPainterPath smirk({-1, 1.9});
        smirk.quadTo(0.2, 3.1, 1.2, 1.6);
        return painter.strokePath(smirk, pen);
    }
    case MascotMood::speaking:
        // The depth swings between 0.4 and 1.5, so the mouth stays a little open between
        // syllables.
        return openMouth(painter, {0, 2.2}, 1, 0.4 + 1.1 * std::abs(std::sin(11 * frame.time)),
                         eyeColor, tongue);
    case MascotMood::done:
        return openMouth(painter, {0, 2}, 1.5, 1.6, eyeColor, tongue);
    case MascotMood::error:
        return strokeArc(painter, pen, {0, 3.6}, 1, 1.15, 1.85);
    case MascotMood::listening:
    case MascotMood::waiting:
    case MascotMood::sleeping:
        return fillOval(painter, QRectF(-0.55, 2, 1.1, 1.2), eyeColor);
    }
}

void drawExtras(QPainter &painter, const MascotFrame &frame) {
    const double time = frame.time;
    if (frame.mood == MascotMood::done) {
        for (int star = 0; star < 4; ++star) {
            const double angle = 0.8 * time + 1.57 * star;
            // The stars drift between 8.8 and 11.2 from the middle, around the tips at 11, each at
            // its own phase.
            const double distance = 10 + 1.2 * std::sin(4 * time + star);
            sparkle(painter, distance * QPointF(std::cos(angle), std::sin(angle)),
                    0.9 + 0.5 * std::abs(std::sin(5 * time + star)), Qt::white);
        }
    } else if (frame.mood == MascotMood::waiting) {
        fillOval(painter, QPointF(8, -8.5), 2.3, 2.3, Qt::white);
        painter.fillRect(QRectF(7.7, -10, 0.6, 1.9), Colors::veboOrange);
        painter.fillRect(QRectF(7.7, -7.7, 0.6, 0.6), Colors::veboOrange);
    } else if (frame.mood == MascotMood::thinking) {
        for (int dot = 0; dot < 3; ++dot) {
            const double angle = 3 * time + 2.09 * dot;
            // The opacity stays between 0.1 and 1, so no dot vanishes on its way round.
            fillOval(painter, QPointF(9 * std::cos(angle), 3.5 * std::sin(angle) - 8), 0.6, 0.6,
                     Colors::white(0.55 + 0.45 * std::sin(4 * time + dot)));
        }
    }
}

} // namespace

void paintSpark(QPainter &painter, const MascotFrame &frame) {
    const Motion motion = motionOf(frame.mood, frame.time);
    // The field fills nine tenths of the side: at side 48 a unit is 1.8, and a tip 11 units out
    // lies 19.8 from the middle.
    const double unit = frame.side() / 24 * 0.9;
    painter.save();
    painter.translate(frame.size.width() / 2, frame.size.height() / 2);
    painter.scale(unit, unit);
    // The order matters. After the scale the drop counts in units of the field, and before the
    // rotation it stays vertical however far the spark is tilted.
    painter.translate(0, motion.drop);
    // QPainter turns by degrees, while the tilt is in radians.
    painter.rotate(motion.tilt * 180 / std::numbers::pi);
    painter.scale(motion.size, motion.size);

    if (frame.mood == MascotMood::listening && !frame.bare)
        drawListeningRing(painter, frame.time);
    drawBody(painter, frame.mood);
    drawEye(painter, frame, -1);
    drawEye(painter, frame, 1);
    if (frame.hasMouth())
        drawMouth(painter, frame);
    if (frame.hasExtras())
        drawExtras(painter, frame);
    painter.restore();
}

} // namespace vebo
