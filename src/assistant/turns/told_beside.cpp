/*
 * Filters a brain's answer sentence by sentence. toldBeside() decides from the wish and from what
 * was served whether words may help: if so, toldBeyondDeeds() weighs each sentence against the
 * user's own words and the deeds they ordered, otherwise just questions and refusals stay. Both go
 * through sentencesOf(), which keeps those two kinds whatever its test says. The isBare functions
 * judge a whole answer instead.
 */
#include "assistant/turns/told_beside.h"

#include <QRegularExpression>

#include "assistant/turns/user_wish.h"
#include "language/own_words.h"
#include "language/sentence_splitter.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

namespace {

/// What it keeps for the user
const QStringList kept = [] {
    QStringList kinds;
    for (const V::Phrase kind : V::kindsOfThings)
        if (!isOneOf(kind, V::functionWords))
            kinds += QString::fromLatin1(kind);
    return kinds;
}();

/// "Set", "added", "cancelled"
bool tellsOfDeeds(const QString &word) {
    return std::ranges::any_of(
        V::aims, [&](const auto &aim) { return Clause{word, {word}}.tells(aim.first); });
}

// Compared with an empty request, so that nothing is left out as the user's own; yes-words and
// joints go as well.
QStringList tellingWords(const QString &text) {
    QStringList words = OwnWords({}).addedBy(text);
    words.removeIf([](const QString &word) {
        return isOneOf(QStringView(word), V::yes) || isOneOf(QStringView(word), V::joints);
    });
    return words;
}

QString sentencesOf(const QString &answer, const auto &isHeard) {
    SentenceSplitter splitter;
    // flush() gives what is left after the last complete sentence, so an answer without a final
    // full stop loses nothing.
    QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    sentences.removeIf(
        [&](const QString &one) { return !isHeard(one) && !DeedWish::isAskedBackOrRefused(one); });
    return sentences.join(' ').trimmed();
}

} // namespace

bool isBareOkay(const QString &answer) {
    // all_of also holds for no words at all, so a mere "OK." passes.
    return OwnWords({}).tellNumbersOf(answer) &&
           std::ranges::all_of(tellingWords(answer), tellsOfDeeds);
}

bool isBareClaim(const QString &answer, const UserWish &wish) {
    constexpr qsizetype longest = 2;
    const QStringList words = TextNormalizer::words(answer);
    // A wish that is no more than talk allows two words at most. One yes or word of a deed must be
    // there, since isBareOkay() also accepts an answer that has neither.
    return isBareOkay(answer) && (wish.kind > DeedWish::talk || words.size() <= longest) &&
           std::ranges::any_of(words, [](const QString &word) {
               return isOneOf(QStringView(word), V::yes) || tellsOfDeeds(word);
           });
}

bool isPromise(const QString &sentence) {
    static const QRegularExpression form(
        R"(^\W*(?:(?:I['’]ll|I will|we['’]ll)\b|(?:ti|te l[oa]) (?:avviso|avverto|chiamo|dico|ricordo|sveglio)\b))",
        QRegularExpression::CaseInsensitiveOption);
    return sentence.contains(form);
}

bool isTextForOthers(const QString &said) {
    // simplified() leaves single spaces, without which the last two sections might not be the last
    // two words.
    return Clause::isForOthers(said) || Clause::isForOthers(said.simplified().section(' ', -2));
}

QString toldBeyondDeeds(const QString &answer, const UserWish &wish) {
    QStringList ordered; // and whatever Vebo keeps
    // The kinds of things join the orders just where a part wants a deed; without such a part,
    // orders stays empty.
    for (const Clause &part : wish.mayAnswer ? Clause::of(wish.said) : wish.parts)
        if (DeedWish::of(part) >= DeedWish::deed)
            ordered += part.telling() + kept;
    const OwnWords own(wish.said), orders(ordered.join(' '));
    const auto isOfDeeds = [&](const QString &word) {
        return orders.contain(word) || tellsOfDeeds(word);
    };
    return sentencesOf(answer, [&](const QString &sentence) {
        const QStringList words = tellingWords(sentence);
        // For a question, words that repeat the user's still count as new. Otherwise one word that
        // they didn't say is enough.
        const bool isNew = wish.asks() || !std::ranges::all_of(words, [&own](const QString &word) {
                               return own.contain(word);
                           });
        const bool isYes = words.isEmpty() && wish.kind == DeedWish::none; // "Yes, it is."
        // Less than half may be about deeds: of five words two may (4 < 5), three may not (6 < 5).
        // A sentence without telling words fails here, hence isYes.
        const bool isMore = isNew && 2 * std::ranges::count_if(words, isOfDeeds) < words.size();
        return !isPromise(sentence) && (isYes || isMore || !own.tellNumbersOf(sentence));
    });
}

QString toldBeside(const QString &answer, const UserWish &wish, bool isServed) {
    const bool wantsWords = wish.kind == DeedWish::none || wish.asks() || wish.mayAnswer;
    // After something was served, words must be wanted and be more than an okay. If nothing was,
    // only an order that wants no words is denied them.
    const bool mayHelp =
        isServed ? wantsWords && !isBareOkay(answer) : wantsWords || wish.kind != DeedWish::order;
    return mayHelp ? toldBeyondDeeds(answer, wish)
                   : sentencesOf(answer, [](const QString &) { return false; });
}

} // namespace vebo
