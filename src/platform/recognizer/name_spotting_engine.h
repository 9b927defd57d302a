#pragma once

#include <vector>

#include "platform/recognizer/call_check.h"
#include "platform/recognizer/name_spotter.h"
#include "platform/recognizer/speech_engine.h"

namespace vebo {

/// Gives Vebo's name to an engine that can't learn it. When a call has been heard, "hey vebo"
/// stands in the text for whatever the engine made of it, and the engine begins anew with the sound
/// after it.
class NameSpottingEngine : public SpeechEngine {
public:
    NameSpottingEngine(std::unique_ptr<SpeechEngine> engine, std::unique_ptr<NameSpotter> spotter,
                       std::unique_ptr<CallCheck> check, Language language);

    void setHints(const QStringList &hints) override { engine_->setHints(hints); }
    void start(NamePlace namePlace) override;
    void hear(std::span<const int16_t> sound) override;
    void end() override;
    Transcript transcript() override;
    void rest() override { engine_->rest(); }

private:
    void judge(const NameSpotter::Call &call);
    void accept(size_t nameEnd, bool hasCallWord);
    void stopLooking();
    bool hasCallWord();

    std::unique_ptr<SpeechEngine> engine_;
    std::unique_ptr<NameSpotter> spotter_;
    std::unique_ptr<CallCheck> check_;
    Language language_;

    NamePlace namePlace_ = NamePlace::nowhere;
    // While a call is looked for.
    std::vector<int16_t> sound_;
    std::optional<size_t> firstWord_;   ///< when the engine had one
    std::optional<size_t> unconfirmed_; ///< the name's end, in a call that is none by itself

    QString call_; ///< that has been heard
};

} // namespace vebo
