#pragma once

#include "model/values/timer_request.h"
#include "model/values/tool_outcome.h"
#include "skills/skill_io.h"

namespace vebo {

/// Timers and alarms: kept over a restart, rung until somebody says "stop".
class TimerSkill {
public:
    TimerSkill(SkillIO &io, Clock &clock);
    ~TimerSkill();

    /// Rings at once for what came due while Vebo was off.
    void start();

    /// With `announce` the confirmation is spoken as well as shown.
    ToolOutcome handle(const TimerRequest &request, bool announce);
    void cancel(int id);
    bool isEmpty() const;

    /// True when something rang and is quiet now.
    bool silence();
};

} // namespace vebo
