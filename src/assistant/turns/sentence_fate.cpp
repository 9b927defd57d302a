/*
 * Weighs each sentence of a brain against what is known of the turn, and says whether it is heard,
 * held or dropped. fateOf first drops repetitions and then decides by how far the deeds have come.
 * The helpers compare words: those that go with any deed count as no news, and numbers are checked
 * by a rule of their own. Nothing is stored between calls, so a held sentence can be weighed again
 * with a fuller TurnSoFar.
 */
#include "assistant/turns/sentence_fate.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo {

/// "Set", "added", "sure", "anything else", and "alarm", which Vebo keeps: such words go along with
/// any deed.
static bool isOfDeeds(const QString &word) {
    constexpr V::Phrase beside[] = {
        "aiutarti", "anything", "appetito",     "bene",      "bisogno", "bocca",   "buon",
        "buona",    "course",   "disposizione", "dormi",     "ecco",    "else",    "enjoy",
        "fammi",    "fatto",    "giornata",     "go",        "got",     "hai",     "happy",
        "help",     "here",     "impostato",    "know",      "let",     "luck",    "lupo",
        "miss",     "need",     "notte",        "penso",     "perfect", "piacere", "posso",
        "problem",  "problema", "pronta",       "pronto",    "qui",     "ready",   "sapere",
        "segnato",  "serata",   "serve",        "sistemato", "sleep",   "sorted",  "subito",
        "tua",      "tue",      "tuo",          "tuoi",      "welcome", "well",
    };
    // "added" is looked up among the aims as "add". The lists are compared with the whole word, so
    // "need" is still found there.
    const QString verb = word.chopped(word.endsWith("ed") ? 2 : 0);
    const QStringView view = word;
    return isOneOf(view, beside) || isOneOf(view, V::yes) || isOneOf(view, V::joints) ||
           isOneOf(view, V::kindsOfThings) || std::ranges::any_of(V::aims, [&](const auto &aim) {
               return Clause{verb, {verb}}.tells(aim.first);
           });
}

bool tellsFurtherNumber(const QString &text, const QString &known) {
    const QStringList before = TextNormalizer::words(known);
    return std::ranges::any_of(TextNormalizer::words(text), [&](const QString &word) {
        bool isNumber = false;
        const int number = word.toInt(&isNumber); // 3 in the afternoon is 15:00
        // If 15 is known, "3" is nothing new, since 3 + 12 = 15, but "4" is. It works one way
        // only: with 3 known, "15" counts as new.
        return isNumber && !before.contains(word) && !before.contains(QString::number(number + 12));
    });
}

bool tellsMore(const QString &sentence, const QString &known) {
    QStringList added = WordsOfText(known).addedBy(sentence);
    // Numbers are taken out here, or "3" would count as news beside a known 15.
    added.removeIf([](const QString &word) { return word[0].isDigit() || isOfDeeds(word); });
    return !added.isEmpty() || tellsFurtherNumber(sentence, known);
}

/// Asked what is missing, brains say the same again in other words.
static bool isSaidAgain(const QString &sentence, const TurnSoFar &turn) {
    // The spaces make only whole words match, so "done" isn't found inside "undone".
    const bool isWhole = (' ' + turn.heard + ' ').contains(' ' + sentence + ' ');
    const bool isNewRefusal = DeedWish::isRefusal(sentence) && !DeedWish::isRefusal(turn.heard);
    // A reworded answer counts as said again only if it shares a word with what was heard and adds
    // nothing. A first refusal is always new.
    return isWhole || (turn.isAnswer && !isNewRefusal && !tellsMore(sentence, turn.heard) &&
                       WordsOfText(turn.heard).shareOf(sentence) > 0);
}

/// "Yes, it is", "four": no word of it tells of a deed.
static bool mayReply(const QString &sentence) {
    // A leading yes or no is enough, even if words of deeds follow.
    constexpr V::Phrase yesOrNo[] = {"no", "si", "yes"};
    return Request(sentence).words().prefix(yesOrNo) ||
           std::ranges::none_of(TextNormalizer::words(sentence), isOfDeeds);
}

/// "Which gym?", unlike "Anything else?"
static bool asksAbout(const QString &known, const QString &sentence) {
    return sentence.endsWith('?') && WordsOfText(known).shareOf(sentence) > 0;
}

Fate fateOf(const QString &sentence, const TurnSoFar &turn) {
    using enum Fate;
    using enum TurnSoFar::Deeds;
    // Whoever writes more than an announcement answers.
    constexpr qsizetype longestAnnouncement = 250;
    const bool onlyAsks = turn.wish == DeedWish::none;
    // Without a verdict the sentence waits; with one it is heard or dropped.
    const Fate ifTrue = !turn.isTrue ? held : *turn.isTrue ? heard : dropped;
    const bool tells = // and not only "Gone."
        (sentence.size() > turn.longestWord && tellsMore(sentence, turn.known)) ||
        asksAbout(turn.known, sentence) || ((onlyAsks || turn.alsoAsks) && mayReply(sentence));
    const bool isRefusal = DeedWish::isRefusal(sentence);
    const bool isMeant = turn.isAnswer || turn.deeds == read;
    // For an order, words that nobody waits for are taken as a claim, unless the brain was asked
    // and gave no answer.
    const bool isClaim = turn.wish == DeedWish::deed && !isMeant && !turn.isUnchecked;
    // Comes before the switch, so even a refusal is dropped if the same words were heard.
    if (isSaidAgain(sentence, turn))
        return dropped;
    switch (turn.deeds) {
    case open:
        // The whole answer is measured, not the sentence. At 40 characters a mere question is
        // answered aloud, as 40 > 8, while for anything else it is held until the answer passes
        // 250.
        return turn.answer.size() > (onlyAsks ? turn.longestWord : longestAnnouncement) ? heard
                                                                                        : held;
    case none:
    case read:
        if (onlyAsks || DeedWish::isAskedBackOrRefused(turn.answer))
            return heard;
        // Nothing was done, so a bare "Done." or a claim would be untrue.
        if (turn.answer.size() <= turn.longestWord || isClaim)
            return dropped;
        // Talk that the user waits for needs no verdict.
        return turn.wish == DeedWish::talk && isMeant ? heard : ifTrue;
    case left:
    case done:
        if (turn.isAnswer || isRefusal || (tells && onlyAsks))
            return heard;
        // News about a deed has to be true to be heard.
        if (tells)
            return ifTrue;
        // What is left adds nothing. It is dropped if a deed was unwanted, if the user knows
        // already, or if it is as short as "Done."
        if (turn.deeds == left || turn.isTold || sentence.size() <= turn.longestWord)
            return dropped;
        // If something may be missing, even a plain confirmation needs the verdict.
        return turn.mayLack ? ifTrue : heard;
    case failed: // what was said before that came too early
        // A refusal that the user waits for is heard at once. An answer, a refusal or news beside
        // a question needs the verdict, and other words are dropped.
        return turn.isAnswer && isRefusal                               ? heard
               : turn.isAnswer || isRefusal || (turn.alsoAsks && tells) ? ifTrue
                                                                        : dropped;
    }
    return dropped;
}

} // namespace vebo
