#pragma once

#include "platform/media_players.h"

namespace vebo {

/// The programs that offer their player on D-Bus, which nearly all do.
class MprisPlayers : public MediaPlayers {
public:
    Task<Result<>> press(MediaKey key) override;
};

} // namespace vebo
