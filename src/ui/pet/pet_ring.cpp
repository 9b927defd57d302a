/*
 * Computes the light that runs round the notch, without drawing it. light() turns a time into lit
 * stretches given as parts of the outline's length, and outline() gives the points to which such
 * parts refer. Neither keeps state, so the same input gives the same result.
 */
#include "ui/pet/pet_ring.h"

#include <array>
#include <numbers>

#include "ui/pet/pet_math.h"

namespace vebo::PetRing {

/// How far along the outline the light is after this part of a sweep.
static double placeAfter(double part) {
    // Eases in and out between 0.06 and 0.94, so the light never starts right at the ends; half a
    // sweep gives 0.5. The clamp lets the tail ask for times before the start and the head for
    // times after the end.
    const double v = std::clamp(part, 0., 1.);
    return 0.06 + 0.88 * v * v * v * (6 * v * v - 15 * v + 10);
}

const Style &style(PetRingKind kind) {
    // Indexed by the kind's number, so the order must follow PetRingKind.
    static constexpr std::array styles{
        Style{0xFFC72C, 0.9, 1.6, 0.5, 0.16, true},  // alarm
        Style{0xFF5F1F, 0.85, 2.6, 0.9, 0.2, true},  // permission
        Style{0xA78BFA, 0.75, 3, 1.4, 0.2, false},   // question
        Style{0xE24B4A, 0.7, 3.4, 1.8, 0.18, false}, // failed
        Style{0x34D399, 0.6, 3.8, 2.6, 0.22, false}, // finished
    };
    return styles[size_t(kind)];
}

std::vector<Highlight> light(PetRingKind kind, double time) {
    const Style &ring = style(kind);
    // The sweep lasts until the tail has arrived too. For the alarm that is 1.6 * 1.16 + 0.5,
    // about 2.36 seconds a round.
    const double cycle = ring.pause + ring.sweep * (1 + ring.tail);
    const double round = std::floor(time / cycle);
    const double phase = (time - round * cycle) / ring.sweep;
    if (phase >= 1 + ring.tail)
        return {};

    const double head = placeAfter(phase);
    // The tail is where the head was a moment ago, so the light is long in mid-sweep and short at
    // both ends. The minimum keeps the division below from reaching zero.
    const double length = std::max(head - placeAfter(phase - ring.tail), 0.012);
    const double width = std::clamp(std::sqrt(0.06 / length), 0.7, 1.7); // it stretches as it runs
    const bool runsBack = ring.alternates && int(round) % 2 != 0;
    double level = ring.peak * smoothstep(phase / 0.15) * smoothstep((1 + ring.tail - phase) / 0.2);
    if (kind == PetRingKind::failed) // it flickers
        level *= 0.75 + 0.25 * noise(std::floor(2 * time));

    std::vector<Highlight> pieces;
    for (int piece = 0; piece < 10; ++piece) {
        const double behind = piece / 10.;
        const double front = head - length * behind, back = front - length / 10;
        const double shimmer = 1 + 0.12 * std::sin(90 * front - 7 * time);
        // Running back mirrors both ends and swaps them, so that from stays below to: 0.47 to 0.5
        // becomes 0.5 to 0.53.
        pieces.push_back({.from = runsBack ? 1 - front : back,
                          .to = runsBack ? 1 - back : front,
                          .intensity = std::min(shimmer * level * std::pow(1 - behind, 1.3), 1.),
                          .width = width * (1 - 0.55 * behind)});
    }
    return pieces;
}

QPolygonF outline(const PetSpace &space) {
    constexpr int steps = 180;
    constexpr double gap = 1.6;
    const double corner = std::min({space.halfWidth, space.corner, space.height});
    const double side = space.height - corner - 1, arc = corner * std::numbers::pi / 2;
    // Half the outline: the straight side, the corner's arc and the lower edge up to the middle.
    // With the default space that is 22 + 14.1 + 86, about 122 points.
    const double half = side + arc + space.halfWidth - corner;
    const auto onTheLeft = [&](double way) -> QPointF {
        if (way < side)
            return {-gap - space.halfWidth, 1 - space.height + way};
        if (way >= side + arc)
            return {way - half, gap};
        // Reached only with an arc longer than zero, so a square corner does not divide by zero.
        const double angle = (way - side) / corner;
        return QPointF(corner - space.halfWidth, -corner) +
               (corner + gap) * QPointF(-std::cos(angle), std::sin(angle));
    };

    QPolygonF points;
    for (int step = 0; step <= steps; ++step) {
        // The right half repeats the left one backwards with x negated. The number of steps is
        // even, so step 90 falls on the middle.
        const int fromEnd = std::min(step, steps - step);
        QPointF point = onTheLeft(2 * half * fromEnd / steps);
        if (fromEnd != step)
            point.setX(-point.x());
        // A point that would lie within an obstacle goes to just above its upper edge, so the ring
        // passes between it and the notch.
        for (const QRectF &obstacle : space.obstacles)
            if (obstacle.adjusted(-1.5, -1.5, 1.5, 1.5).contains(point))
                point.setY(obstacle.top() - 1.5);
        points += point;
    }
    return points;
}

} // namespace vebo::PetRing
