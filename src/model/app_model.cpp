/*
 * Creates the parts of the model and defines what needs their complete types.
 */
#include "model/app_model.h"

#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/setup_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

// The notch comes last because it gets the model itself, whose other parts must exist by then.
// clock_ is declared after the parts and thus set after them.
AppModel::AppModel(Clock &clock)
    : voice_(std::make_unique<VoiceState>())
    , stealth_(std::make_unique<StealthState>())
    , music_(std::make_unique<MusicState>())
    , jobs_(std::make_unique<JobsState>())
    , brains_(std::make_unique<BrainsState>())
    , setup_(std::make_unique<SetupState>())
    , everyday_(std::make_unique<EverydayState>())
    , notch_(std::make_unique<Notch>(clock, *this))
    , clock_(clock) {}

AppModel::~AppModel() = default;

// Defined here because the template's dynamic_cast needs the complete NotchActions.
NotchActions *AppModel::actions() const {
    return actions<NotchActions>();
}

} // namespace vebo
