/*
 * Works out where the grains are in one frame, from the timeline, the time and the space alone.
 * spots() samples the pet at 16 moments along its tail, and each grain follows the sample of its
 * own lag. spot() tilts the grain's place on a unit ball, lets inForm() bend it into the pose's
 * form and then moves it clear of the notch and the obstacles. The table of grains() is built once
 * and doesn't change.
 */
#include "ui/pet/pet_dust.h"

#include <optional>

#include "ui/pet/dust_forms.h"
#include "ui/pet/pet_math.h"

namespace vebo::PetDust {

namespace {

constexpr int tailLength = 16;

/// A grain that went deeper comes out further, so that dust doesn't pile up in a line.
double rebound(double depth) {
    // A depth of 20 gives 3 points, and from 40 on it stays at 6.
    return std::min(0.15 * depth, 6.);
}

/// Its edge is outside.
bool isIn(QPointF point, const QRectF &box) {
    return point.x() > box.left() && point.x() < box.right() && point.y() > box.top() &&
           point.y() < box.bottom();
}

/// The search for a way out, which may lead from one box into the next.
struct Escape {
    const PetSpace &space;
    QPointF body;
    QPointF start;
    double ceiling;
    std::optional<QPointF> best{};

    std::optional<QRectF> boxAt(QPointF point) const {
        // The box reaches far above the screen, so a push out at its top fails the ceiling test
        // and the notch is left at the bottom or the sides.
        const QRectF notch(QPointF(-space.halfWidth - 3, -1000), QPointF(space.halfWidth + 3, 2));
        if (isIn(point, notch))
            return notch;
        for (const QRectF &obstacle : space.obstacles)
            if (const QRectF box = obstacle.adjusted(-3, -3, 3, 3); isIn(point, box))
                return box;
        return std::nullopt;
    }

    double wayTo(QPointF point) const {
        return std::hypot(point.x() - start.x(), point.y() - start.y());
    }

    void search(QPointF point, int steps) {
        const std::optional<QRectF> box = boxAt(point);
        if (!box && point.y() >= ceiling && (!best || wayTo(point) < wayTo(*best)))
            best = point;
        // Boxes may overlap or lie close together, so each push is searched again; the count of
        // steps ends a search that goes back and forth between two.
        if (!box || steps == 0)
            return;
        const double x = point.x(), y = point.y();
        const bool holdsBody = isIn(body, *box);
        if (holdsBody || body.y() >= box->bottom())
            search({x, box->bottom() + rebound(box->bottom() - y)}, steps - 1);
        if (holdsBody || body.y() <= box->top())
            search({x, box->top() - rebound(y - box->top())}, steps - 1);
        if (holdsBody || body.x() <= box->left())
            search({box->left() - rebound(x - box->left()), y}, steps - 1);
        if (holdsBody || body.x() >= box->right())
            search({box->right() + rebound(box->right() - x), y}, steps - 1);
    }
};

/// The pet as it was a moment ago, for the grains that lag behind.
struct Sample {
    PetPose pose;
    double turn = 0;
    QPointF body;
};

Spot spot(const Grain &grain, const Sample &sample, double time, const PetSpace &space) {
    static const double tiltCos = std::cos(0.45), tiltSin = std::sin(0.45);
    const auto &[pose, turn, body] = sample;
    const double towardsUs = grain.ring * std::sin(turn + grain.angle);
    // `time` is the present one for all samples, so the whole ball breathes together, while the
    // seed gives each grain a jitter of its own.
    const double jitter = 1 + 0.07 * std::sin(2.3 * time + 40 * grain.seed);
    const double breath = 1 + 0.045 * std::sin(1.25 * time);
    const double radius = 0.95 * pose.size / 2;
    const QPointF onBall = jitter * QPointF(grain.ring * std::cos(turn + grain.angle),
                                            grain.y * tiltCos - towardsUs * tiltSin);

    // The ball is tilted by 0.45 radians. A grain with y 0 and ring 1 that faces us gets, before
    // jitter, an `onBall` y of about -0.43, and a depth of 0.95. As a rotation keeps lengths,
    // depth stays from 0 to 1.
    Spot spot = inForm({.grain = grain,
                        .pose = pose,
                        .space = space,
                        .time = time,
                        .turn = turn,
                        .body = body,
                        .radius = radius,
                        .onBall = onBall,
                        .ball = breath * radius * onBall,
                        .depth = (grain.y * tiltSin + towardsUs * tiltCos + 1) / 2});
    // The form's point counts from the body, but clearance() needs a place on the stage, so this
    // comes first.
    spot.point += body;
    spot.body = body;
    spot.size = pose.size;

    // The dust may be in the notch only as long as the pet is.
    const double out =
        smoothstep(std::max(body.y(), std::abs(body.x()) - space.halfWidth) / (pose.size / 2 + 4));
    // `out` is 0 while the body's middle is in the notch and grows to 1 as it leaves, so grains
    // don't jump when it crosses the edge. At size 30 that takes 19 points: at 9.5 below y 0, half
    // of the correction applies.
    if (out > 0)
        spot.point += out * (clearance(spot.point, body, space) - spot.point);
    return spot;
}

} // namespace

QPointF clearance(QPointF point, QPointF body, const PetSpace &space) {
    const double ceiling = 2 - space.height;
    // With a height of 32 the ceiling is -30, and a point at -50 comes back to -27.
    if (point.y() < ceiling)
        point.setY(ceiling + rebound(ceiling - point.y()));
    Escape escape{.space = space, .body = body, .start = point, .ceiling = ceiling};
    escape.search(point, 3);
    return escape.best.value_or(point);
}

const std::array<Grain, grainCount> &grains() {
    static const auto all = [] {
        constexpr double goldenAngle = 2.399963;
        std::array<Grain, grainCount> grains{};
        for (int i = 0; i < grainCount; ++i) {
            // Evenly spaced heights and the golden angle together spread the grains evenly over
            // the ball; the added half keeps them off the poles, from 0.994 to -0.994.
            const double y = 1 - 2 * (i + 0.5) / grainCount;
            // The power makes short lags common: a noise of 0.5 gives 3, not 8.
            const int lag = int(std::pow(noise(5.19 * i + 3), 2.4) * tailLength);
            grains[i] = {.y = y,
                         .ring = std::sqrt(1 - y * y),
                         .angle = (i + 0.5) * goldenAngle,
                         .seed = noise(1.37 * i),
                         .seed2 = noise(2.11 * i + 17),
                         .seed3 = noise(3.73 * i + 41),
                         .lag = std::min(lag, tailLength - 1)};
        }
        return grains;
    }();
    return all;
}

std::array<Spot, grainCount> spots(const PetTimeline &timeline, double time,
                                   const PetSpace &space) {
    const double trail = timeline.pose(time).trail;
    std::array<Sample, tailLength> tail;
    for (int lag = 0; lag < tailLength; ++lag) {
        // With a trail of 0.3 seconds, lag 5 looks back 0.1 seconds and lag 15 the full 0.3.
        const double then = time - trail * lag / (tailLength - 1);
        const PetPose pose = timeline.pose(then);
        tail[lag] = {pose, timeline.turn(then), pose.body(time)};
    }
    std::array<Spot, grainCount> spots;
    std::ranges::transform(grains(), spots.begin(), [&](const Grain &grain) {
        return spot(grain, tail[grain.lag], time, space);
    });
    return spots;
}

} // namespace vebo::PetDust
