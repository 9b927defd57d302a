#pragma once

#include "base/error.h"
#include "base/text.h"

namespace vebo {

/// Of a step; the reason is what the model is told.
inline std::unexpected<Error> failed(const QString &reason) {
    return failure(Error::Code::unavailable, reason);
}

/// What the desktop refuses is a failure like any other.
inline Result<> posted(const Result<> &result) {
    if (result)
        return {};
    return failed(localized("il desktop non lo accetta", "the desktop doesn't take it"));
}

} // namespace vebo
