#pragma once

#include <optional>
#include <variant>

#include "model/values/vebo_timer.h"

namespace vebo {

struct StartTimer {
    int seconds = 0;
    std::optional<QString> label;
    bool operator==(const StartTimer &) const = default;
};
struct SetAlarm {
    int hour = 0;
    int minute = 0;
    std::optional<QString> label;
    std::optional<QString> day; ///< absent: the next time that the clock shows it
    bool operator==(const SetAlarm &) const = default;
};
/// All of the kind, or of any kind; with a label the one that is called so.
struct CancelTimers {
    std::optional<QString> label;
    std::optional<VeboTimer::Kind> kind;
    bool operator==(const CancelTimers &) const = default;
};
struct AskTimers {
    bool operator==(const AskTimers &) const = default;
};

using TimerRequest = std::variant<StartTimer, SetAlarm, CancelTimers, AskTimers>;

} // namespace vebo
