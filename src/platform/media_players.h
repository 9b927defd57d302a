#pragma once

#include "base/error.h"
#include "base/task.h"
#include "model/deeds/values.h"

namespace vebo {

/// Whatever plays music or videos: players and browsers.
class MediaPlayers {
public:
    static std::unique_ptr<MediaPlayers> ofSystem();

    virtual ~MediaPlayers() = default;

    /// The one that plays gets the key, or else one that could. Error::Code::notFound: there is
    /// none.
    virtual Task<Result<>> press(MediaKey key) = 0;
};

} // namespace vebo
