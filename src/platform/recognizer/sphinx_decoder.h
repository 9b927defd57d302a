#pragma once

#include <memory>
#include <string>

#include "platform/recognizer/phrase_model.h"

struct ps_decoder_s;
struct ngram_model_s;

namespace vebo {

/// pocketsphinx with its model for English.
class SphinxDecoder {
public:
    /// Where silence is kept, frames tell the time. Nothing when the model can't be read.
    enum class Silence { kept, removed };
    static std::unique_ptr<SphinxDecoder> load(const std::string &modelFolder, Silence silence);
    SphinxDecoder(const SphinxDecoder &) = delete;
    SphinxDecoder &operator=(const SphinxDecoder &) = delete;
    ~SphinxDecoder();

    ps_decoder_s *get() const { return decoder_; }

    void expectEnglish();
    /// These phrases are mixed into its idea of English, with this share. It takes some tenths of a
    /// second.
    void expect(const PhraseModel &phrases, float share);

private:
    SphinxDecoder(ps_decoder_s *decoder, ngram_model_s *english)
        : decoder_(decoder)
        , english_(english) {}

    ps_decoder_s *decoder_;
    ngram_model_s *english_;
};

} // namespace vebo
