#pragma once

#include <functional>

#include "brains/online/brain_status.h"
#include "brains/online/brain_target.h"
#include "model/brain.h"
#include "model/values/preferences.h"

namespace vebo::BrainChain {

struct Wish {
    Lane lane = Lane::quick;
    BrainMode mode = BrainMode::saver;
    QString lastGood; ///< the free provider that last answered in this lane
    Privacy privacy = Privacy::anybody;
    bool bestFirst = false; ///< Claude and Codex before all others, whatever the mode
};

/// The brains to ask for a request, one after the other until one answers.
QList<BrainTarget> targets(const Wish &wish, const BrainAvailability &available,
                           const std::function<bool(const BrainTarget &)> &isUsable);

} // namespace vebo::BrainChain
