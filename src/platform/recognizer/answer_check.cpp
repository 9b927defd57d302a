/*
 * Judges which of several answers a recording holds, and how certainly. The recording is scored
 * against a free chain of sounds, which sets the bar, and then against a small grammar for each
 * answer; the best answer's lead over the next becomes the certainty. All of this shares one
 * decoder, whose active search and last text change with each call, so each scoring selects its
 * search first, and text_ must be read before the next one.
 */
#include "platform/recognizer/answer_check.h"

#include <sphinxbase/fsg_model.h>

#include "language/text_normalizer.h"
#include "platform/recognizer/pronunciation.h"

namespace vebo {

namespace {

constexpr const char *sounds[] = {"AA", "AE", "AH", "AO", "AW", "AY", "B",  "CH", "D",  "DH",
                                  "EH", "ER", "EY", "F",  "G",  "HH", "IH", "IY", "JH", "K",
                                  "L",  "M",  "N",  "NG", "OW", "OY", "P",  "R",  "S",  "SH",
                                  "T",  "TH", "UH", "UW", "V",  "W",  "Y",  "Z",  "ZH"};
constexpr double anotherSound = -1; ///< what it costs, as a natural logarithm

// The names of searches.
constexpr const char *anySounds = "sounds";
constexpr const char *oneAnswer = "answer";

/// How much worse than any sounds an answer may fit.
constexpr double longestDistance = 32;
/// An answer that fits so much better than the next is certain. Measured with four voices over two
/// who talk and music, where no yes became a no, and no no a yes.
constexpr double fullLead = 10;

/// Sentences lead from its first state to its second.
class Grammar {
public:
    // The number of states is fixed here, so it has to be known before the first add().
    Grammar(ps_decoder_t *decoder, int states)
        : decoder_(decoder)
        , model_(fsg_model_init("", ps_get_logmath(decoder),
                                cmd_ln_float32_r(ps_get_config(decoder), "-lw"), states)) {
        model_->start_state = 0;
        model_->final_state = 1;
    }
    // A copy would free the same model twice. The decoder holds a reference of its own, so a
    // search outlives the Grammar that made it.
    Q_DISABLE_COPY(Grammar)
    ~Grammar() { fsg_model_free(model_); }

    // A cost of 0 is the logarithm of 1, so the words of an answer are free.
    void add(int from, int to, const std::string &word, int cost = 0) {
        fsg_model_trans_add(model_, from, to, cost, fsg_model_word_add(model_, word.c_str()));
    }
    bool search(const char *name) {
        return ps_set_fsg(decoder_, name, model_) == 0 && ps_set_search(decoder_, name) == 0;
    }

private:
    ps_decoder_t *decoder_;
    fsg_model_t *model_;
};

} // namespace

std::unique_ptr<AnswerCheck> AnswerCheck::load(const QString &modelFolder, Language language) {
    // Scores can be compared only when each search goes by all that the model knows.
    auto decoder =
        SphinxDecoder::load(modelFolder, "-compallsen", "yes", "-beam", "1e-80", "-pbeam", "1e-80",
                            "-wbeam", "1e-60", "-topn", "16", "-silprob", "0.1");
    return decoder ? std::unique_ptr<AnswerCheck>(new AnswerCheck(*std::move(decoder), language))
                   : nullptr;
}

AnswerCheck::AnswerCheck(SphinxDecoder decoder, Language language)
    : decoder_(std::move(decoder))
    , language_(language) {
    // The grammar takes logarithms in the decoder's own base, not natural ones.
    const int cost = logmath_ln_to_log(ps_get_logmath(decoder_), anotherSound);
    Grammar grammar(decoder_, 2);
    for (const std::string sound : sounds) {
        // The underscore keeps a sound's name apart from real words in the dictionary.
        const std::string word = '_' + sound;
        decoder_.learnWord(word, sound);
        grammar.add(0, 1, word, cost);
        // The loop on the final state lets any number of sounds follow the first.
        grammar.add(1, 1, word, cost);
    }
    grammar.search(anySounds);
}

AnswerCheck::Fit AnswerCheck::fitOfAnything(std::span<const int16_t> sound) {
    ps_set_search(decoder_, anySounds);
    return decode(sound);
}

AnswerCheck::Fit AnswerCheck::fitOf(const QStringList &ways, std::span<const int16_t> sound) {
    int states = 2;
    // One state between each two words. "yes please" and "sure" join to two spaces, so 4 states
    // are made and 3 used: 0 to 2 to 1, and 0 to 1. The spaces between the ways only add spare
    // ones.
    Grammar grammar(decoder_, 2 + int(ways.join(' ').count(' ')));
    for (const QString &way : ways) {
        const QStringList words = way.split(' ');
        // A way with a word that can't be learned is left out; the other ways still count.
        const bool isKnown = std::ranges::all_of(words, [this](const QString &word) {
            const std::string text = word.toStdString();
            return decoder_.knowsWord(text) ||
                   decoder_.learnWord(text, pronunciation(text, language_));
        });
        for (int place = 0, from = 0; isKnown && place < words.size(); ++place) {
            const int to = place + 1 == words.size() ? 1 : states++;
            grammar.add(std::exchange(from, to), to, words[place].toStdString());
        }
    }
    ps_set_search(decoder_, anySounds); // the last answer's makes room
    return grammar.search(oneAnswer) ? decode(sound) : Fit();
}

AnswerCheck::Fit AnswerCheck::decode(std::span<const int16_t> sound) {
    ps_start_utt(decoder_);
    ps_process_raw(decoder_, sound.data(), sound.size(), false, false);
    ps_end_utt(decoder_);
    int score = 0;
    text_ = QString::fromUtf8(ps_get_hyp(decoder_, &score));
    if (text_.isEmpty())
        return std::nullopt;
    // Divided by the frames, so that the limits mean the same for short and long recordings.
    return double(score) / std::max(ps_get_n_frames(decoder_), 1);
}

// With nothing understood, the best fitting answer wins. Otherwise the understood one is kept, and
// the others serve only as rivals that lower its certainty.
std::optional<AnswerCheck::Finding> AnswerCheck::find(std::span<const int16_t> sound,
                                                      const QList<QStringList> &answers,
                                                      const QString &understood) {
    decoder_.forgetVoice();
    fitOfAnything(sound); // gets used to this one
    // If anything fits at -40, an answer below -72 is refused.
    const Fit least =
        fitOfAnything(sound).transform([](double best) { return best - longestDistance; });

    const QString meant = TextNormalizer::normalize(understood);
    const auto isMeant = [&](const QString &way) {
        return TextNormalizer::normalize(way) == meant;
    };
    Finding found{understood};
    Fit own;
    Fit next;
    for (const QStringList &ways : answers) {
        const Fit fit = fitOf(ways, sound);
        if (understood.isEmpty() ? fit > own : std::ranges::any_of(ways, isMeant)) {
            // The former best becomes the runner-up. An absent fit compares as less than any
            // number, so the first real one always gets in.
            next = std::max(next, std::exchange(own, fit));
            if (understood.isEmpty())
                found.text = text_;
        } else {
            next = std::max(next, fit);
        }
    }
    // What was understood is none of the answers, or its answer got no fit, so its own words are
    // scored.
    if (!own && !understood.isEmpty())
        own = fitOf({understood}, sound);
    // This also refuses an absent fit, which counts as less than the bar.
    if (!least || own < least)
        return std::nullopt;
    // A lead of 5 gives 0.5, one of 10 or more gives 1, and falling behind a rival gives 0.
    // Without a rival it is 1.
    found.certainty = next ? std::clamp((*own - *next) / fullLead, 0.0, 1.0) : 1;
    return found;
}

} // namespace vebo
