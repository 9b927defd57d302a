#pragma once

#include <memory>
#include <optional>
#include <pocketsphinx.h>
#include <QString>
#include <vector>

#include "platform/recognizer/phrase_model.h"

namespace vebo {

/// pocketsphinx with its model for English. It can be given to the library's functions.
class SphinxDecoder {
public:
    /// Knows the sounds alone. Takes more of the library's options, each with its value. Nothing
    /// when the model can't be read.
    template <typename... Options>
    static std::optional<SphinxDecoder> load(const QString &modelFolder, Options... options) {
        cmd_ln_t *const settings =
            cmd_ln_init(nullptr, ps_args(), true, "-hmm", qPrintable(modelFolder + "/en-us"),
                        "-logfn", "/dev/null", options..., nullptr);
        ps_decoder_t *const decoder = settings ? ps_init(settings) : nullptr;
        cmd_ln_free_r(settings);
        return decoder ? std::optional(SphinxDecoder(decoder)) : std::nullopt;
    }
    /// Knows the words, too, and which ones follow each other. Where silence is kept, frames tell
    /// the time.
    enum class Silence { kept, removed };
    static std::optional<SphinxDecoder> loadWithWords(const QString &modelFolder, Silence silence);

    operator ps_decoder_t *() const { return decoder_.get(); }

    void expectEnglish();
    /// These phrases are mixed into its idea of English, with this share. It takes some tenths of a
    /// second.
    void expect(const PhraseModel &phrases, float share);
    bool knowsWord(const std::string &word) const;
    /// False when it can't be said with these sounds.
    bool learnWord(const std::string &word, const std::string &sounds);

    /// The library goes by the last voice, or the last noise, and gets used to another one only at
    /// the end of what that says.
    void forgetVoice();
    /// Hears something new, and knows no more of the voice than it did at first.
    void startWithUnknownVoice();

    /// Words have been heard then, in samples.
    struct Word {
        std::string text;
        size_t begin = 0, end = 0;
        double probability = 0;
    };
    /// Without silence and noise.
    std::vector<Word> words() const;

private:
    explicit SphinxDecoder(ps_decoder_t *decoder);

    struct Free {
        void operator()(ps_decoder_t *decoder) const { ps_free(decoder); }
        void operator()(ngram_model_t *model) const { ngram_model_free(model); }
    };
    std::unique_ptr<ps_decoder_t, Free> decoder_;
    std::unique_ptr<ngram_model_t, Free> english_;
    std::vector<float> averageVoice_; ///< of those that the model was made from
};

} // namespace vebo
