/*
 * Builds the keyed poses that carry the pet through a scene. petTimeline() picks the builder by
 * the cue's kind: stayingScene() and scan() make the keys in view and let fromHiding() add the
 * hidden ones around them, while leftBehind() writes out its own, as it starts in view.
 * petRetreat() makes a timeline that takes over from a running one. Times are in seconds, x counts
 * from the notch's middle and y grows downwards.
 */
#include "ui/pet/pet_choreography.h"

#include "ui/pet/pet_scene.h"

namespace vebo {

namespace {

using namespace PetEase;
using enum MascotMood;

/// Inside an end of the notch, out of sight; `side` is -1 or 1.
QPointF hiddenBeside(const PetSpace &space, double side) {
    // An inset of 1.28 radii leaves the whole ball within the notch's end, with its lower edge
    // more than 2 points above y 0.
    const double inset = 1.28 * PetPose::usualSize / 2;
    return {(space.halfWidth - inset) * side, -2 - inset};
}

/// Level with the notch, beside the end of all that is drawn there: between that, what hangs under
/// the notch and the top of the screen there would be no room for its dust.
QPointF workBeside(const PetSpace &space, double side) {
    return {(space.reach() + PetPose::usualSize / 2 + 4) * side, 1 - space.height / 2};
}

QPointF hiddenPlace(const PetCue &cue, const PetSpace &space, double x) {
    // Below the notch, the ball waits straight above its scene at `x`, with its lower edge at y
    // -8; beside the notch, `x` has no say.
    return cue.side == 0 ? QPointF(x, -8 - PetPose::usualSize / 2) : hiddenBeside(space, cue.side);
}

double workSize(const PetCue &cue, double size) {
    // Beside the notch a size of 60 shrinks to 44, and one of 30 stays.
    return cue.side == 0 ? size : std::min(size, 44.);
}

/// The keys of a scene between its first and its last, in which the pet is hidden.
PetTimeline fromHiding(QPointF place, std::vector<PetKey> keys, double hidingTime) {
    const PetPose hidden{.x = place.x(), .y = place.y(), .trail = 0.2};
    keys.insert(keys.begin(), {.time = 0, .pose = hidden});
    keys.push_back({.time = hidingTime, .pose = hidden, .ease = easeIn});
    // Grains trail up to 0.2 seconds behind the pet, so it stays hidden for 0.35 seconds and the
    // last of them get in before the timeline ends.
    keys.push_back({.time = hidingTime + 0.35, .pose = hidden});
    return PetTimeline(std::move(keys));
}

PetTimeline stayingScene(const PetCue &cue, const PetSpace &space) {
    PetScene scene = petScene(cue, space);
    const QPointF place = cue.side == 0 ? scene.place : workBeside(space, cue.side);
    for (PetKey &key : scene.keys) {
        // The keys of petScene() count from the scene's place, which is swapped for the one beside
        // the notch if the cue has a side.
        key.pose.x += place.x();
        key.pose.y += place.y();
        key.pose.size = workSize(cue, key.pose.size);
    }
    return fromHiding(hiddenPlace(cue, space, scene.place.x()), std::move(scene.keys),
                      scene.hidingTime);
}

/// Sweeps a beam of dust under the notch, from one of its ends or from beside it.
PetTimeline scan(const PetCue &cue, const PetSpace &space) {
    const bool isBelow = cue.side == 0;
    const double radius = PetPose::usualSize / 2;
    const double side = !isBelow ? cue.side : cue.mirrored ? -1 : 1;
    // An aim of 0 points straight down and a positive one to the right. From the notch's right
    // end, -0.45 leans back under the notch; from beside it, 0.55 leans away from it.
    const double aim = (isBelow ? -0.45 : 0.55) * side;
    const QPointF place =
        isBelow ? QPointF((space.halfWidth + 6) * side, radius + 14) : workBeside(space, side);
    const auto at = [&](QPointF point, PetPose pose) {
        pose.x = point.x();
        pose.y = point.y();
        return pose;
    };
    const QPointF exit(0, radius + 8);
    const DustForm beam = DustForm::beam;

    std::vector<PetKey> keys;
    // It comes out at the middle, where hiddenPlace() put it with an x of 0, and then goes to the
    // end. Beside the notch it goes straight to its place.
    if (isBelow)
        keys.push_back({0.45, at(exit, {.look = {side, 0}, .trail = 0.18}), easeOut});
    keys.push_back({0.95, at(place, {.look = {side, 0.3}, .form = beam, .trail = 0.18}),
                    isBelow ? easeInOut : easeOut, isBelow ? 6. : 0.});
    PetPose sweep = at(place, {.look = {aim, 1},
                               .mood = thinking,
                               .form = beam,
                               .amount = 1,
                               .spin = 1,
                               .glow = 0.6,
                               .aim = aim});
    keys.push_back({1.45, sweep, easeInOut});
    // The beam swings towards the vertical while the pet keeps its place: from -0.45 to about -0.2
    // between 1.45 and 2.9 seconds.
    sweep.aim *= 0.45;
    keys.push_back({2.9, sweep, linear});
    keys.push_back({3.25, at(place, {.mood = listening, .form = beam, .glow = 0.3}), easeOut});
    keys.push_back({3.55, at(place, {.mood = done}), easeInOut});
    if (isBelow)
        keys.push_back({4, at(exit, {.mood = done, .trail = 0.18}), easeInOut, 6});
    return fromHiding(hiddenPlace(cue, space, 0), std::move(keys), 4.4);
}

/// The notch has closed without it: it starts, looks for the notch and streams back into it.
PetTimeline leftBehind(const PetCue &cue, const PetSpace &space) {
    const QPointF from = cue.from.value_or(QPointF(-space.halfWidth - 120, 34));
    const double side = from.x() < 0 ? -1 : 1;
    const QPointF door = workBeside(space, side);
    const QPointF hidden = hiddenBeside(space, side);
    const DustForm stream = DustForm::stream;

    const PetPose calm{.x = from.x(), .y = from.y(), .size = cue.fromSize};
    PetPose glance = calm;
    glance.y += 2;
    glance.look = {0, 1};
    PetPose start = calm;
    start.mood = error;
    start.spin = 1.2;
    start.shake = 0.9;
    PetPose search = calm;
    // Scaling moves it away from the middle on either side, as from 200 to 208.
    search.x *= 1.04;
    search.y += 4;
    search.look = {-side, -0.4};
    search.mood = listening;
    search.spin = 3;
    PetPose leave = search;
    // The form changes while `amount` is still that of the calm pose, and only the next key raises
    // it to 1.
    leave.look = {};
    leave.form = stream;
    leave.trail = 0.35;
    // The last hold, from 2.15 to 2.6 seconds, outlasts the trail of 0.35, so the lagging grains
    // arrive too.
    return PetTimeline({
        {0, calm},
        {0.4, calm, linear},
        {0.75, glance, easeInOut},
        {1.1, start, easeOut},
        {1.45, search, easeOut},
        {1.55, leave, linear},
        {1.95,
         {.x = door.x(),
          .y = door.y(),
          .mood = listening,
          .form = stream,
          .amount = 1,
          .trail = 0.35,
          .spin = 4},
         easeIn,
         8},
        {2.15,
         {.x = hidden.x(),
          .y = hidden.y(),
          .size = 24,
          .form = stream,
          .amount = 1,
          .trail = 0.35,
          .face = 0},
         easeIn},
        {2.6, {.x = hidden.x(), .y = hidden.y(), .size = 24, .trail = 0.2, .face = 0}, linear},
    });
}

} // namespace

PetTimeline petTimeline(const PetCue &cue, const PetSpace &space) {
    switch (cue.kind) {
    case PetSceneKind::leftBehind:
        return leftBehind(cue, space);
    case PetSceneKind::scan:
        return scan(cue, space);
    default:
        return stayingScene(cue, space);
    }
}

PetTimeline petRetreat(const PetTimeline &scene, double time, double side, const PetSpace &space) {
    const PetPose pose = scene.pose(time);
    // It first draws its form together on the spot, within 0.2 seconds, and only then flies to the
    // door.
    PetPose gathered = pose;
    gathered.amount = 0;
    gathered.shake = 0;
    // `side` has to be -1 or 1, since 0 would put both places in the notch's middle.
    const QPointF door = workBeside(space, side);
    const QPointF inside = hiddenBeside(space, side);
    const PetPose atDoor{
        .x = door.x(), .y = door.y(), .mood = pose.mood, .form = pose.form, .trail = 0.18};
    const PetPose hidden{.x = inside.x(), .y = inside.y(), .trail = 0.2};
    // The first key is the pose at the moment of giving up, and the turn goes on from the old
    // scene's, so neither place nor rotation jumps. Time starts again at 0.
    return PetTimeline({{0, pose},
                        {0.2, gathered, easeOut},
                        {0.6, atDoor, easeInOut},
                        {0.85, hidden, easeIn},
                        {1.2, hidden, linear}},
                       scene.turn(time));
}

} // namespace vebo
