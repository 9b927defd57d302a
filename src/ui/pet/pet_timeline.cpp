/*
 * Plays a scene from its keys, which must be in order of time. A pose is eased between the two
 * keys around the moment asked for. The turn is the sum of the spin up to then, so the constructor
 * adds it up once into a table that `turn` reads.
 */
#include "ui/pet/pet_timeline.h"

#include <algorithm>
#include <cmath>

namespace vebo {

static constexpr double samples = 60; // of the turn, in a second

// The arc is a parabola added to y: an arc of 10 adds 7.5 at a quarter of the way, 10 in the
// middle and nothing at the ends. The mood isn't mixed but changes on reaching the next key.
static PetPose between(const PetKey &from, const PetKey &to, double time) {
    const PetPose &a = from.pose;
    const PetPose &b = to.pose;
    const double way = QEasingCurve(to.ease).valueForProgress(
        (time - from.time) / std::max(to.time - from.time, 0.0001));
    // `way` may pass 1 with an overshooting ease, which carries the values beyond the key and
    // back.
    const auto mix = [way](auto first, auto second) { return first + (second - first) * way; };
    return {
        .x = mix(a.x, b.x),
        .y = mix(a.y, b.y) + 4 * to.arc * way * (1 - way),
        .size = mix(a.size, b.size),
        .look = mix(a.look, b.look),
        .mood = a.mood,
        // The plain ball has no form yet: it takes the next one before it leaves its shape.
        .form = a.amount == 0 ? b.form : a.form,
        .amount = mix(a.amount, b.amount),
        .trail = mix(a.trail, b.trail),
        .spin = mix(a.spin, b.spin),
        .face = mix(a.face, b.face),
        .glow = mix(a.glow, b.glow),
        .heat = mix(a.heat, b.heat),
        .aim = mix(a.aim, b.aim),
        .shake = mix(a.shake, b.shake),
        .sway = mix(a.sway, b.sway),
        .bob = mix(a.bob, b.bob),
    };
}

PetTimeline::PetTimeline(std::vector<PetKey> keys, double startTurn)
    : keys_(std::move(keys))
    , turns_{startTurn} {
    // Takes the spin in the middle of each sample. The extra second gives even an empty timeline
    // 61 entries, and `turn` needs at least two.
    for (int sample = 0; sample / samples < duration() + 1; ++sample)
        turns_.push_back(turns_.back() + pose((sample + 0.5) / samples).spin / samples);
}

PetPose PetTimeline::pose(double time) const {
    if (keys_.empty())
        return {};
    if (time <= keys_.front().time)
        return keys_.front().pose;
    const auto next = std::ranges::upper_bound(keys_, time, {}, &PetKey::time);
    if (next == keys_.end())
        return keys_.back().pose;
    return between(*std::prev(next), *next, time);
}

double PetTimeline::turn(double time) const {
    if (time <= 0)
        return turns_.front() + time * (keys_.empty() ? 0 : keys_.front().pose.spin);
    const double position = samples * time;
    // Past the table the last step is carried on: with 61 entries, 2 seconds is position 120, so
    // step 59 is extended 61 times.
    const size_t sample = size_t(std::min(std::floor(position), double(turns_.size() - 2)));
    return std::lerp(turns_[sample], turns_[sample + 1], position - double(sample));
}

} // namespace vebo
