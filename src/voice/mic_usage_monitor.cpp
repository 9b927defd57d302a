/*
 * Every 2 seconds look() reads who records and who plays, runs that through three MicPausePolicy
 * objects that answer only on a change, and emits signals for what has changed.
 */
#include "voice/mic_usage_monitor.h"

#include "voice/wake_guard.h"

namespace vebo {

MicUsageMonitor::MicUsageMonitor(Clock &clock, std::unique_ptr<AudioUse> use)
    : clock_(clock)
    , use_(std::move(use)) {}

void MicUsageMonitor::start() {
    if (!watching_.isRunning())
        watching_.start(watch());
}

Task<> MicUsageMonitor::watch() {
    while (true) {
        look();
        co_await clock_.pause(2s);
    }
}

bool MicUsageMonitor::hearsPlayers() const {
    return !use_->usesHeadphones() && !use_->players().isEmpty();
}

void MicUsageMonitor::look() {
    const milliseconds now = clock_.uptime();
    const QStringList users = use_->microphoneUsers();
    if (std::exchange(users_, users) != users)
        Q_EMIT usersChanged(users);
    // Release needs 3 seconds without users, but looks come every 2, so it falls on the second
    // look after the first free one, at about 4 seconds.
    if (const auto paused = pause_.update(!users.isEmpty(), enabled, now))
        Q_EMIT pausedChanged(*paused);

    const QStringList players = use_->players();
    const bool isHeard = !use_->usesHeadphones();
    const auto media = media_.update(isHeard && !players.isEmpty(), mediaEnabled, now);
    QStringList others = players;
    others.removeIf(playsASong);
    const auto speech = speech_.update(isHeard && WakeGuard::hasSpeech(others), mediaEnabled, now);
    // No value means no change, so the last answer stands; both are stored before the signal
    // carries them together.
    mediaAloud_ = media.value_or(mediaAloud_);
    speechAloud_ = speech.value_or(speechAloud_);
    if (media || speech)
        Q_EMIT mediaChanged(mediaAloud_, speechAloud_, players);
}

} // namespace vebo
