#pragma once

#include "model/actions/timer_request.h"
#include "model/actions/tool_outcome.h"
#include "model/pet_signals.h"
#include "model/skill_io.h"
#include "skills/timers/ringing.h"
#include "skills/timers/timer_service.h"

namespace vebo {

/// Timers and alarms: kept over a restart, rung until somebody says "stop".
class TimerSkill {
public:
    TimerSkill(SkillIO &io, Clock &clock, PetSignals &pet, std::function<void()> playRing);

    /// Rings at once for what came due while Vebo was off.
    void start();

    /// With `announce` the confirmation is spoken as well as shown.
    ToolOutcome handle(const TimerRequest &request, Announce announce);
    void cancel(int id);
    /// Gives the newest timer another length; false when there is none.
    bool restartNewest(int seconds);
    bool isEmpty() const { return service_.timers().isEmpty(); }

    /// True when something rang and is quiet now.
    bool silence() { return ringing_.stop(); }

private:
    void fire(const VeboTimer &timer);
    void confirmChange(const QString &text, const QString &symbol, Announce announce);
    ToolOutcome perform(const StartTimer &request, Announce announce);
    ToolOutcome perform(const SetAlarm &request, Announce announce);
    ToolOutcome perform(const CancelTimers &request, Announce announce);
    ToolOutcome perform(const AskTimers &request, Announce announce);

    SkillIO &io_;
    Clock &clock_;
    PetSignals &pet_;
    Ringing ringing_;
    TimerService service_;
};

} // namespace vebo
