/*
 * Wraps a pocketsphinx decoder: its words, its language model and what it remembers of a voice.
 * The large English model is shared, and phrases are mixed with it rather than put in its place. A
 * decoder loaded with words has no search until expectEnglish() or expect() gives it one.
 */
#include "platform/recognizer/sphinx_decoder.h"

#include <sphinxbase/cmn.h>
#include <sphinxbase/feat.h>
#include <sys/mman.h>

#include <QFile>

#include "platform/audio_buffer.h"

namespace vebo {

// The means are copied before anything is heard, while they are still the model's own.
SphinxDecoder::SphinxDecoder(ps_decoder_t *decoder)
    : decoder_(decoder) {
    const cmn_t *const voice = ps_get_feat(decoder)->cmn_struct;
    averageVoice_.assign(voice->cmn_mean, voice->cmn_mean + voice->veclen);
}

std::optional<SphinxDecoder> SphinxDecoder::loadWithWords(const QString &modelFolder,
                                                          Silence silence) {
    // The dictionary is given without a language model, which is read apart so that decoders can
    // share it.
    auto decoder = load(modelFolder, "-dict", qPrintable(modelFolder + "/cmudict-en-us.dict"),
                        "-remove_silence", silence == Silence::removed ? "yes" : "no");
    if (!decoder)
        return std::nullopt;
    // It is large, and no decoder changes it.
    static const std::unique_ptr<ngram_model_t, Free> english(
        ngram_model_read(ps_get_config(*decoder), qPrintable(modelFolder + "/en-us.lm.bin"),
                         NGRAM_AUTO, ps_get_logmath(*decoder)));
    if (!english)
        return std::nullopt;
    // Each decoder holds a reference of its own, which its destructor gives back.
    decoder->english_.reset(ngram_model_retain(english.get()));
    return decoder;
}

void SphinxDecoder::expectEnglish() {
    ps_set_lm(*this, "english", english_.get());
    ps_set_search(*this, "english");
}

// When a step fails, the search that was set before stays in use.
void SphinxDecoder::expect(const PhraseModel &phrases, float share) {
    // The library reads files alone, and hints may hold what other people said: this one is on no
    // disk.
    QFile file;
    const std::string text = phrases.arpa();
    if (!file.open(memfd_create("phrases", 0), QFile::WriteOnly, QFile::AutoCloseHandle) ||
        file.write(text.data(), qint64(text.size())) < 0 || !file.flush())
        return;
    // The library opens this path anew and so reads from the beginning. It sees only what has been
    // flushed.
    const std::string path = "/proc/self/fd/" + std::to_string(file.handle());
    ngram_model_t *const known =
        ngram_model_read(ps_get_config(*this), path.c_str(), NGRAM_ARPA, ps_get_logmath(*this));
    if (!known)
        return;
    // Whoever is given a model keeps a reference of its own.
    ngram_model_t *models[] = {english_.get(), known};
    char *modelNames[] = {const_cast<char *>("english"), const_cast<char *>("phrases")};
    // The probabilities of both models are added with these weights: a share of 0.3 leaves 0.7 to
    // English.
    const float shares[] = {1 - share, share};
    ngram_model_t *const mixed =
        ngram_model_set_init(ps_get_config(*this), models, modelNames, shares, 2);
    ps_set_lm(*this, "phrases", mixed);
    ps_set_search(*this, "phrases");
    // Only the references made here are dropped; the search still holds the mix.
    ngram_model_free(mixed);
    ngram_model_free(known);
}

bool SphinxDecoder::knowsWord(const std::string &word) const {
    char *const sounds = ps_lookup_word(*this, word.c_str());
    ckd_free(sounds);
    return sounds;
}

// The last argument keeps the search as it is, which saves time with many words. They can be heard
// only once expect() has set up a new one.
bool SphinxDecoder::learnWord(const std::string &word, const std::string &sounds) {
    return !sounds.empty() && ps_add_word(*this, word.c_str(), sounds.c_str(), false) >= 0;
}

// The means in use stay, but the next ones are worked out from what is heard from now on alone.
void SphinxDecoder::forgetVoice() {
    cmn_t *const voice = ps_get_feat(*this)->cmn_struct;
    std::fill_n(voice->sum, voice->veclen, 0);
    voice->nframe = 0;
}

// The order matters: ending what was said works out new means, which would replace those set here,
// and the start must find them in place.
void SphinxDecoder::startWithUnknownVoice() {
    ps_end_utt(*this);
    ps_start_stream(*this);
    cmn_live_set(ps_get_feat(*this)->cmn_struct, averageVoice_.data());
    ps_start_utt(*this);
}

std::vector<SphinxDecoder::Word> SphinxDecoder::words() const {
    // The library counts 100 frames a second, which makes 160 samples each at a rate of 16,000.
    // The end is exclusive: frames 10 to 24 become samples 1600 to 4000.
    constexpr size_t frameSize = audioRate / 100;
    std::vector<Word> words;
    // The library frees the iterator when it reaches the end, so leaving this loop early would
    // take a ps_seg_free().
    for (ps_seg_t *segment = ps_seg_iter(*this); segment; segment = ps_seg_next(segment)) {
        int first = 0;
        int last = 0;
        ps_seg_frames(segment, &first, &last);
        const std::string text = ps_seg_word(segment);
        if (isalpha(text.front())) // others are in brackets
            words.push_back({text, size_t(first) * frameSize, size_t(last + 1) * frameSize,
                             logmath_exp(ps_get_logmath(*this),
                                         ps_seg_prob(segment, nullptr, nullptr, nullptr))});
    }
    return words;
}

} // namespace vebo
