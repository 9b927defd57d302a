#include "platform/recognizer/sphinx_engine.h"

#include <pocketsphinx.h>

#include <QTemporaryFile>

#include "language/text_normalizer.h"
#include "platform/recognizer/command_sentences.h"
#include "platform/recognizer/phrase_model.h"
#include "platform/recognizer/pronunciation.h"

namespace vebo {

namespace {

/// How much of what is said to Vebo is expected to be like the sentences that it knows.
constexpr float shareOfCommands = 0.3F;

/// The name as Italians, Americans and others say it.
constexpr const char *namePronunciations[][2] = {
    {"vebo", "V EH B OW"}, {"vebo(2)", "V IY B OW"}, {"vebo(3)", "V EY B OW"}};

PhraseModel::Words words(const QString &text) {
    PhraseModel::Words result;
    for (const QString &word : text.split(' ', Qt::SkipEmptyParts))
        result.push_back(word.toStdString());
    return result;
}

template <size_t Size>
QStringList texts(const std::string_view (&table)[Size]) {
    QStringList result;
    for (const std::string_view text : table)
        result.append(QString::fromUtf8(text.data(), qsizetype(text.size())));
    return result;
}

PhraseModel commandModel(const QStringList &names) {
    const std::pair<QString, QStringList> places[] = {{"{number}", texts(spokenNumbers)},
                                                      {"{name}", names}};
    PhraseModel model;
    for (const QString &call : texts(callsByName)) {
        model.add(words(call));
        for (const QString &sentence : texts(commandSentences)) {
            const auto *const place = std::ranges::find_if(
                places, [&](const auto &known) { return sentence.contains(known.first); });
            if (place == std::end(places)) {
                model.add(words(call + sentence));
                continue;
            }
            for (const QString &filling : place->second)
                model.add(words(call + QString(sentence).replace(place->first, filling)),
                          1.0 / double(place->second.size()));
        }
    }
    return model;
}

} // namespace

std::unique_ptr<SpeechEngine> SphinxEngine::load(const QString &modelFolder) {
    const std::string folder = modelFolder.toStdString();
    cmd_ln_t *const settings =
        cmd_ln_init(nullptr, ps_args(), true, "-hmm", (folder + "/en-us").c_str(), "-dict",
                    (folder + "/cmudict-en-us.dict").c_str(), "-logfn", "/dev/null", nullptr);
    ps_decoder_t *const decoder = settings ? ps_init(settings) : nullptr;
    cmd_ln_free_r(settings);
    if (!decoder)
        return nullptr;
    ngram_model_t *const english =
        ngram_model_read(ps_get_config(decoder), (folder + "/en-us.lm.bin").c_str(), NGRAM_AUTO,
                         ps_get_logmath(decoder));
    if (!english)
        return nullptr;
    return std::unique_ptr<SpeechEngine>(new SphinxEngine(decoder, english));
}

SphinxEngine::SphinxEngine(ps_decoder_t *decoder, ngram_model_t *english)
    : decoder_(decoder)
    , english_(english) {
    for (const auto &[word, sounds] : namePronunciations)
        ps_add_word(decoder_, word, sounds, false);
}

SphinxEngine::~SphinxEngine() {
    ngram_model_free(english_);
    ps_free(decoder_);
}

void SphinxEngine::learnWord(const std::string &word) {
    if (char *const known = ps_lookup_word(decoder_, word.c_str()))
        ckd_free(known);
    else if (const std::string sounds = pronunciation(word); !sounds.empty())
        ps_add_word(decoder_, word.c_str(), sounds.c_str(), false);
}

void SphinxEngine::setHints(const QStringList &hints) {
    end();
    QStringList names;
    for (const QString &hint : hints) {
        names.append(TextNormalizer::normalize(hint));
        for (const std::string &word : words(names.last()))
            learnWord(word);
    }

    QTemporaryFile file;
    const std::string commands = commandModel(names).arpa();
    if (!file.open() || file.write(commands.data(), qint64(commands.size())) < 0 || !file.flush())
        return;
    ngram_model_t *const known = ngram_model_read(
        ps_get_config(decoder_), qPrintable(file.fileName()), NGRAM_ARPA, ps_get_logmath(decoder_));
    if (!known)
        return;
    // Whoever is given a model keeps a reference of its own.
    ngram_model_t *models[] = {english_, known};
    char *modelNames[] = {const_cast<char *>("english"), const_cast<char *>("commands")};
    const float shares[] = {1 - shareOfCommands, shareOfCommands};
    ngram_model_t *const mixed =
        ngram_model_set_init(ps_get_config(decoder_), models, modelNames, shares, 2);
    ps_set_lm(decoder_, "mixed", mixed);
    ps_set_search(decoder_, "mixed");
    ngram_model_free(mixed);
    ngram_model_free(known);
}

void SphinxEngine::start() {
    end();
    ps_start_utt(decoder_);
    isHearing_ = true;
}

void SphinxEngine::hear(std::span<const int16_t> sound) {
    if (isHearing_)
        ps_process_raw(decoder_, sound.data(), sound.size(), false, false);
}

void SphinxEngine::end() {
    if (std::exchange(isHearing_, false))
        ps_end_utt(decoder_);
}

Transcript SphinxEngine::transcript() {
    Transcript result;
    result.text = QString::fromUtf8(ps_get_hyp(decoder_, nullptr));
    result.isFinal = !isHearing_;
    if (result.isFinal)
        result.confidence = confidence();
    return result;
}

/// The mean over the words; silence and noise are none.
std::optional<double> SphinxEngine::confidence() const {
    double sum = 0;
    int count = 0;
    for (ps_seg_t *segment = ps_seg_iter(decoder_); segment; segment = ps_seg_next(segment)) {
        if (!isalpha(ps_seg_word(segment)[0]))
            continue;
        const int probability = ps_seg_prob(segment, nullptr, nullptr, nullptr);
        sum += logmath_exp(ps_get_logmath(decoder_), probability);
        ++count;
    }
    return count > 0 ? std::optional(sum / count) : std::nullopt;
}

} // namespace vebo
