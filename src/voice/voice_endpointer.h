#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <variant>
#include <vector>

#include <QString>

namespace vebo {

/// Decides from levels and transcripts when to recognise speech, whether Vebo was called, and when
/// a command has ended. It has no clock: whoever owns it says the time, and does what is returned.
class VoiceEndpointer {
public:
    using Time = std::chrono::milliseconds; ///< on any clock that only grows

    enum class Mode {
        off,       ///< nobody waits for the wake word
        gated,     ///< waits for any sound; no recognition runs
        wakeCheck, ///< looks for the wake word in what is heard
        command,
    };

    struct StartRecognition {
        bool includePreroll; ///< the sound just before belongs to it
        bool operator==(const StartRecognition &) const = default;
    };
    struct StopRecognition {
        bool operator==(const StopRecognition &) const = default;
    };
    struct Wake {
        QString command; ///< what follows the name so far
        bool operator==(const Wake &) const = default;
    };
    struct CommandUpdate {
        QString text;
        bool operator==(const CommandUpdate &) const = default;
    };
    struct Finish {
        QString command; ///< as far as it was recognised; the recognition is to end as well
        bool operator==(const Finish &) const = default;
    };
    using Action = std::variant<StartRecognition, StopRecognition, Wake, CommandUpdate, Finish>;
    using Actions = std::vector<Action>;

    Mode mode() const { return mode_; }
    Time modeStart() const { return modeStart_; }
    bool isWakeWordEnabled() const { return wakeWordEnabled_; }
    /// The command within the text of its recognition: without a call by name, and what breaths and
    /// clicks were taken for.
    QString commandIn(const QString &text) const;

    /// Whether somebody may be speaking. The level is the root mean square of a piece of sound.
    bool mayBeSpeech(float level) const;
    Actions audio(float level, Time now);
    /// The whole text since recognition was started.
    Actions transcript(const QString &text, Time now);

    /// Takes a command without the wake word, or finishes the one being taken.
    Actions toggleCommand(Time now);
    /// Takes an answer, which may have begun already.
    Actions startAnswer(Time now);
    /// The command begins only now. False when there is none, or words of it were heard.
    bool giveTime(Time now);
    Actions cancel(); ///< back to waiting for the wake word, if that is wanted

    // A command being taken goes on whatever these say.
    Actions setWakeWordEnabled(bool enabled);
    Actions setMuted(bool muted);
    Actions setCallPaused(bool paused);
    Actions setSuspended(bool suspended);

    bool longForm = false;    ///< longer pauses and commands
    bool isDictation = false; ///< every word is text

    /// Of a single short word, which may be no more than a breath: whether it is an order or an
    /// answer.
    std::function<bool(const QString &)> isMeant = [](const QString &) { return true; };

private:
    bool isLoud(float level) const;
    void enter(Mode mode, Time now);
    void getUsedToNoise();
    Actions finish();
    Actions afterFlag(bool endsWakeCheck);

    Mode mode_ = Mode::off;
    bool wakeWordEnabled_ = false;
    bool muted_ = false;
    bool callPaused_ = false;
    bool suspended_ = false;

    float noiseFloor_ = 0.003F;
    std::optional<Time> loudSince_;

    Time modeStart_{};
    Time lastLoud_{};
    Time lastChange_{}; ///< of the text in which the command stands
    QString text_;
    std::vector<float> levels_; ///< of this wake check or command
    QString command_;
    bool viaHotKey_ = false;
};

} // namespace vebo
