#pragma once

#include <map>
#include <vector>

#include "platform/recognizer/name_spotter.h"
#include "platform/recognizer/speech_engine.h"

namespace vebo {

/// Gives Vebo's name to an engine that can't learn it. When the spotter has heard a call, "hey
/// vebo" stands in the text for whatever the engine made of it, and the engine begins anew with the
/// sound after it.
class NameSpottingEngine : public SpeechEngine {
public:
    NameSpottingEngine(std::unique_ptr<SpeechEngine> engine, std::unique_ptr<NameSpotter> spotter,
                       Language language);

    void setHints(const QStringList &hints) override { engine_->setHints(hints); }
    void start() override;
    void hear(std::span<const int16_t> sound) override;
    void end() override { engine_->end(); }
    Transcript transcript() override;

private:
    QString textAt(size_t sample) const;
    QString textBefore(const NameSpotter::Call &call) const;
    bool isConfirmed(const NameSpotter::Call &call) const;
    void accept(const NameSpotter::Call &call);

    std::unique_ptr<SpeechEngine> engine_;
    std::unique_ptr<NameSpotter> spotter_;
    Language language_;

    // Until a call has been heard.
    std::vector<int16_t> sound_;
    std::map<size_t, QString> texts_; ///< by the sample from which on each was the engine's
    std::optional<NameSpotter::Call> unconfirmed_;

    QString throughName_; ///< the text up to there, with the call
};

} // namespace vebo
