#pragma once

#include "base/observable.h"

namespace vebo {

/// A short notice under the closed notch.
struct Toast {
    Q_GADGET
    VEBO_SHOWN(QString, text)
    VEBO_SHOWN(QString, symbol)
    std::optional<QString> appPath; ///< the application whose icon stands beside it
    VEBO_SHOWN(bool, isError)

    bool operator==(const Toast &) const = default;
};

} // namespace vebo
