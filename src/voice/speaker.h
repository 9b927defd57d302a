#pragma once

#include <deque>
#include <functional>

#include "base/observable.h"
#include "model/values/speech_kind.h"
#include "platform/speech_voice.h"

namespace vebo {

/// Says one line after the other: first what can't wait, last what nobody has asked for. Whoever
/// cuts in ends one answer, and all else is still told. Any of its signals and callbacks may call
/// stop() or say().
class Speaker : public QObject {
    Q_OBJECT

    VEBO_OBSERVABLE(bool, isSpeaking, setIsSpeaking, false)
    /// The line being spoken.
    VEBO_OBSERVABLE(std::optional<QString>, caption, setCaption, std::nullopt)

public:
    /// While it returns true a line of this kind waits: 10 seconds at most, news of a job 30.
    std::function<bool(SpeechKind)> holdWhile = [](SpeechKind) { return false; };
    /// While it returns true the next line waits, however long that takes.
    std::function<bool()> isMicrophoneOpen = [] { return false; };

    explicit Speaker(Clock &clock)
        : Speaker(clock, SpeechVoice::ofSystem(clock)) {}
    Speaker(Clock &clock, std::unique_ptr<SpeechVoice> voice);

    /// Queues the line. `then` runs once it has been spoken, or at once when the user doesn't want
    /// lines of this kind spoken; never when it was cut off. `began` runs with its first sound.
    /// `answer` is the number of the answer to which it belongs, 0 when it stands alone. `latest`
    /// gives the text as it is once the line has its turn. Gives a number by which the line can be
    /// dropped.
    int say(const QString &text, SpeechKind kind, std::function<void()> then = {},
            std::function<void()> began = {}, int answer = 0, std::function<QString()> latest = {});

    /// Silence for this line alone, also in mid-sentence.
    void drop(int line);

    /// The user cuts in: that ends the line being spoken and the rest of its answer, also what is
    /// yet to be written of that. False when nothing was being said.
    bool interrupt();
    bool tellsNews() const { return current_ && isNews(current_->kind); }

    /// The user wants quiet. Only news is told later.
    void stop();

    /// Lines are shown instead, and no voice introduces itself.
    void setSilenced(bool isSilenced);

    /// Interrupts, and lets a voice introduce itself, also when replies are not spoken.
    void preview(const QString &voice);

    /// Nothing is spoken, waits or is held back.
    bool isIdle() const { return !speaking_.isRunning(); }

    /// The voices that can be chosen; none while there is no speech program.
    Task<QList<VoiceInfo>> installedVoices();

    Q_SIGNAL void changed();
    /// The user has cut in.
    Q_SIGNAL void stopped();
    /// A line couldn't be heard. The reason is a sentence for the user, given once until it works
    /// again, and empty otherwise.
    Q_SIGNAL void unheard(const QString &line, vebo::SpeechKind kind, const QString &reason);

private:
    struct Line {
        QString text;
        SpeechKind kind = SpeechKind::answer;
        QString voice{};       ///< empty for the one in the settings
        QString language = {}; ///< of the text; empty for the user's
        std::function<void()> then{};
        std::function<void()> began{};
        int answer = 0;
        int number = 0;
        std::function<QString()> latest{};
        bool hasBegun = false;

        void update();
    };
    using Lines = std::deque<Line>;

    void enqueue(Line line);
    void end(const std::function<bool(const Line &)> &goesOn, milliseconds pause);
    Lines takeAll();
    void showInstead();
    Task<> introduce(QString voice);
    Task<> sayPending();
    bool isHeld(milliseconds time) const;
    Task<> waitWhileHeld();
    Task<Result<>> speak(const Line &line);
    void cutOff();
    void fallSilent();
    void tellUnheard(const Line &line, const Error &error);

    Clock &clock_;
    std::unique_ptr<SpeechVoice> voice_;
    QList<VoiceInfo> voices_;
    Lines pending_;
    Lines postponed_; ///< since the user has cut in
    DelayedCall goingOn_;
    std::optional<Line> current_; ///< the line being spoken
    int turn_ = 0;                ///< changes whenever a line is cut off
    int lastNumber_ = 0;
    int toldAnswer_ = 0; ///< the answer that was last heard of
    int cutAnswer_ = 0;  ///< the one that the user has ended
    bool isSilenced_ = false;
    bool hasToldReason_ = false;
    TaskSlot speaking_;
};

} // namespace vebo
