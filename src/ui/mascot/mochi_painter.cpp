/*
 * Draws the rice cake mascot from its mood, the time and the direction of its look. paintMochi()
 * sets up the scaled field and then layers ears, body, eyes, mouth and extras, so later parts
 * cover earlier ones. Small helpers turn mood and time into breath, drop and lid, and nothing is
 * kept between frames. As y grows downwards, a smaller y is higher up.
 */
#include "ui/mascot/mascot_frame.h"

#include <cmath>

#include "ui/kit/colors.h"
#include "ui/kit/continuous_rectangle.h"
#include "ui/mascot/mascot_shapes.h"

/// Drawn on a field of 24 by 24 units around the middle.
namespace vebo {

using namespace MascotShapes;

namespace {

// These have no alpha byte; QColor made from a QRgb ignores alpha and is opaque.
constexpr QRgb cream = 0xFFF1E4;
constexpr QRgb shade = 0xF2D6C2;
constexpr QRgb ink = 0x3A2418;

// Stays between 0.965 and 1.035, and only the pace of the sine depends on the mood.
double breathOf(MascotMood mood, double time) {
    double pace = 0.9;
    if (mood == MascotMood::listening || mood == MascotMood::speaking)
        pace = 2.6;
    else if (mood == MascotMood::done)
        pace = 3.2;
    return 1 + 0.035 * std::sin(pace * time);
}

double dropOf(MascotMood mood, double time) {
    if (mood == MascotMood::error)
        return 1.9;
    // The absolute sine makes it bounce: when done, it hops from its resting 1.5 up to 0.6 and
    // back.
    return mood == MascotMood::done ? 1.5 - 0.9 * std::abs(std::sin(3.2 * time)) : 1.5;
}

// A side of -1 or 1 mirrors the ear by its x values. The drop moves only the upper points: the tip
// rises by 0.6 when listening and sinks by 0.7 on an error, while the base stays under the body.
void drawEar(QPainter &painter, MascotMood mood, double side) {
    const double drop = mood == MascotMood::listening ? -0.6 : mood == MascotMood::error ? 0.7 : 0;
    QPainterPath outer({2.6 * side, -6.4});
    outer.quadTo(3.6 * side, drop - 10.4, 6.4 * side, drop - 10.6);
    outer.quadTo(8.4 * side, drop - 8.4, 8.2 * side, -4.6);
    painter.fillPath(outer, QColor(cream));

    QPainterPath inner({4.2 * side, -7.4});
    inner.quadTo(4.8 * side, drop - 9.4, 6.3 * side, drop - 9.6);
    inner.quadTo(7.4 * side, drop - 8.2, 7.3 * side, -6.2);
    painter.fillPath(inner, seenThrough(0xFFB3C1, 0.8));
}

/// It grows wider as it sinks.
void drawBody(QPainter &painter, double breath) {
    // Dividing one half by the breath and multiplying the other keeps their product the same. At
    // 1.035 the halves are about 9.08 and 7.66.
    const double halfWidth = 9.4 / breath;
    const double halfHeight = 7.4 * breath;
    const QPainterPath body =
        continuousRectangle({-halfWidth, -0.4 - halfHeight, 2 * halfWidth, 2 * halfHeight}, 7.2);
    painter.fillPath(body, QColor(cream));

    QPainterPath shadow;
    shadow.addEllipse(QRectF(-1.1 * halfWidth, halfHeight - 2.4, 2.2 * halfWidth, 10));
    // The oval reaches far below the body; cutting it to the body's outline leaves only a shaded
    // strip along the bottom.
    painter.fillPath(shadow & body, QColor(shade));

    const QColor cheeks = seenThrough(0xFF9AAE, 0.7);
    fillOval(painter, QRectF(-6.5, 0.55, 3, 1.7), cheeks);
    fillOval(painter, QRectF(3.5, 0.55, 3, 1.7), cheeks);
}

/// How much of the eye the lid covers: it is sleepy unless there is something to do.
double lidOf(MascotMood mood) {
    switch (mood) {
    case MascotMood::listening:
        return 0;
    case MascotMood::waiting:
        return 0.15;
    case MascotMood::speaking:
        return 0.3;
    default:
        // Of the moods that drawMouth() names, only idle gets here through drawOpenEye(); the
        // others draw their eyes as lines or arcs.
        return 0.55;
    }
}

void drawOpenEye(QPainter &painter, const MascotFrame &frame, QPointF middle, double open) {
    const double lid = lidOf(frame.mood);
    // The lid starts 0.1 above the eye and covers a share of its full height of 2.6. When idle,
    // 0.55 puts its lower edge 0.13 below the middle.
    const QRectF lidBox(middle.x() - 1.2, middle.y() - 1.4, 2.4, 2.6 * lid + 0.1);
    QPainterPath eye;
    // A blink squeezes only the height, and the lid does not move with it.
    eye.addEllipse(middle, 1.05, 1.3 * open);
    painter.save();
    painter.setClipPath(eye);
    // No ink under the lid: a trace of it would show around the edge.
    painter.fillRect(QRectF(lidBox.bottomLeft(), middle + QPointF(1.2, 1.4)), QColor(ink));
    // Under a lid as low as the idle one, the upper highlight would be hidden anyway.
    if (frame.hasDetails() && lid < 0.4) {
        fillOval(painter, middle + QPointF(-0.35, -0.45), 0.36, 0.36, Qt::white);
        fillOval(painter, middle + QPointF(0.35, 0.45), 0.16, 0.16, Qt::white);
    }
    // The lid has the body's colour and comes after the highlights, so it cuts them off too.
    painter.fillRect(lidBox, QColor(cream));
    painter.restore();
    if (lid > 0) {
        // Same height as the bottom of lidBox. It is drawn after restore(), so the clip does not
        // trim its round ends.
        const QPointF edge = middle + QPointF(0, 2.6 * lid - 1.3);
        painter.setPen(roundPen(ink, 0.45));
        painter.drawLine(edge - QPointF(1.05, 0), edge + QPointF(1.05, 0));
    }
}

void drawEye(QPainter &painter, const MascotFrame &frame, double side) {
    const QPointF middle(0.6 * frame.look.x() + 3.1 * side, 0.45 * frame.look.y() - 0.6);
    const QPen pen = roundPen(ink, 0.75);
    painter.setPen(pen);
    switch (frame.mood) {
    case MascotMood::thinking:
    case MascotMood::sleeping:
        return painter.drawLine(middle + QPointF(-1, 0.2), middle + QPointF(1, 0.2));
    case MascotMood::done:
        // The arc runs over the top, from 1.15 to 1.85 half turns, and makes a happy arch; its
        // centre is lowered to keep it at eye height.
        return strokeArc(painter, pen, middle + QPointF(0, 0.6), 1, 1.15, 1.85);
    case MascotMood::error:
        // The slope flips with the side, so the inner end of each eye is 0.35 lower than the outer
        // one.
        return painter.drawLine(middle - QPointF(1, 0), middle + QPointF(1, -0.35 * side));
    default:
        // The left eye runs 0.05 seconds ahead, so the two do not blink in perfect step.
        return drawOpenEye(painter, frame, middle, blink(frame.time + (side < 0 ? 0.05 : 0), 5.2));
    }
}

void drawMouth(QPainter &painter, const MascotFrame &frame) {
    constexpr QRgb tongue = 0xFF8FA0;
    // There is no default: a mood without a case here has no mouth.
    switch (frame.mood) {
    case MascotMood::idle:
    case MascotMood::thinking: {
        QPainterPath mouth({-0.9, 1.7});
        // Two sagging curves meet at a small peak in the middle, like a cat's mouth.
        mouth.quadTo(-0.45, 2.42, 0, 1.763);
        mouth.quadTo(0.45, 2.42, 0.9, 1.7);
        return painter.strokePath(mouth, roundPen(ink, 0.6));
    }
    case MascotMood::speaking:
        // The depth swings between 0.3 and 1, so the mouth never closes fully while speaking.
        return openMouth(painter, {0, 1.9}, 0.8, 0.3 + 0.7 * std::abs(std::sin(6 * frame.time)),
                         ink, tongue);
    case MascotMood::done:
        return openMouth(painter, {0, 1.8}, 1.1, 1.2, ink, tongue);
    case MascotMood::error:
        return strokeArc(painter, roundPen(ink, 0.75), {0, 3.2}, 0.9, 1.2, 1.8);
    case MascotMood::listening:
    case MascotMood::waiting:
    case MascotMood::sleeping:
        return fillOval(painter, QRectF(-0.45, 1.8, 0.9, 1), ink);
    }
}

/// The letter as a rounded heavy font of this size has it.
void drawLetterZ(QPainter &painter, QPointF middle, double size, QColor color) {
    QPainterPath letter(middle + size * QPointF(-0.17, -0.19));
    letter.lineTo(middle + size * QPointF(0.17, -0.19));
    letter.lineTo(middle + size * QPointF(-0.17, 0.19));
    letter.lineTo(middle + size * QPointF(0.17, 0.19));
    painter.strokePath(letter, roundPen(color, 0.15 * size));
}

void drawQuestionMark(QPainter &painter, QPointF middle, double size, QColor color) {
    const QRectF hook(middle + size * QPointF(-0.165, -0.285), size * QSizeF(0.33, 0.33));
    QPainterPath mark;
    mark.arcMoveTo(hook, 170);
    // Starts at the left and goes clockwise over the top to the lower right, at -55 degrees; the
    // line then leads back to the middle as the stem.
    mark.arcTo(hook, 170, -225);
    mark.lineTo(middle + size * QPointF(0, 0.11));
    painter.strokePath(mark, roundPen(color, 0.15 * size));
    fillOval(painter, middle + size * QPointF(0, 0.28), 0.09 * size, 0.09 * size, color);
}

void drawHeart(QPainter &painter, double time) {
    const double middle = 10.2;
    // Has the pace of the hop in dropOf(), and the painter has already moved with that hop. At the
    // peak the heart is 0.9 + 0.8 = 1.7 units above its lowest place.
    const double top = -4.8 - 0.8 * std::abs(std::sin(3.2 * time));
    QPainterPath heart({middle, top + 1.4});
    heart.cubicTo(8, top, 9.2, top - 1.8, middle, top - 0.4);
    heart.cubicTo(11.2, top - 1.8, 12.4, top, middle, top + 1.4);
    painter.fillPath(heart, QColor(0xFF7A8A));
}

void drawExtras(QPainter &painter, const MascotFrame &frame) {
    const double time = frame.time;
    switch (frame.mood) {
    case MascotMood::idle:
        for (const double start : {0., 0.5}) {
            // Runs from 0 to 1 in about 2.9 seconds, half a round apart for the two letters. Each
            // one rises to the right, grows from 3 to 4.4 and fades out, so its jump back to the
            // start is not seen.
            const double way = std::fmod(0.35 * time + start, 1);
            drawLetterZ(painter, {7.5 + 2.5 * way, -7 - 4.5 * way}, 3 + 1.4 * way,
                        Colors::white(1 - way));
        }
        return;
    case MascotMood::thinking: {
        // Counts 0 to 3 in steps of 0.4 seconds, with 0 leaving all dots dim. At time 1 it is 2,
        // so the first two are bright.
        const int lit = int(std::fmod(2.5 * time, 4));
        for (int dot = 0; dot < 3; ++dot)
            fillOval(painter, QPointF(1.6 * (dot - 1), -10.4), 0.55, 0.55,
                     Colors::white(lit > dot ? 0.9 : 0.25));
        return;
    }
    case MascotMood::waiting:
        return drawQuestionMark(painter, {8.4, -8 + 0.4 * std::sin(4 * time)}, 5,
                                Colors::veboOrange);
    case MascotMood::done:
        return drawHeart(painter, time);
    case MascotMood::error: {
        QPainterPath sweat({7.4, -6.4});
        sweat.quadTo(5.9, -4, 7.4, -3.6);
        sweat.quadTo(8.9, -4, 7.4, -6.4);
        return painter.fillPath(sweat, QColor(0x7DD3FC));
    }
    default:
        return;
    }
}

} // namespace

void paintMochi(QPainter &painter, const MascotFrame &frame) {
    // The field fills 95 percent of the shorter side: at 48 pixels a unit is 1.9.
    const double unit = frame.side() / 24 * 0.95;
    painter.save();
    painter.translate(frame.size.width() / 2, frame.size.height() / 2);
    painter.scale(unit, unit);
    // Comes after scale(), so the drop is in units and moves everything drawn below, extras
    // included.
    painter.translate(0, dropOf(frame.mood, frame.time));

    drawEar(painter, frame.mood, -1);
    drawEar(painter, frame.mood, 1);
    drawBody(painter, breathOf(frame.mood, frame.time));
    drawEye(painter, frame, -1);
    drawEye(painter, frame, 1);
    if (frame.hasMouth())
        drawMouth(painter, frame);
    if (frame.hasExtras())
        drawExtras(painter, frame);
    painter.restore();
}

} // namespace vebo
