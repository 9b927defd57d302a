#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// A song with its cover, a minute into it.
void playSampleTrack(AppModel &model);

/// The music on the closed notch, on the home page and on its own.
std::vector<NamedState> musicStates();

} // namespace vebo
