/*
 * Boils down the time since the last voice or input, the lock and the display to two answers:
 * whether the user is away, and why the microphone should sleep. The poll, a lock change and the
 * setters all end in evaluate(). It emits a signal only when an answer differs from the stored
 * one.
 */
#include "voice/presence_monitor.h"

namespace vebo {

PresenceMonitor::PresenceMonitor(Clock &clock, std::unique_ptr<Presence> presence)
    : clock_(clock)
    , presence_(std::move(presence))
    , lastVoice_(clock.uptime()) {
    connect(presence_.get(), &Presence::lockChanged, this, &PresenceMonitor::evaluate);
}

void PresenceMonitor::start() {
    if (!watching_.isRunning())
        watching_.start(watch());
}

Task<> PresenceMonitor::watch() {
    while (true) {
        evaluate();
        co_await clock_.pause(isAway_ ? 1s : 2s);
    }
}

void PresenceMonitor::noteVoice() {
    lastVoice_ = clock_.uptime();
    evaluate();
}

void PresenceMonitor::setAwayMinutes(int minutes) {
    awayMinutes_ = minutes;
    evaluate();
}

void PresenceMonitor::setRinging(bool isRinging) {
    isRinging_ = isRinging;
    evaluate();
}

void PresenceMonitor::evaluate() {
    const milliseconds idle = std::min(clock_.uptime() - lastVoice_, presence_->sinceLastInput());
    const std::optional<MicSleepReason> reason = reasonAfter(idle);
    // Being away by minutes doesn't count here: with a limit of 1 minute the reason comes at 60
    // seconds, but `isAway` only at 90.
    const bool isAway = idle >= 90s || (reason && reason->kind != MicSleepReason::Kind::away);
    if (std::exchange(isAway_, isAway) != isAway)
        Q_EMIT awayChanged(isAway);
    if (std::exchange(reason_, reason) != reason)
        Q_EMIT reasonChanged(reason);
}

std::optional<MicSleepReason> PresenceMonitor::reasonAfter(milliseconds idle) const {
    using enum MicSleepReason::Kind;
    // The order matters: a locked screen wins over the rest, and ringing lifts only the limit in
    // minutes.
    if (presence_->isLocked())
        return MicSleepReason{locked};
    if (presence_->isDisplayAsleep())
        return MicSleepReason{displayAsleep};
    if (!isRinging_ && awayMinutes_ > 0 && idle >= std::chrono::minutes(awayMinutes_))
        return MicSleepReason{away, awayMinutes_};
    return std::nullopt;
}

} // namespace vebo
