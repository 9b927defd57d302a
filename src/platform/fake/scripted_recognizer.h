/*
 * Lets a test play the recogniser: start() stores a callback, and understand() and finish() pass
 * it the text that the test chooses. The stored callback is also the running state; cancel()
 * clears it, while finish() and endAudio() don't. Sound is only collected, for the test to look
 * at.
 */
#pragma once

#include "platform/speech_recognizer.h"

namespace vebo {

/// A recogniser that understands what it is told to have understood.
class ScriptedRecognizer : public SpeechRecognizer {
public:
    QStringList languages{"en-US", "it-IT"};
    Request request;       ///< the last one
    QList<float> heard;    ///< since the last start
    bool hasEnded = false; ///< the sound of the last recognition
    bool isLoaded = false;
    milliseconds behind = 0ms;

    bool isRunning() const { return onText_ != nullptr; }

    void understand(const QString &text) {
        // Calls a copy, since the callback may cancel() or start() again and so replace onText_
        // while it runs. With nothing running, the text is dropped.
        if (const auto call = onText_)
            call({text});
    }
    void finish(const QString &text, std::optional<double> confidence = {}) {
        if (const auto call = onText_)
            call({text, true, confidence});
    }

    Result<> understands(const QString &localeID) const override {
        if (languages.contains(localeID))
            return {};
        return failure(Error::Code::notFound, "no model for " + localeID);
    }
    void prepare(const Request &newRequest) override {
        request = newRequest;
        isLoaded = true;
    }
    // Unloading during a recognition has no effect: isLoaded stays true.
    void unload() override { isLoaded = isRunning(); }
    void start(const Request &newRequest, std::function<void(const Transcript &)> onText) override {
        prepare(newRequest);
        onText_ = std::move(onText);
        // Cleared here and not in cancel(), so a test can still look at the sound after the end.
        heard.clear();
        hasEnded = false;
    }
    void append(const AudioBuffer &sound) override { heard += sound; }
    void endAudio() override { hasEnded = true; }
    void cancel() override { onText_ = nullptr; }
    milliseconds backlog() const override { return behind; }

private:
    std::function<void(const Transcript &)> onText_;
};

} // namespace vebo
