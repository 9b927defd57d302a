/*
 * Rings for up to ten minutes, with one notice for all timers that go off meanwhile. start adds a
 * timer and starts the ringing task, which ends by itself, through stop, or when the notice
 * disappears. The state in the model tells whether it rings, and the timers stay known after a
 * stop so that they can still be asked for.
 */
#include "skills/timers/ringing.h"

#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

Ringing::Ringing(AppModel &model, Clock &clock, OutputVolume &volume,
                 std::function<void()> playRing, std::function<bool()> hearsSomething)
    : model_(model)
    , clock_(clock)
    , sound_(volume)
    , playRing_(std::move(playRing))
    , hearsSomething_(std::move(hearsSomething)) {
    connect(&model.notch(), &Notch::noticesChanged, this, &Ringing::followNotices);
}

void Ringing::start(const VeboTimer &timer, Toast notice) {
    // The list outlives a stop for the sake of timers, so it is emptied only when a new ringing
    // begins.
    if (!model_.everyday().alarmRinging())
        timers_.clear();
    timers_ += timer;
    if (timer.kind == VeboTimer::Kind::alarm && !model_.stealth().isOn())
        sound_.begin();
    const auto before = notice_;
    if (before)
        notice.text = before->text + ' ' + notice.text;
    // The new notice must be in place before the old one is dismissed, or followNotices would miss
    // its notice and stop the ringing.
    notice_ = notice;
    model_.notch().showNotice(notice);
    if (before)
        model_.notch().dismissNotice(before->text);
    model_.everyday().setAlarmRinging(true);
    ringing_.start(ring());
}

bool Ringing::stop() {
    if (!model_.everyday().alarmRinging())
        return false;
    ringing_.stop();
    rangAt_ = clock_.uptime();
    sound_.end();
    model_.everyday().setAlarmRinging(false);
    hide();
    return true;
}

QList<VeboTimer> Ringing::timers(milliseconds ago) const {
    // With 30 seconds given, timers stopped 20 seconds ago are still meant, those stopped 40
    // seconds ago aren't.
    const bool areMeant = model_.everyday().alarmRinging() || clock_.uptime() - rangAt_ < ago;
    return areMeant ? timers_ : QList<VeboTimer>();
}

void Ringing::forget() {
    stop();
    timers_.clear();
}

Task<> Ringing::ring() {
    const milliseconds end = clock_.uptime() + 10min;
    while (clock_.uptime() < end) {
        // "Stop" must be heard, and so must what Vebo says.
        const bool isTalking = model_.voice().isListening() || model_.voice().speechCaption();
        if (model_.stealth().isOn())
            sound_.end();
        else if (!isTalking)
            playRing_();
        co_await clock_.pause(3s);
        // Waits up to three more seconds while something is heard, so rounds are about three to
        // six seconds apart.
        for (int wait = 0; wait < 12 && hearsSomething_(); ++wait)
            co_await clock_.pause(250ms);
    }
    // stop would stop the very task that is running here, so its clean-up is done step by step.
    sound_.end();
    model_.everyday().setAlarmRinging(false);
    hide();
    onRungOut(std::exchange(timers_, {}));
}

void Ringing::hide() {
    // Emptied before the dismissal, so that followNotices finds no notice to miss and doesn't call
    // stop again.
    if (const auto notice = std::exchange(notice_, {}))
        model_.notch().dismissNotice(notice->text);
}

void Ringing::followNotices() {
    if (notice_ && !model_.notch().notices().contains(*notice_))
        stop();
}

} // namespace vebo
