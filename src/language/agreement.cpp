/*
 * Reads an answer from the front, phrase by phrase: onlyAnswers() succeeds if known phrases cover
 * all the words and at least one is an answer of the wanted kind. Its callers differ in which list
 * counts as the answer and which may merely stand beside it. mayAllow() is looser and content with
 * a good beginning; allowsAfterAll() is stricter and wants more than a yes.
 */
#include "language/agreement.h"

#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/wake_names.h"

namespace vebo::Agreement {

constexpr V::Phrase newMind[] = {"ci ho ripensato", "ho cambiato idea", "i changed my mind",
                                 "i ve changed my mind"};
constexpr V::Phrase rethinking[] = {
    "anzi",      "ripensandoci",      "alla fine",         "actually",
    "after all", "on second thought", "on second thoughts"};

/// Said while one makes up one's mind
constexpr auto musing = V::joined(
    newMind, rethinking, {"allora", "beh", "va be", "va beh", "vabbe", "oh", "so", "well"});

/// Whether the words hold one of these answers, and nothing beside it but the others and what
/// people say while they make up their minds: "ok allora sì", "vabbè sì". "Sure?" asks.
static bool onlyAnswers(Words words, V::Phrases answers, std::initializer_list<V::Phrases> others) {
    constexpr V::Phrase joining[] = {"e", "and"};
    if (words.request().text().endsWith('?'))
        return false;
    bool hasAnswer = false;
    while (words) {
        // Skipped only if more follows, so that an answer which breaks off after "and" isn't taken
        // for a whole one.
        if (words.count() > 1 && isOneOf(words[0], joining))
            words = words.from(1);
        int count = words.prefix(answers);
        hasAnswer = hasAnswer || count > 0;
        // The longest match of all lists is taken off. hasAnswer is set before that, so an answer
        // counts even where a longer phrase of another list wins.
        count = std::max(count, words.prefix(musing));
        for (const V::Phrases phrases : others)
            count = std::max(count, words.prefix(phrases));
        if (count == 0)
            return false;
        words = words.from(count);
    }
    // False for no words at all, and for musing alone.
    return hasAnswer;
}

bool agrees(const Words &words) {
    return onlyAnswers(words, V::joined(V::yes, V::pleading),
                       {V::afterYes, V::always, V::confirm, V::politeEndings, V::wakeNames});
}

bool confirms(const Words &words) {
    return onlyAnswers(words, V::confirm, {V::yes, V::afterYes});
}

bool agreesForGood(const Words &words) {
    return onlyAnswers(words, V::always, {V::yes, V::afterYes, V::politeEndings, V::wakeNames});
}

bool mayAllow(const Words &words) {
    // "ok later" passes here because it begins with a yes, though agrees() turns it down at
    // "later".
    const Words answer = words.skip(musing);
    return agrees(words) || answer.prefix(V::yes) || answer.prefix(V::always) ||
           answer.prefix(V::confirm);
}

bool allowsAfterAll(const Words &words) {
    constexpr auto telling =
        V::joined(newMind, rethinking,
                  {"consenti", "consentilo", "autorizza", "permetti", "approva", "lascialo fare",
                   "allow", "approve", "permit it", "let it"});
    constexpr auto before = V::joined(V::holdOn, {"no", "ma", "but", "scusa", "sorry"});
    const Words answer = words.wish(before);
    // A change of mind is enough by itself. Otherwise the answer must agree and also hold one of
    // the telling phrases, which a bare "sì" doesn't.
    return answer.isOneOf(newMind) || (agrees(answer) && answer.holds(telling));
}

bool refuses(Words words) {
    constexpr V::Phrase theThing[] = {"it", "that", "this", "do it", "do that"};
    return onlyAnswers(
        words.wish(), V::no,
        {V::hesitations, V::holdOn, V::skipQuestion, theThing, V::politeEndings, V::wakeNames});
}

} // namespace vebo::Agreement
