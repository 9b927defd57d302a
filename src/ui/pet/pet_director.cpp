/*
 * Turns events into scenes, or into nothing if the moment is wrong. cue() drops events in an
 * unwelcome context, maps the rest to a scene and checks the pauses; start() records each scene
 * that begins, and later checks compare with those records. finish() or clear() has to follow a
 * scene, because `playing_` holds back the others until then.
 */
#include "ui/pet/pet_director.h"

#include "base/case_table.h"
#include "model/jobs/tool_kind.h"

namespace vebo {

namespace {

using enum PetSceneKind;

constexpr CaseTable<ToolKind, std::optional<PetSceneKind>> toolScenes({
    {ToolKind::shell, whirl},
    {ToolKind::edit, weave},
    {ToolKind::read, scan},
    {ToolKind::search, scan},
    {ToolKind::web, scan},
    {ToolKind::other, std::nullopt},
});

/// What the event asks for, whether or not the moment is right.
std::optional<PetCue> cueFor(const PetEvent &event, const PetContext &context) {
    switch (event.kind) {
    case PetEventKind::panelClosed:
        return PetCue{.kind = leftBehind, .from = event.from, .fromSize = event.size};
    case PetEventKind::tool:
        return toolScenes[toolKindOf(event.tool)].transform([&](PetSceneKind kind) {
            return PetCue{.kind = kind, .heated = context.jobSeconds > 180};
        });
    case PetEventKind::done:
        return PetCue{bloom};
    case PetEventKind::failed:
        return PetCue{droop};
    case PetEventKind::waiting:
        return PetCue{knock};
    case PetEventKind::timer:
        return PetCue{chime};
    case PetEventKind::track:
        return PetCue{groove};
    case PetEventKind::idle:
        return PetCue{nap};
    }
}

/// While agents work, the pet does not do the same thing twice in a row.
PetSceneKind nextGag(PetSceneKind kind) {
    return kind == weave ? whirl : kind == whirl ? scan : weave;
}

bool isWelcome(const PetContext &context) {
    return context.petScenes && !context.stealth && !context.reduceMotion && !context.notchOpen &&
           !context.buddyOut && !context.userAway;
}

} // namespace

std::optional<PetCue> PetDirector::cue(const PetEvent &event, const PetContext &context,
                                       milliseconds now) {
    if (!isWelcome(context))
        return std::nullopt;
    std::optional<PetCue> cue = cueFor(event, context);
    if (!cue)
        return std::nullopt;
    const auto isWithin = [now](milliseconds pause, std::optional<milliseconds> last) {
        // Without a last time nothing is held back, and a pause is over as soon as its full length
        // has passed.
        return last && now - *last < pause;
    };
    const bool isRepeated = lastKind_ == cue->kind;

    if (isPriority(cue->kind)) {
        // This comes before the queue: the same news 3 seconds after its scene began is dropped,
        // but after 9 seconds it plays or waits.
        if (isRepeated && isWithin(8s, lastStart_))
            return std::nullopt;
        if (!playing_)
            return start(*cue, now);
        queued_ = cue;
        return std::nullopt;
    }

    // The pauses count from the start of a scene, not from its end.
    if (playing_ || isWithin(20s, lastStart_))
        return std::nullopt;
    if (isCoding(cue->kind)) {
        if (isWithin(50s, lastCoding_))
            return std::nullopt;
        // A repeated coding scene is swapped, not dropped: a scan after a scan becomes a weave and
        // keeps `heated`.
        if (isRepeated)
            cue->kind = nextGag(cue->kind);
    } else if (isRepeated) {
        return std::nullopt;
    }
    return start(*cue, now);
}

PetCue PetDirector::start(PetCue cue, milliseconds now) {
    if (cue.kind == scan) {
        cue.mirrored = mirrorNext_;
        // Scans below the notch take turns, the first on the right and the next on the left.
        mirrorNext_ = !mirrorNext_;
    }
    if (isCoding(cue.kind))
        lastCoding_ = now;
    playing_ = cue;
    lastStart_ = now;
    lastKind_ = cue.kind;
    return cue;
}

std::optional<PetCue> PetDirector::finish(milliseconds now) {
    playing_.reset();
    const std::optional<PetCue> next = std::exchange(queued_, std::nullopt);
    // What waited starts at once, without another look at the context or the pauses.
    return next ? std::optional(start(*next, now)) : std::nullopt;
}

void PetDirector::clear() {
    // The last times and the last kind stay, so the pauses still hold after clearing.
    playing_.reset();
    queued_.reset();
}

} // namespace vebo
