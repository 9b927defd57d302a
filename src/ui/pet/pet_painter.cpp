/*
 * Paints one frame of the pet in layers. draw() takes the pose for the moment, derives the colours
 * from it and turns the grains of dust into Dots; the order of its canvas calls then sets what
 * covers what: shadow, far grains, face, near grains, glow.
 */
#include "ui/pet/pet_painter.h"

#include "ui/kit/color_mix.h"
#include "ui/kit/colors.h"
#include "ui/mascot/mascot_frame.h"
#include "ui/pet/pet_dust.h"
#include "ui/pet/pet_math.h"

namespace vebo::PetPainter {

namespace {

struct Dot {
    QPointF point;
    double radius;
    double alpha;
    bool isInFront; ///< of the face
};
using Dots = std::array<Dot, PetDust::grainCount>;

// Two kinds have a colour of their own; the others take that of the mood. Heat up to 0.01 leaves
// the colour exactly as it is, and heat above 1 counts as 1.
QColor dustColor(const QColor &mood, MascotKind kind, double heat) {
    const QColor own = kind == MascotKind::scintilla ? Colors::veboOrange
                       : kind == MascotKind::mochi   ? QColor(0xFFE3CF)
                                                     : mood;
    return heat > 0.01 ? mixColors(own, 0xFF4A3A, std::min(heat, 1.)) : own;
}

/// Of each grain. Pale dust would be lost on a light ground.
double shadowOf(const QColor &dust) {
    // The lowest channel tells pale from vivid: white gives 0.84, while a pure orange without blue
    // stays at 0.34.
    const double paleness = std::min({dust.redF(), dust.greenF(), dust.blueF()});
    return 0.34 + 0.5 * paleness * paleness;
}

Dot dotOf(const PetDust::Spot &spot, const PetPose &pose) {
    // Depth shrinks and dims a grain: at depth 1 the factors are 0.92 for the radius and 1 for
    // alpha, at depth 0 they are 0.32 and 0.18.
    Dot dot{.point = spot.point,
            .radius =
                spot.grow * (0.6 * spot.depth + 0.32) * std::max(std::sqrt(spot.size / 30), 0.6),
            .alpha = spot.shine * (0.82 * spot.depth * spot.depth + 0.18),
            .isInFront = spot.depth >= 0.55};
    if (dot.isInFront) { // the dust leaves a window for the face
        // At size 36 the window is 11.9 points. The fade begins 15.4 points from the body's middle
        // and is full at 9.5, where a fully visible face leaves a quarter of the alpha. With face
        // at 0 nothing is dimmed.
        const double window = 0.33 * pose.size;
        const double distance = QLineF(spot.point, spot.body).length();
        dot.alpha *= 1 - 0.75 * pose.face * smoothstep((1.3 * window - distance) / (0.5 * window));
    }
    dot.alpha = std::min(dot.alpha, 1.);
    return dot;
}

QRectF squareAround(QPointF middle, double side) {
    return {middle - QPointF(side, side) / 2, QSizeF(side, side)};
}

/// The area that is painted, with room for the glow.
QRectF areaOf(const Dots &dots, const QRectF &face) {
    QRectF area = face;
    for (const Dot &dot : dots)
        area |= squareAround(dot.point, 18);
    return area;
}

} // namespace

void draw(DustCanvas &canvas, double scale, const PetStageModel::Scene &scene, double time) {
    const PetPose pose = scene.timeline.pose(time);
    const QColor mood = mascotTint(pose.mood, scene.brain);
    const QColor dust = dustColor(mood, scene.kind, pose.heat);
    const QRgb plain = dust.rgb(), highlight = mixColors(dust, Qt::white, 0.35).rgb();
    const QRectF face =
        squareAround(pose.body(time), (scene.kind == MascotKind::vebo ? 1 : 0.82) * pose.size);
    // The array has a fixed length, so spots() must not yield more than grainCount grains.
    Dots dots{};
    std::ranges::transform(PetDust::spots(scene.timeline, time, scene.space), dots.begin(),
                           [&](const PetDust::Spot &spot) { return dotOf(spot, pose); });

    canvas.start(areaOf(dots, face), scale);
    const double shadow = shadowOf(dust);
    for (const Dot &dot : dots)
        canvas.hazeDot(dot.point, 1.5 * dot.radius, 1.8, shadow * dot.alpha);
    canvas.addHaze(qRgb(0, 0, 0));
    for (const Dot &dot : dots)
        if (!dot.isInFront)
            canvas.dot(dot.point, dot.radius, plain, dot.alpha);
    // Painted between the two passes over the dots, so that far grains pass behind the face and
    // near ones in front of it.
    if (pose.face > 0.01 && scene.kind != MascotKind::classic)
        canvas.paint([&](QPainter &painter) {
            painter.setOpacity(pose.face);
            painter.translate(face.topLeft());
            paintMascot(painter, scene.kind,
                        {.size = face.size(),
                         .time = time + 1.7,
                         .mood = pose.mood,
                         .tint = mood,
                         .look = pose.look,
                         .bare = true});
        });
    for (const Dot &dot : dots)
        if (dot.isInFront)
            canvas.dot(dot.point, dot.radius, dot.alpha > 0.7 ? highlight : plain, dot.alpha);
    // A little glow is there even at rest: its strength goes from 0.2 at glow 0 to 0.55 at glow 1.
    for (const Dot &dot : dots)
        canvas.hazeDot(dot.point, 2 * dot.radius, 2.6, (0.35 * pose.glow + 0.2) * dot.alpha);
    canvas.addHaze(plain);
}

} // namespace vebo::PetPainter
