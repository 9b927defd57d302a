#pragma once

#include "base/clock.h"
#include "model/pet_signals.h"
#include "ui/pet/pet_cue.h"

namespace vebo {

/// What the pet has to respect.
struct PetContext {
    bool petScenes = true; ///< the user's setting
    bool stealth = false;
    bool reduceMotion = false;
    bool notchOpen = false;
    bool buddyOut = false;
    bool userAway = false;
    double jobSeconds = 0; ///< how long some job has been running
};

/// Decides which scenes are played, so that the pet entertains and never gets on anybody's nerves.
/// One scene plays at a time; important news waits for its end, the newest in place of older.
class PetDirector {
public:
    /// The scene to play now, if any. `now` is a time that only grows.
    std::optional<PetCue> cue(const PetEvent &event, const PetContext &context, milliseconds now);

    /// The scene has ended; gives the one that waited for that.
    std::optional<PetCue> finish(milliseconds now);

    /// The stage has been cleared.
    void clear();

private:
    PetCue start(PetCue cue, milliseconds now);

    std::optional<PetCue> playing_;
    std::optional<PetCue> queued_;
    std::optional<milliseconds> lastStart_;
    std::optional<PetSceneKind> lastKind_;
    std::optional<milliseconds> lastCoding_;
    bool mirrorNext_ = false;
};

} // namespace vebo
