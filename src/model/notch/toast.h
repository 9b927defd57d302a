#pragma once

#include <optional>
#include <QString>

namespace vebo {

/// A short notice under the closed notch.
struct Toast {
    QString text;
    QString symbol;
    std::optional<QString> appPath; ///< the application whose icon stands beside it
    bool isError = false;

    bool operator==(const Toast &) const = default;
};

} // namespace vebo
