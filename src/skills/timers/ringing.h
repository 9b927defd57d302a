#pragma once

#include "base/clock.h"
#include "model/app_model.h"
#include "model/notch/toast.h"
#include "model/values/vebo_timer.h"
#include "skills/timers/alarm_sound.h"

namespace vebo {

/// The sound of a timer: every 3 seconds, until somebody stops it, for 10 minutes at most. In
/// between, "Hey Vebo" must be heard: while the microphone hears something, the next ring waits.
/// What rings is on show meanwhile, and dismissing that is a way to stop it.
class Ringing : public QObject {
public:
    Ringing(AppModel &model, Clock &clock, OutputVolume &volume, std::function<void()> playRing,
            std::function<bool()> hearsSomething);
    ~Ringing() override { stop(); }

    /// Nobody has stopped them.
    std::function<void(const QList<VeboTimer> &)> onRungOut;

    /// An alarm is heard also when the sound is off.
    void start(const VeboTimer &timer, Toast notice);
    /// True when it rang.
    bool stop();

    /// What rings, or has rung not longer ago than that.
    QList<VeboTimer> timers(milliseconds ago) const;
    /// They are over, or have been set anew.
    void forget();

private:
    Task<> ring();
    void hide();
    void followNotices();

    AppModel &model_;
    Clock &clock_;
    AlarmSound sound_;
    std::function<void()> playRing_;
    std::function<bool()> hearsSomething_;
    QList<VeboTimer> timers_;
    milliseconds rangAt_{};       ///< until then
    std::optional<Toast> notice_; ///< one for all that rings
    TaskSlot ringing_;
};

} // namespace vebo
