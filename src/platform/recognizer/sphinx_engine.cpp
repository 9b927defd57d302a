#include "platform/recognizer/sphinx_engine.h"

#include <pocketsphinx.h>
#include <sphinxbase/cmn.h>
#include <sphinxbase/feat.h>
#include <sys/mman.h>

#include <QFile>

#include "language/sentences/examples.h"
#include "language/text_normalizer.h"
#include "language/wake_word_matcher.h"
#include "platform/recognizer/command_sentences.h"
#include "platform/recognizer/pronunciation.h"

namespace vebo {

namespace {

/// How much of what is said to Vebo is expected to be like the sentences that it knows.
constexpr float shareOfCommands = 0.3F;

/// The same for free speech, and the words of the hints that the dictionary lacks.
constexpr float shareOfNewWords = 0.002F;

/// While a word is being said the name often stands in its place, for a moment.
constexpr size_t nameIsSureAfter = audioRate / 5;

/// A second of speech tells how a voice sounds through this microphone. It is waited for no longer
/// than the second figure, in samples.
constexpr int framesOfAVoice = 100;
constexpr size_t longestOpening = audioRate * 5;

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

using Blanks = QList<std::pair<QString, QStringList>>;

/// The sentence in all its forms, which share its weight.
void addFilledIn(PhraseModel &model, const QString &sentence, const Blanks &blanks, double weight) {
    for (const auto &[blank, fillings] : blanks) {
        if (!sentence.contains(blank))
            continue;
        for (const QString &filling : fillings)
            addFilledIn(model, QString(sentence).replace(blank, filling), blanks,
                        weight / double(fillings.size()));
        return;
    }
    model.add(words(sentence), weight);
}

PhraseModel commandModel(const QStringList &names) {
    constexpr int ofEach = 36;
    const Blanks blanks{{"{number}", texts(spokenNumbers)}, {"{name}", names}};
    const auto known = sentences::examples(ofEach);
    PhraseModel model;
    for (const QString &call : texts(callsByName)) {
        for (const QString &sentence : QStringList(QString()) + texts(commandSentences))
            addFilledIn(model, call + sentence, blanks, 1);
        for (const std::string &sentence : known) // several of them stand for one
            addFilledIn(model, call + QString::fromStdString(sentence), blanks, 2.0 / ofEach);
    }
    return model;
}

} // namespace

std::unique_ptr<SpeechEngine> SphinxEngine::load(const QString &modelFolder, Speech speech) {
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
    return std::unique_ptr<SpeechEngine>(new SphinxEngine(decoder, english, speech));
}

SphinxEngine::SphinxEngine(ps_decoder_t *decoder, ngram_model_t *english, Speech speech)
    : decoder_(decoder)
    , english_(english)
    , speech_(speech)
    , text_(speech) {
    const char *const spellings[] = {"vebo", "vebo(2)", "vebo(3)"};
    for (size_t i = 0; i < std::size(spellings); ++i)
        ps_add_word(decoder_, spellings[i], namePronunciations[i], false);
}

SphinxEngine::~SphinxEngine() {
    ngram_model_free(english_);
    ps_free(decoder_);
}

bool SphinxEngine::learnWord(const std::string &word) {
    if (char *const known = ps_lookup_word(decoder_, word.c_str())) {
        ckd_free(known);
        return false;
    }
    const std::string sounds = pronunciation(word);
    return !sounds.empty() && ps_add_word(decoder_, word.c_str(), sounds.c_str(), false) >= 0;
}

void SphinxEngine::setHints(const QStringList &hints) {
    end();
    QStringList names;
    bool hasLearned = false;
    for (const QString &hint : hints) {
        names.append(TextNormalizer::normalize(hint));
        for (const std::string &word : words(names.last())) {
            if (!learnWord(word))
                continue;
            newWords_.add({word});
            hasLearned = true;
        }
    }
    if (speech_ == Speech::commands) {
        expect(commandModel(names), shareOfCommands);
    } else if (hasLearned) { // in a conversation the hints change with each sentence
        expect(newWords_, shareOfNewWords);
    } else if (!ps_get_search(decoder_)) {
        ps_set_lm(decoder_, "english", english_);
        ps_set_search(decoder_, "english");
    }
}

/// This takes some tenths of a second.
void SphinxEngine::expect(const PhraseModel &phrases, float share) {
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
    ps_set_lm(decoder_, "mixed", mixed);
    ps_set_search(decoder_, "mixed");
    ngram_model_free(mixed);
    ngram_model_free(known);
}

void SphinxEngine::start() {
    if (isHearing_)
        ps_end_utt(decoder_);
    forgetVoice();
    ps_start_utt(decoder_);
    isHearing_ = true;
    text_.clear();
    withName_ = 0;
    wasInSpeech_ = false;
}

/// The library goes by the last voice, or the last noise, and gets used to another one only at the
/// end of what that says.
void SphinxEngine::forgetVoice() {
    cmn_t *const average = ps_get_feat(decoder_)->cmn_struct;
    std::fill_n(average->sum, average->veclen, 0);
    average->nframe = 0;
    opening_.clear();
    knowsVoice_ = false;
}

/// So what was said first is heard again: that leaves a fifth fewer words wrong.
void SphinxEngine::getUsedToVoice() {
    knowsVoice_ = true;
    ps_end_utt(decoder_);
    ps_start_utt(decoder_);
    ps_process_raw(decoder_, opening_.data(), opening_.size(), false, false);
    opening_.clear();
}

void SphinxEngine::hear(std::span<const int16_t> sound) {
    if (!isHearing_)
        return;
    ps_process_raw(decoder_, sound.data(), sound.size(), false, false);
    if (!knowsVoice_) {
        opening_.insert(opening_.end(), sound.begin(), sound.end());
        if (ps_get_n_frames(decoder_) >= framesOfAVoice || opening_.size() > longestOpening)
            getUsedToVoice();
    }
    const bool isInSpeech = ps_get_in_speech(decoder_);
    if (std::exchange(wasInSpeech_, isInSpeech) && !isInSpeech && speech_ == Speech::free) {
        endSentence();
        ps_start_utt(decoder_);
        return;
    }
    const QString text = QString::fromUtf8(ps_get_hyp(decoder_, nullptr));
    const bool hasName = speech_ == Speech::commands && WakeWordMatcher::match(text);
    withName_ = hasName ? withName_ + sound.size() : 0;
    if (!hasName || withName_ > nameIsSureAfter)
        text_.update(text);
}

void SphinxEngine::end() {
    if (!std::exchange(isHearing_, false))
        return;
    endSentence();
    text_.end();
}

void SphinxEngine::endSentence() {
    if (!knowsVoice_)
        getUsedToVoice();
    ps_end_utt(decoder_);
    const QString text = QString::fromUtf8(ps_get_hyp(decoder_, nullptr));
    text_.pause(text, text.isEmpty() ? QList<double>() : confidences());
}

/// One for each word; silence and noise have none.
QList<double> SphinxEngine::confidences() const {
    QList<double> result;
    for (ps_seg_t *segment = ps_seg_iter(decoder_); segment; segment = ps_seg_next(segment))
        if (isalpha(ps_seg_word(segment)[0]))
            result.append(logmath_exp(ps_get_logmath(decoder_),
                                      ps_seg_prob(segment, nullptr, nullptr, nullptr)));
    return result;
}

} // namespace vebo
