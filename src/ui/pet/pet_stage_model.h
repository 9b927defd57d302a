#pragma once

#include <QSize>

#include "base/clock.h"
#include "model/values/preferences.h"
#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_ring.h"
#include "ui/pet/pet_timeline.h"

namespace vebo {

/// What is on the stage, the transparent strip at the top of the screen with the notch in its
/// middle. How that looks at some moment follows from the time alone.
struct PetStageModel {
    static constexpr QSize canvas{840, 320};

    struct Scene {
        PetCue cue;
        PetTimeline timeline;
        PetSpace space;
        milliseconds started{}; ///< as the clock's uptime
        MascotKind kind = MascotKind::vebo;
        std::optional<MascotBrain> brain{};
        bool retreating = false; ///< it has given up what it was doing
        bool staysOut = false;   ///< under a drip, and passes behind that

        double secondsAt(milliseconds now) const {
            return std::chrono::duration<double>(now - started).count();
        }
    };

    std::optional<Scene> scene{};
    std::optional<PetRingKind> ring{};
    bool ringIsStill = false; ///< for a user who wants little motion
    PetSpace space{};
    PetSpace ringSpace{};

    // For developers
    std::optional<QString> caption{};
    bool drawsOccluder = false; ///< the notch itself, which a picture of the stage would lack

    bool isEmpty() const { return !scene && !ring && !caption; }
    bool moves() const { return scene || (ring && !ringIsStill); }
};

} // namespace vebo
