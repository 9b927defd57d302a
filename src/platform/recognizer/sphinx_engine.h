#pragma once

#include <vector>

#include <QString>

#include "platform/recognizer/paused_text.h"
#include "platform/recognizer/speech_engine.h"
#include "platform/recognizer/sphinx_decoder.h"

namespace vebo {

/// pocketsphinx with its model for English. What people say to Vebo is mixed into its idea of
/// English, and Vebo's own name and those of the hints are added to its dictionary.
class SphinxEngine : public SpeechEngine {
public:
    static std::unique_ptr<SpeechEngine> load(const QString &modelFolder, Speech speech);

    void setHints(const QStringList &hints) override;
    void start(NamePlace) override;
    void hear(std::span<const int16_t> sound) override;
    void end() override;
    Transcript transcript() override { return text_.transcript(); }

private:
    SphinxEngine(std::unique_ptr<SphinxDecoder> model, Speech speech);

    /// False when it was known, or can't be pronounced.
    bool learnWord(const std::string &word);
    void forgetVoice();
    void getUsedToVoice();
    void endSentence();
    QList<double> confidences() const;

    std::unique_ptr<SphinxDecoder> model_;
    ps_decoder_s *decoder_;
    Speech speech_;
    PhraseModel newWords_;

    bool isHearing_ = false;
    bool wasInSpeech_ = false;
    std::vector<int16_t> opening_; ///< the sound until it is used to the voice
    bool knowsVoice_ = false;
    PausedText text_;
    size_t withName_ = 0; ///< the samples for which the name has stood in the text
};

} // namespace vebo
