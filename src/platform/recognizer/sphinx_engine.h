#pragma once

#include <QString>

#include "platform/recognizer/speech_engine.h"

struct ps_decoder_s;
struct ngram_model_s;

namespace vebo {

/// pocketsphinx with its model for English. What people say to Vebo is mixed into its idea of
/// English, and Vebo's own name and those of the hints are added to its dictionary.
class SphinxEngine : public SpeechEngine {
public:
    static std::unique_ptr<SpeechEngine> load(const QString &modelFolder);
    ~SphinxEngine() override;

    void setHints(const QStringList &hints) override;
    void start() override;
    void hear(std::span<const int16_t> sound) override;
    void end() override;
    Transcript transcript() override;

private:
    SphinxEngine(ps_decoder_s *decoder, ngram_model_s *english);

    void learnWord(const std::string &word);
    std::optional<double> confidence() const;

    ps_decoder_s *decoder_;
    ngram_model_s *english_;
    bool isHearing_ = false;
};

} // namespace vebo
