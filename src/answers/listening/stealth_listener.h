#pragma once

#include "answers/listening/stealth_channel.h"
#include "platform/audio_capture.h"

namespace vebo {

/// Listens to a call program, or else to the room, in both languages. Nothing is captured, and no
/// speech model is held, longer than this exists.
class StealthListener {
public:
    struct Devices {
        std::function<std::unique_ptr<SpeechRecognizer>()> recognizer;
        std::function<std::unique_ptr<AudioCapture>()> microphone;
        std::function<std::unique_ptr<AudioCapture>(const QString &programID)> program;

        static Devices ofSystem(Clock &clock);
    };

    /// It begins in this language, if there is a model for it.
    StealthListener(Clock &clock, Devices devices, const QString &localeID);

    std::function<void(const StealthHeard &)> onHeard;
    /// The source gives no sound. It goes on by itself once that is back.
    std::function<void()> onLost;
    /// While it says so, the microphone hears the user talking to Vebo, which is not overheard.
    std::function<bool()> isVeboAddressed = [] { return false; };

    /// To this program, or without one to the room. Nothing is heard when neither language is
    /// understood.
    void listen(const QString &callApp);
    /// To any sound, as if it came from there.
    void listen(std::unique_ptr<AudioCapture> capture, StealthBand::Source source);
    void stop(); ///< until it is to listen again
    /// Absent while it can't listen.
    std::optional<StealthBand::Source> source() const;

    /// For the utterances that begin from now on.
    void setContextualStrings(const QStringList &strings);

private:
    Clock &clock_;
    Devices devices_;
    SpeechSession first_;
    SpeechSession second_;
    StealthBand::Source source_ = StealthBand::Source::room;
    std::optional<StealthChannel> channel_;
    std::unique_ptr<AudioCapture> capture_;
};

} // namespace vebo
