#include "language/deed_wish.h"

#include <QRegularExpression>

#include "language/agreement.h"
#include "language/day_phrase.h"
#include "language/duration_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/wishes.h"
#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo {

/// "Get rid of the old ones", "order me a coffee", "in palestra aggiorna gli orari": a verb stands
/// before its thing.
static bool isImperative(const Words &whole) {
    constexpr V::Phrase places[] = {"in", "nel", "nella", "on", "sul", "sulla"};
    const Words wish = whole.from(whole.prefix(places) ? 2 : 0);
    constexpr V::Phrase behind[] = {"me",     "it",  "them", "him",  "her", "that", "quello",
                                    "quella", "rid", "up",   "down", "off", "out"};
    constexpr V::Phrase behindNames[] = {"che", "for", "that"}; // "thank anna for the dinner"
    constexpr V::Phrase ofUser[] = {"dispiace",  "manca",  "mancano", "pare",    "piace",
                                    "piacciono", "sembra", "serve",   "servono", "tocca"};
    const QString verb = wish.first(1).normalized();
    const QString thing = wish.from(1).first(1).written();
    const bool isOwn = verb.endsWith('o') && !verb.endsWith("lo"); // "ho un cane"
    return wish.count() > 1 && verb.size() > 2 && !isOwn && !isOneOf(wish[0], V::linking) &&
           !isOneOf(wish[0], ofUser) && // "mi piace il latte"
           !isOneOf(wish[0], V::onlyEnglish) && !DurationWords::number(verb) && // "sei un grande"
           !DayPhrase::parse(verb, {}) &&
           (isOneOf(wish[1], V::beforeThings) || isOneOf(wish[1], behind) ||
            (thing.size() > 1 && thing[0].isUpper()) ||
            (wish.count() > 2 && isOneOf(wish[1], V::functionWords) && // "look after the eggs"
             isOneOf(wish[2], V::beforeThings)) ||
            (wish.count() > 3 && isOneOf(wish[2], behindNames)));
}

DeedWish::Kind DeedWish::of(const Clause &part) {
    const Request read(part.text);
    const Words wish = read.wish(V::offers);
    const auto verb = std::ranges::find_if(part.words, [](const QString &word) {
        return !isOneOf(QStringView(word), V::functionWords);
    });
    if (part.denies(part.words.size()) && verb != part.words.end() &&
        !part.mayBeFor(Aim::end, WordsOfText({})))
        return talk;        // "don't set any alarm" wants nothing done
    if (part.isForOthers()) // "write to Anna that I'm late"
        return deed;
    const bool isGiving = wish.prefix(V::giving) > 0;
    const bool isNamed = wish && isOneOf(wish[0], V::indefiniteArticles); // "a name for my cat"
    const bool isOfWords = std::ranges::any_of(
        part.words, [](const QString &word) { return isFormOfOne(word, V::ofWords); });
    const bool needs = read.words().holds(V::needs);
    const bool mayAsk = isGiving || needs || isNamed ? isOfWords || (needs && part.asks)
                                                     : part.asks || wish.prefix(V::asking) > 0;
    if (mayAsk && (part.asks || isOfWords || !namesTime(read.words())))
        return none;
    // Some advice may be all that is wanted.
    constexpr V::Phrase helping[] = {"a hand", "aiutami", "aiuto", "help", "una mano"};
    if (read.words().holds(helping) && !namesTime(read.words()))
        return talk;
    const bool hasVerb = verb == part.words.begin(); // "cancel dinner", and not "not Monday"
    const Clause first{part.words.value(0), {part.words.value(0)}};
    return isGiving || part.orders() || endsInPronoun(first.text) || isImperative(wish) ||
                   (hasVerb && part.words.size() > 1 &&
                    (first.tells(Aim::end) || first.tells(Aim::note))) ||
                   needs || namesTime(read.words())
               ? deed
               : talk;
}

DeedWish::Kind DeedWish::of(const QString &request) {
    const Request read(request);
    if (Agreement::refuses(read.words())) // "nah, leave it"
        return none;
    Kind strongest = none;
    const QList<Clause> parts = Clause::of(request);
    for (const Clause &part : parts)
        strongest = std::max(strongest, of(part));
    const bool endsAsking = // unlike "… okay?"
        !parts.isEmpty() && parts.last().asks && parts.last().words.size() > 2;
    return endsAsking && strongest < deed ? none : strongest;
}

bool DeedWish::isRefusal(const QString &answer) {
    static const QRegularExpression form(
        R"(\b(?:can(?:no|['’])t|could(?: not|n['’]t)|not able|unable|(?<=\w )(?:do|have)(?: not|n['’]t)|)"
        R"(unfortunately|non (?:posso|riesco|sono (?:riuscit|in grado)|ho|hai|trovo)|purtroppo)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return answer.contains(form);
}

bool DeedWish::isAskedBack(const QString &answer) {
    static const QRegularExpression question(R"(\A([^.!?]*[.!] )?([^.!?]*)\?\W*\z)");
    const auto match = question.match(answer); // "Sure! When is it?"
    const Request before(match.captured(1));
    return match.hasMatch() && (!before.words() || Agreement::agrees(before.words()));
}

bool DeedWish::isAskedBackOrRefused(const QString &answer) {
    return isAskedBack(answer) || isRefusal(answer);
}

} // namespace vebo
