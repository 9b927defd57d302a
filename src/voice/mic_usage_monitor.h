#pragma once

#include "platform/audio_use.h"
#include "voice/mic_pause_policy.h"

namespace vebo {

/// Watches what other programs do that keeps Vebo from waiting for its wake word: they use the
/// microphone, as in a call, or play something that the microphone hears.
class MicUsageMonitor : public QObject {
    Q_OBJECT

public:
    explicit MicUsageMonitor(Clock &clock)
        : MicUsageMonitor(clock, AudioUse::ofSystem(clock)) {}
    MicUsageMonitor(Clock &clock, std::unique_ptr<AudioUse> use);

    /// From now on it looks every 2 seconds.
    void start();

    bool enabled = true;      ///< whether to pause for others who use the microphone
    bool mediaEnabled = true; ///< whether to mind what plays
    /// Tells of a program that isn't made for music alone whether it plays just that now.
    std::function<bool(const QString &)> playsASong = [](const QString &) { return false; };

    const QStringList &users() const { return users_; }
    bool mediaAloud() const { return mediaAloud_; }
    /// Another program can be heard at this moment.
    bool hearsPlayers() const;
    /// Something that may well talk, so not only music.
    bool speechAloud() const { return speechAloud_; }

    Q_SIGNAL void pausedChanged(bool paused);
    Q_SIGNAL void usersChanged(const QStringList &users);
    Q_SIGNAL void mediaChanged(bool mediaAloud, bool speechAloud, const QStringList &players);

private:
    Task<> watch();
    void look();

    Clock &clock_;
    std::unique_ptr<AudioUse> use_;

    QStringList users_;
    bool mediaAloud_ = false;
    bool speechAloud_ = false;
    MicPausePolicy pause_{3s};
    MicPausePolicy media_{4s};
    MicPausePolicy speech_{4s};

    TaskSlot watching_;
};

} // namespace vebo
