/*
 * Paints a ball of dust around a dark face. paintOrb asks breathOf for the swelling, hop and spin
 * of the moment, then paints from back to front: the far grains, the face with its cheeks, eyes
 * and mouth, the near grains, and last the signs of the mood. Grains are placed in units of the
 * item but face and signs in radii, so the painter is scaled for those parts alone. The pose
 * follows from the frame's mood and time, with no state kept between pictures.
 */
#include "ui/mascot/mascot_frame.h"

#include <cmath>

#include "ui/kit/colors.h"
#include "ui/mascot/dust_sphere.h"
#include "ui/mascot/mascot_shapes.h"

/// The face is drawn in units of the ball's radius.
namespace vebo {

using namespace MascotShapes;

namespace {

constexpr QPointF faceMiddle(0, 0.04);
constexpr double faceFlatness = 0.92;
constexpr QPointF rightEye(0.25, 0.02);

// The size multiplies both the width of the face and the reach of the dust, so the two swell
// together, while eyes and mouth keep their size.
struct Breath {
    double size = 1;
    double drop = 0; ///< in radii
    double spin = 0.35;
};

// A new mood needs a case of its own here, as nothing is returned after the switch.
Breath breathOf(MascotMood mood, double time) {
    switch (mood) {
    case MascotMood::idle:
        return {.size = 1 + 0.06 * std::sin(1.2 * time)};
    case MascotMood::listening:
        return {.size = 1 + 0.07 * std::abs(std::sin(7 * time)), .spin = 1.6};
    case MascotMood::thinking:
        return {.size = 1 + 0.06 * std::sin(3.2 * time), .spin = 2.2};
    case MascotMood::speaking:
    case MascotMood::waiting:
        return {.size = 1 + 0.06 * std::sin(3.2 * time), .spin = 1.6};
    case MascotMood::done:
        // The ball hops on both halves of the sine but swells only on the first: at 4 * time = π/2
        // it is 1.1 wide and 0.08 up, at 3π/2 it is as high but 1 wide. A negative drop is
        // upwards.
        return {.size = 1 + 0.1 * std::max(std::sin(4 * time), 0.),
                .drop = -0.08 * std::abs(std::sin(4 * time)),
                .spin = 1.6};
    case MascotMood::error:
        return {.size = 0.95, .drop = 0.05};
    case MascotMood::sleeping:
        return {.size = 1 + 0.08 * std::sin(0.9 * time), .spin = 0.15};
    }
}

/// How far the pupils turn from the middle of the eyes.
QPointF gaze(const MascotFrame &frame) {
    if (frame.looksAhead() && frame.mood == MascotMood::waiting)
        return {0, -0.08};
    if (frame.looksAhead() && frame.mood == MascotMood::thinking)
        return {0.07 * std::cos(1.4 * frame.time), -0.07};
    return {0.14 * frame.look.x(), 0.12 * frame.look.y()};
}

// `side` is -1 or 1 and mirrors the eye. The moods with drawn lines for eyes return early, so
// neither gaze nor blinking touches them.
void drawEye(QPainter &painter, const MascotFrame &frame, double side, const QPen &pen) {
    constexpr double halfWidth = 0.13;
    const QPointF middle(side * rightEye.x(), rightEye.y());
    switch (frame.mood) {
    case MascotMood::sleeping:
        return strokeArc(painter, pen, {middle.x(), 0}, 0.9 * halfWidth, 0.15, 0.85);
    case MascotMood::done:
        return strokeArc(painter, pen, {middle.x(), 0.07}, 0.9 * halfWidth, 1.15, 1.85);
    case MascotMood::error: {
        // For side 1 the points are 0.0975 left and above, 0.0585 right, then 0.0975 left and
        // below the middle. Both tips thus point away from the nose.
        const QPointF back(-0.75 * halfWidth * side, 0.75 * halfWidth);
        QPainterPath chevron(middle + QPointF(back.x(), -back.y()));
        chevron.lineTo(middle + QPointF(0.45 * halfWidth * side, 0));
        chevron.lineTo(middle + back);
        return painter.strokePath(chevron, pen);
    }
    default:
        break;
    }

    const bool isWide = frame.mood == MascotMood::listening;
    // Listening holds the eyes wide open without a blink.
    const double openness = isWide ? 1.12 : blink(frame.time, 3.9);
    QPainterPath eye;
    eye.addEllipse(middle, halfWidth, 0.16 * openness);
    painter.fillPath(eye, Qt::white);
    // An almost closed eye is a white slit with no room for a pupil.
    if (openness <= 0.3)
        return;

    // Without this pair the clip would last, and the next eye and the mouth would be cut to the
    // shape of this eye.
    painter.save();
    painter.setClipPath(eye);
    // A look of 1 to the side moves the pupil by 0.6 * 0.14 = 0.084. With its half width of 0.101
    // it then reaches 0.185, past the eye's 0.13, which is why the eye clips it.
    const QPointF pupil = middle + 0.6 * gaze(frame) + QPointF(0, 0.0192);
    fillOval(painter, pupil, 0.78 * halfWidth, 0.128, 0x16161D);
    if (frame.hasDetails()) {
        const double shine = (isWide ? 0.36 : 0.3) * halfWidth;
        fillOval(painter, pupil + QPointF(-0.28 * halfWidth, -0.0544), shine, shine, Qt::white);
        const double glint = 0.14 * halfWidth;
        fillOval(painter, pupil + QPointF(0.3 * halfWidth, 0.0368), glint, glint, Qt::white);
    }
    painter.restore();
}

void drawMouth(QPainter &painter, const MascotFrame &frame, const QPen &pen) {
    constexpr double top = 0.26;
    constexpr QRgb tongue = 0xFF7A8A;
    switch (frame.mood) {
    case MascotMood::idle: {
        QPainterPath mouth({-0.075, top});
        mouth.quadTo(-0.0375, top + 0.06, 0, top + 0.005);
        mouth.quadTo(0.0375, top + 0.06, 0.075, top);
        return painter.strokePath(mouth, pen);
    }
    case MascotMood::listening:
        return fillOval(painter, QPointF(0, top + 0.03), 0.045, 0.055, Qt::white);
    case MascotMood::thinking: {
        QPainterPath mouth({-0.05, top + 0.02});
        mouth.quadTo(0.01, top + 0.02 + 0.015 * std::sin(5 * frame.time), 0.07, top);
        return painter.strokePath(mouth, pen);
    }
    case MascotMood::speaking: {
        // The depth runs from 0.0325 to 0.13, so a speaking mouth never shuts fully.
        const double depth = 0.13 * (0.25 + 0.75 * std::abs(std::sin(9 * frame.time)));
        return openMouth(painter, {0, top}, 0.09, depth, Qt::white, tongue);
    }
    case MascotMood::done:
        return openMouth(painter, {0, top}, 0.12, 0.15, Qt::white, tongue);
    case MascotMood::error: {
        QPainterPath mouth({-0.09, top + 0.04});
        mouth.lineTo(-0.045, top + 0.015);
        mouth.lineTo(0, top + 0.065);
        mouth.lineTo(0.045, top + 0.015);
        mouth.lineTo(0.09, top + 0.065);
        return painter.strokePath(mouth, pen);
    }
    case MascotMood::waiting:
    case MascotMood::sleeping:
        return fillOval(painter, QPointF(0, top + 0.03), 0.035, 0.04, Qt::white);
    }
}

void drawFace(QPainter &painter, const MascotFrame &frame, double faceWidth, double radius) {
    // Nearly black, with a breath of the tint. Qt's painter hands large fills to other threads
    // unless they are opaque, which takes longer than the fill.
    const auto shade = [](int dark, int tint) { return int(0.9 * 0.95 * dark + 0.1 * tint); };
    // A white tint gives 32, 32, 35. Three channels without alpha keep the color opaque, which the
    // fast fill depends on.
    const QColor face(shade(8, frame.tint.red()), shade(8, frame.tint.green()),
                      shade(12, frame.tint.blue()));
    fillOval(painter, faceMiddle, faceWidth, faceFlatness * faceWidth, face);

    // White cheeks would show no blush, so a white tint borrows the orange.
    const QColor cheeks = frame.tint == QColor(Qt::white) ? seenThrough(Colors::veboOrange, 0.55)
                                                          : seenThrough(frame.tint, 0.6);
    fillOval(painter, QPointF(-0.4, 0.2), 0.095, 0.055, cheeks);
    fillOval(painter, QPointF(0.4, 0.2), 0.095, 0.055, cheeks);

    // Lines are at least 1.2 units of the item thick: at radius 12 that is 0.1 radii, and from
    // radius 20 on the 0.06 takes over.
    const QPen eyePen = roundPen(Qt::white, std::max(0.06, 1.2 / radius));
    drawEye(painter, frame, -1, eyePen);
    drawEye(painter, frame, 1, eyePen);
    if (frame.hasMouth())
        drawMouth(painter, frame, roundPen(Qt::white, std::max(0.045, 1 / radius)));
}

/// How much of a front grain shows where the face is, `point` in radii: the eyes stay clear.
double grainOpacity(QPointF point, double faceWidth) {
    const QPointF fromFace = point - faceMiddle;
    // Dividing y by the flatness turns the oval into a circle, so one distance is enough. The
    // extra 2 percent counts grains on the very rim as over the face.
    if (std::hypot(fromFace.x(), fromFace.y() / faceFlatness) >= 1.02 * faceWidth)
        return 1;
    // The inner abs folds the left eye onto the right one: x from 0.08 to 0.42 on either side is
    // kept free.
    const bool isOverEye = std::abs(std::abs(point.x()) - rightEye.x()) < 0.17 &&
                           std::abs(point.y() - rightEye.y()) < 0.2;
    return isOverEye ? 0 : 0.28;
}

/// `reach` is the radius of the dust without its breath.
void drawExtras(QPainter &painter, const MascotFrame &frame, double reach) {
    const double time = frame.time;
    if (frame.mood == MascotMood::waiting) {
        const QPointF badge(0.72 * reach, -0.72 * reach);
        fillOval(painter, badge, 0.17, 0.17, Colors::veboOrange);
        painter.setBrush(Qt::white);
        painter.drawRoundedRect(QRectF(badge.x() - 0.0225, badge.y() - 0.11, 0.045, 0.13), 0.0225,
                                0.0225);
        fillOval(painter, badge + QPointF(0, 0.08), 0.025, 0.025, Qt::white);
    } else if (frame.mood == MascotMood::thinking) {
        for (int dot = 0; dot < 3; ++dot) {
            // The dots stand a third of a turn apart on a flat ring above the ball.
            const double angle = 2.2 * time + 2.09 * dot;
            fillOval(painter, reach * QPointF(0.9 * std::cos(angle), -0.88 + 0.1 * std::sin(angle)),
                     0.045, 0.045, seenThrough(frame.tint, 0.5 + 0.5 * std::sin(3 * time + dot)));
        }
    } else if (frame.mood == MascotMood::done) {
        for (int star = 0; star < 4; ++star) {
            const double angle = 0.7 * time + 1.57 * star + 0.6;
            sparkle(painter, 0.95 * reach * QPointF(std::cos(angle), std::sin(angle)),
                    0.06 + 0.04 * std::abs(std::sin(5 * time + star)),
                    star % 2 == 0 ? QColor(Qt::white) : frame.tint);
        }
    }
}

} // namespace

void paintOrb(QPainter &painter, const MascotFrame &frame) {
    const double reach = frame.side() / 2 - 1.5;
    // Small pictures get a larger face to stay readable: side 24 gives reach 10.5 and radius 13.1,
    // side 100 gives 48.5 and 52.4.
    const double radius = reach * (frame.side() < 30 ? 1.25 : 1.08);
    const Breath breath = breathOf(frame.mood, frame.time);
    const double faceWidth = 0.6 * breath.size;
    const DustSphere dust(frame.side(), 0.97 * reach * breath.size, breath.spin, frame.time);
    constexpr double front = 0.55;

    painter.save();
    // The painter is not scaled yet, so the drop is turned from radii into units here.
    painter.translate(frame.size.width() / 2, frame.size.height() / 2 + breath.drop * radius);
    if (!frame.bare) {
        for (const DustSphere::Grain &grain : dust.grains())
            if (grain.depth < front)
                dust.drawGrain(painter, grain, frame.tint);
    }

    painter.save();
    painter.scale(radius, radius);
    drawFace(painter, frame, faceWidth, radius);
    painter.restore();

    if (!frame.bare) {
        for (const DustSphere::Grain &grain : dust.grains()) {
            // Grain points are in units of the item, and grainOpacity wants radii.
            const double opacity = grainOpacity(grain.point / radius, faceWidth);
            if (grain.depth >= front && opacity > 0)
                dust.drawGrain(painter, grain, frame.tint, opacity);
        }
    }
    if (frame.hasExtras()) {
        // The face's scale was undone for the grains, so it is set again. The reach is passed in
        // radii and without the breath, which keeps the signs from pulsing with the dust.
        painter.scale(radius, radius);
        drawExtras(painter, frame, reach / radius);
    }
    painter.restore();
}

} // namespace vebo
