/*
 * Gathers a brain's answers as one growing list of sentences and lets `fateOf` decide when each
 * held one may be heard. While an answer is written, the handler from `listener` appends to the
 * list; `end` then adds the rest and closes that answer, so the two belong together, in this
 * order. Afterwards `take`, `judge` and `drop` change what is known of the held sentences, and
 * `weigh` asks for their fate again. Sentences are never removed, so the index `begun_` stays
 * valid.
 */
#include "assistant/turns/brain_words.h"

#include "assistant/turns/labelled_answer.h"
#include "language/sentence_splitter.h"
#include "language/words_of_text.h"

namespace vebo {

QStringList BrainWords::with(std::initializer_list<Fate> fates) const {
    QStringList texts;
    for (const Sentence &one : sentences_)
        if (std::ranges::find(fates, one.fate) != fates.end())
            texts += one.text;
    return texts;
}

QString BrainWords::heardBefore(const Sentence &one) const {
    QStringList texts;
    for (const Sentence &other : sentences_)
        if (other.fate == Fate::heard && other.answer != one.answer)
            texts += other.text;
    return texts.join(' ');
}

/// "NONE", as a model answers when it is asked what is missing, and sometimes else
static bool isLabelAlone(const QString &sentence) {
    // The capitals tell the label from speech: "NONE" goes, while "None" differs from its upper
    // case and is kept.
    return LabelledAnswer::isNothing(sentence) && sentence == sentence.toUpper();
}

void BrainWords::hold(const QString &text, bool isAnswer) {
    SentenceSplitter splitter;
    for (const QString &one : splitter.feed(text) + QStringList(splitter.flush()))
        if (!isLabelAlone(one))
            sentences_ += {.text = one.trimmed(), .answer = answer_, .isAnswer = isAnswer};
}

/// Some models label whatever they say, once they have been asked to.
static QString withoutLabels(const QString &text) {
    const QString said = LabelledAnswer(text).spoken();
    // Where nothing is left to say without the labels, the text stays as it came.
    return said.isEmpty() ? text : said;
}

SentenceHandler BrainWords::listener(SentenceHandler say) {
    begun_ = sentences_.size();
    // The handler keeps `this`, so the object must stay alive and in its place for as long as the
    // answer is being written.
    return [this, say = std::move(say)](const QString &sentence) {
        if (isLabelAlone(sentence))
            return;
        sentences_ += {.text = withoutLabels(sentence), .answer = answer_};
        TurnSoFar turn{.wish = wish_, .heard = heardBefore(sentences_.last())};
        for (const Sentence &one : std::as_const(sentences_).sliced(begun_))
            turn.answer += one.text + ' ';
        // Each new sentence has the earlier held ones of this answer weighed again, since
        // `turn.answer` has grown: A, held at first, may be heard once B follows, and is then said
        // before B.
        for (qsizetype i = begun_; i < sentences_.size(); ++i)
            if (Sentence &one = sentences_[i];
                one.fate == Fate::held && (one.fate = fateOf(one.text, turn)) == Fate::heard)
                say(one.text);
    };
}

void BrainWords::end(const QString &written) {
    const QString answer = withoutLabels(written);
    QStringList got;
    for (const Sentence &one : std::as_const(sentences_).sliced(begun_))
        got += one.text;
    const QString begin = got.join(' ');
    // With "It is on." received and "It is on. Anything else?" written, only "Anything else?" is
    // held. If the listener got nothing, the beginning is empty and the whole answer is held.
    if (answer.startsWith(begin))
        hold(answer.sliced(begin.size()));
    begun_ = sentences_.size();
    ++answer_;
}

void BrainWords::drop() {
    for (Sentence &one : sentences_)
        if (one.fate == Fate::held)
            one.fate = Fate::dropped;
}

void BrainWords::take(const LabelledAnswer &lines, bool isCalling, bool canVouch) {
    const QString said = lines.spoken();
    const bool isReply = lines.isLabelled || DeedWish::isAskedBackOrRefused(said);
    if (isCalling && (said.isEmpty() || !isReply))
        return; // what it has said before is weighed once that is done
    const bool wasReply =
        wish_ == DeedWish::none || DeedWish::isAskedBackOrRefused(held().join(' '));
    if (!isReply) { // without the labels, most only say the same again
        constexpr double mostAgain = .5;
        // A share of exactly .5 already counts as saying the same again.
        if (!wasReply && WordsOfText(all()).shareOf(said) < mostAgain)
            hold(said);
        return;
    }
    if (said.isEmpty()) { // nothing is missing
        if (held().isEmpty())
            hold(lines.words);
        // "The light is on now" says more than words to "it's so dark in here"
        const bool isVouching = canVouch && (lines.areWordsEnough || wish_ == DeedWish::deed);
        for (Sentence &one : sentences_)
            one.isAnswer |= isVouching;
        return;
    }
    for (Sentence &one : sentences_) // "I can't book it" is neither lost nor said twice
        if (one.fate == Fate::held && !(lines.refusal.isEmpty() && DeedWish::isRefusal(one.text)))
            one.fate = Fate::dropped;
    hold(said, true);
    // What follows gets a new number, so that `heardBefore` can set it against this reply.
    ++answer_;
}

QString BrainWords::weigh(TurnSoFar turn) {
    turn.wish = wish_;
    turn.answer = all();
    QStringList now;
    for (Sentence &one : sentences_) {
        if (one.fate != Fate::held)
            continue;
        // Asked anew for each sentence, because one that has just become heard in this loop counts
        // for those of other answers.
        turn.heard = heardBefore(one);
        turn.isAnswer = one.isAnswer;
        turn.isTrue = one.isTrue;
        one.fate = fateOf(one.text, turn);
        if (one.fate == Fate::heard)
            now += one.text;
    }
    return now.join(' ');
}

void BrainWords::judge(const QStringList &sentences, std::optional<bool> areTrue) {
    for (Sentence &one : sentences_)
        if (one.fate == Fate::held && sentences.contains(one.text))
            one.isTrue = areTrue;
}

} // namespace vebo
