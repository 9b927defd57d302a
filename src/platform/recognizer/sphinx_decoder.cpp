#include "platform/recognizer/sphinx_decoder.h"

#include <pocketsphinx.h>
#include <sys/mman.h>

#include <QFile>

namespace vebo {

std::unique_ptr<SphinxDecoder> SphinxDecoder::load(const std::string &modelFolder,
                                                   Silence silence) {
    cmd_ln_t *const settings =
        cmd_ln_init(nullptr, ps_args(), true, "-hmm", (modelFolder + "/en-us").c_str(), "-dict",
                    (modelFolder + "/cmudict-en-us.dict").c_str(), "-remove_silence",
                    silence == Silence::removed ? "yes" : "no", "-logfn", "/dev/null", nullptr);
    ps_decoder_t *const decoder = settings ? ps_init(settings) : nullptr;
    cmd_ln_free_r(settings);
    if (!decoder)
        return nullptr;
    ngram_model_t *const english =
        ngram_model_read(ps_get_config(decoder), (modelFolder + "/en-us.lm.bin").c_str(),
                         NGRAM_AUTO, ps_get_logmath(decoder));
    if (!english) {
        ps_free(decoder);
        return nullptr;
    }
    return std::unique_ptr<SphinxDecoder>(new SphinxDecoder(decoder, english));
}

SphinxDecoder::~SphinxDecoder() {
    ngram_model_free(english_);
    ps_free(decoder_);
}

void SphinxDecoder::expectEnglish() {
    ps_set_lm(decoder_, "english", english_);
    ps_set_search(decoder_, "english");
}

void SphinxDecoder::expect(const PhraseModel &phrases, float share) {
    // The library reads files alone, and hints may hold what other people said: this one is on no
    // disk.
    QFile file;
    const std::string text = phrases.arpa();
    if (!file.open(memfd_create("phrases", 0), QFile::WriteOnly, QFile::AutoCloseHandle) ||
        file.write(text.data(), qint64(text.size())) < 0 || !file.flush())
        return;
    const std::string path = "/proc/self/fd/" + std::to_string(file.handle());
    ngram_model_t *const known = ngram_model_read(ps_get_config(decoder_), path.c_str(), NGRAM_ARPA,
                                                  ps_get_logmath(decoder_));
    if (!known)
        return;
    // Whoever is given a model keeps a reference of its own.
    ngram_model_t *models[] = {english_, known};
    char *modelNames[] = {const_cast<char *>("english"), const_cast<char *>("phrases")};
    const float shares[] = {1 - share, share};
    ngram_model_t *const mixed =
        ngram_model_set_init(ps_get_config(decoder_), models, modelNames, shares, 2);
    ps_set_lm(decoder_, "phrases", mixed);
    ps_set_search(decoder_, "phrases");
    ngram_model_free(mixed);
    ngram_model_free(known);
}

} // namespace vebo
