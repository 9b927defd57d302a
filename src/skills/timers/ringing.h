#pragma once

#include "base/clock.h"
#include "model/app_model.h"
#include "model/notch/toast.h"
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

    /// Nobody has stopped it.
    std::function<void()> onRungOut;

    /// An alarm is heard also when the sound is off.
    void start(Toast notice, bool isAlarm);
    /// True when it rang.
    bool stop();

private:
    Task<> ring();
    void hide();
    void followNotices();

    AppModel &model_;
    Clock &clock_;
    AlarmSound sound_;
    std::function<void()> playRing_;
    std::function<bool()> hearsSomething_;
    std::optional<Toast> notice_; ///< one for all that rings
    TaskSlot ringing_;
};

} // namespace vebo
