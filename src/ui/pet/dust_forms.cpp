#include "ui/pet/dust_forms.h"

#include <numbers>

#include "base/case_table.h"
#include "ui/pet/pet_math.h"

namespace vebo::PetDust {

namespace {

using std::numbers::pi;

Spot scaled(const BallGrain &at, double factor) {
    return {factor * at.ball, at.depth};
}

/// Where the grain is on its way from the ball to that place; the pose says how far.
Spot towards(const BallGrain &at, QPointF place, double depth) {
    const double way = at.pose.amount;
    return {at.ball + way * (place - at.ball), at.depth + way * (depth - at.depth)};
}

/// The upper half of a sine.
double crest(double phase) {
    return std::max(std::sin(phase), 0.);
}

double bearing(const BallGrain &at) {
    return std::atan2(at.onBall.y(), at.onBall.x());
}

bool isUnderNotch(const BallGrain &at) {
    return std::abs(at.body.x()) <= at.space.halfWidth;
}

/// Rises to the notch in a thin jet and comes back in a bow.
Spot fountain(const BallGrain &at) {
    const Grain &grain = at.grain;
    if (grain.seed >= 0.45)
        return scaled(at, 1 - 0.1 * at.pose.amount);
    const QPointF top =
        isUnderNotch(at)
            ? QPointF(0, 6 - at.body.y())
            : QPointF(std::copysign(at.space.halfWidth + 6, at.body.x()) - at.body.x(), 0);
    const QPointF along = top / std::max(std::hypot(top.x(), top.y()), 1.);
    const QPointF across(-along.y(), along.x());
    const QPointF foot = 0.55 * at.radius * along;

    const double phase = fractionOf(0.55 * at.time + grain.seed2);
    // Each has a way of its own, or grains of a pixel each would melt into one line.
    const double own = grain.seed / 0.45;
    constexpr double rising = 0.3;
    const bool rises = phase < rising;
    const double part = rises ? phase / rising : (phase - rising) / (1 - rising);
    const double height = (rises ? smoothstep(part) : 1 - smoothstep(part)) * (0.7 + 0.3 * own);
    const double bow =
        rises ? 0.25 * (2 * grain.seed3 - 1) : (0.3 + 0.9 * own) * (grain.seed3 < 0.5 ? -1 : 1);
    const double width = std::min(at.radius, std::hypot(top.x(), top.y()));
    return towards(at, foot + height * (top - foot) + across * bow * width * std::sin(pi * part),
                   0.85);
}

/// A flat ring around a smaller ball, seen from the side.
Spot disk(const BallGrain &at) {
    const Grain &grain = at.grain;
    if (grain.seed < 0.28)
        return scaled(at, 1 - 0.4 * at.pose.amount);
    const double angle = at.turn * (1.6 * (1 - grain.seed) + 1.4) + 2 * pi * grain.seed2;
    const double orbit = at.radius * (1.35 + 1.3 * grain.seed3);
    return towards(at, orbit * QPointF(std::cos(angle), 0.34 * std::sin(angle)),
                   (std::sin(angle) + 1) / 2);
}

Spot beam(const BallGrain &at) {
    const Grain &grain = at.grain;
    if (grain.seed >= 0.5)
        return scaled(at, 1);
    const double reach = at.radius * (1 + 2.2 * grain.seed2);
    const double sweep = 0.42 * std::sin(1.6 * at.time);
    const double spread = 0.5 * (1 - 0.3 * grain.seed2) * (grain.seed3 - 0.5);
    const double drag = 0.18 * std::cos(1.6 * at.time) * grain.seed2;
    const double angle = at.pose.aim + sweep + spread - drag;
    Spot spot = towards(at, reach * QPointF(std::sin(angle), std::cos(angle)), 0.75);
    spot.shine = 1 - 0.2 * std::min(at.pose.amount, 1.) * grain.seed2;
    return spot;
}

/// Flies apart, hangs a little and twinkles.
Spot bloom(const BallGrain &at) {
    const Grain &grain = at.grain;
    const double amount = at.pose.amount;
    const double open = std::clamp(amount, 0., 1.);
    Spot spot = scaled(at, 1 + amount * (1.4 + 2.4 * grain.seed));
    spot.point.ry() += 0.5 * at.radius * amount * std::max(amount, 0.) * grain.seed2;
    spot.grow = 1 + 0.4 * open * grain.seed3;
    spot.shine = 1 - 0.1 * open * (1 + std::sin(16 * at.time + 40 * grain.seed));
    return spot;
}

/// The lower half sags, and a few grains fall from it like tears.
Spot droop(const BallGrain &at) {
    const double amount = at.pose.amount;
    QPointF point = at.ball;
    if (point.y() > 0)
        point = {point.x() * (1 - 0.22 * amount * point.y() / at.radius),
                 point.y() * (1 + 0.9 * amount)};
    if (at.grain.seed < 0.14)
        point.ry() += 1.3 * smoothstep(at.onBall.y() / 0.6) * at.radius * std::max(amount, 0.) *
                      std::pow(crest(2.2 * at.time + 6 * at.grain.seed2), 2);
    return {point, at.depth};
}

Spot ripple(const BallGrain &at) {
    const double swell = 0.35 * std::pow(crest(7 * at.time - 9 * at.grain.seed), 3);
    return scaled(at,
                  1 + at.pose.amount * (swell + 0.08 * std::sin(6 * at.time + 4 * bearing(at))));
}

/// Pulses in five lobes at the top of each hop.
Spot beat(const BallGrain &at) {
    const double pulse = std::pow(PetPose::hop(at.time), 6);
    const double lobe = crest(2.5 * at.time + 5 * bearing(at));
    return scaled(at, 1 + at.pose.amount * pulse * (0.18 + 0.42 * lobe));
}

/// A drop that hangs from the notch, or beside it from the top of the screen.
Spot drip(const BallGrain &at) {
    const double amount = at.pose.amount;
    const double ceiling = (isUnderNotch(at) ? 1 : 1 - at.space.height) - at.body.y();
    const double pull = amount * std::pow(std::max((-0.15 - at.onBall.y()) / 0.85, 0.), 1.4);
    const double belly = at.onBall.y() > 0 ? 1 + 0.15 * amount : 1;
    return {{at.ball.x() * (1 - 0.75 * pull), belly * std::lerp(at.ball.y(), ceiling, pull)},
            at.depth};
}

} // namespace

Spot inForm(const BallGrain &at) {
    static constexpr CaseTable<DustForm, Spot (*)(const BallGrain &)> forms({
        {DustForm::orb, [](const BallGrain &grain) { return scaled(grain, 1); }},
        {DustForm::stream,
         [](const BallGrain &grain) { return scaled(grain, 1 - 0.55 * grain.pose.amount); }},
        {DustForm::fountain, fountain},
        {DustForm::disk, disk},
        {DustForm::beam, beam},
        {DustForm::bloom, bloom},
        {DustForm::droop, droop},
        {DustForm::ripple, ripple},
        {DustForm::beat, beat},
        {DustForm::drip, drip},
    });
    return forms[at.pose.form](at);
}

} // namespace vebo::PetDust
