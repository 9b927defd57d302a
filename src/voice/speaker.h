#pragma once

#include <deque>
#include <functional>

#include "base/observable.h"
#include "model/values/speech_kind.h"
#include "model/values/voice_info.h"
#include "platform/speech_voice.h"

namespace vebo {

/// Says one line after the other. Any of its signals and callbacks may call stop() or say().
class Speaker : public QObject {
    Q_OBJECT

    VEBO_OBSERVABLE(bool, isSpeaking, setIsSpeaking, false)
    /// The line being spoken.
    VEBO_OBSERVABLE(std::optional<QString>, caption, setCaption, std::nullopt)

public:
    /// While it returns true the next line waits, 10 seconds at most.
    std::function<bool()> holdWhile = [] { return false; };
    /// While it returns true the next line waits, however long that takes.
    std::function<bool()> isMicrophoneOpen = [] { return false; };

    explicit Speaker(Clock &clock)
        : Speaker(clock, SpeechVoice::ofSystem(clock)) {}
    Speaker(Clock &clock, std::unique_ptr<SpeechVoice> voice);

    /// Queues the line. `then` runs once it has been spoken, or at once when the user doesn't want
    /// lines of this kind spoken; never after stop(). `began` runs with its first sound. Gives a
    /// number by which the line can be dropped.
    int say(const QString &text, SpeechKind kind, std::function<void()> then = {},
            std::function<void()> began = {});

    /// Silence for this line alone, also in mid-sentence.
    void drop(int line);

    /// Silence, now: also for all lines that wait.
    void stop();

    /// Stops, and while it is silenced no voice introduces itself.
    void setSilenced(bool isSilenced);

    /// Interrupts, and lets a voice introduce itself, also when replies are not spoken.
    void preview(const QString &voice);

    /// Nothing is spoken, waits or is held back.
    bool isIdle() const { return !speaking_.isRunning(); }

    /// The voices that can be chosen; none while there is no speech program.
    Task<QList<VoiceInfo>> installedVoices();

    /// The name of the voice that speaks this language when the user has chosen none.
    std::optional<QString> systemVoiceLabel(const QString &language) const;

    Q_SIGNAL void changed();
    Q_SIGNAL void stopped();
    /// A line couldn't be heard. The reason is a sentence for the user, given once until it works
    /// again, and empty otherwise.
    Q_SIGNAL void unheard(const QString &line, vebo::SpeechKind kind, const QString &reason);

private:
    struct Line {
        QString text;
        SpeechKind kind = SpeechKind::answer;
        QString voice; ///< empty for the one in the settings
        std::function<void()> then;
        std::function<void()> began{};
        int number = 0;
    };

    Task<> introduce(QString voice);
    Task<> sayPending();
    Task<> waitWhileHeld();
    Task<Result<>> speak(const Line &line);
    void cutOff();
    void fallSilent();
    void tellUnheard(const Line &line, const Error &error);

    Clock &clock_;
    std::unique_ptr<SpeechVoice> voice_;
    std::optional<QList<VoiceInfo>> voices_;
    std::deque<Line> pending_;
    int turn_ = 0; ///< changes whenever a line is cut off
    int lastNumber_ = 0;
    int spokenNumber_ = 0; ///< of the line being spoken
    bool isSilenced_ = false;
    bool hasToldReason_ = false;
    TaskSlot speaking_;
};

} // namespace vebo
