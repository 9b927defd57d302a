#pragma once

#include "base/error.h"

namespace vebo {

/// Tells the user why something didn't work: "I couldn't do it: the system doesn't allow it."
QString failureText(const Error &error);

/// The result with that text as its error's message, or with `ifMissing` when there is no such
/// thing on this computer.
template <typename T>
Result<T> explained(Result<T> result, const QString &ifMissing = {}) {
    if (!result)
        result.error().message =
            result.error().code == Error::Code::notFound && !ifMissing.isEmpty()
                ? ifMissing
                : failureText(result.error());
    return result;
}

} // namespace vebo
