#pragma once

#include <optional>
#include <QDateTime>

namespace vebo {

struct VeboTimer {
    enum class Kind { timer, alarm };

    int id = 0;
    Kind kind = Kind::timer;
    std::optional<QString> label;
    QDateTime fireDate;
    std::optional<int> duration; ///< seconds, when it was set for "in 10 minutes"

    bool operator==(const VeboTimer &) const = default;
};

} // namespace vebo
