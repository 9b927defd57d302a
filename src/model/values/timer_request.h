#pragma once

#include <optional>
#include <variant>

#include "model/values/vebo_timer.h"

namespace vebo {

struct StartTimer {
    int seconds = 0;
    std::optional<QString> label;
};
/// For the next time that the clock shows it.
struct SetAlarm {
    int hour = 0;
    int minute = 0;
    std::optional<QString> label;
};
/// All of the kind, or of any kind; with a label the one that is called so.
struct CancelTimers {
    std::optional<QString> label;
    std::optional<VeboTimer::Kind> kind;
};
struct AskTimers {};

using TimerRequest = std::variant<StartTimer, SetAlarm, CancelTimers, AskTimers>;

} // namespace vebo
