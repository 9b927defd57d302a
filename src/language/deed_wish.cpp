#include "language/deed_wish.h"

#include <QRegularExpression>

#include "language/duration_words.h"
#include "language/own_words.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/wishes.h"
#include "language/words.h"

namespace vebo {

namespace {

/// "Get rid of the old ones", "order me a coffee", "in palestra aggiorna gli orari": a verb stands
/// before its thing.
bool isImperative(const Words &whole) {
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
           (isOneOf(wish[1], V::beforeThings) || isOneOf(wish[1], behind) ||
            (thing.size() > 1 && thing[0].isUpper()) ||
            (wish.count() > 2 && isOneOf(wish[1], V::functionWords) && // "look after the eggs"
             isOneOf(wish[2], V::beforeThings)) ||
            (wish.count() > 3 && isOneOf(wish[2], behindNames)));
}

} // namespace

DeedWish::Kind DeedWish::of(const Clause &part) {
    const Request read(part.text);
    const Words wish = read.wish(V::offers);
    const auto verb = std::ranges::find_if(part.words, [](const QString &word) {
        return !isOneOf(QStringView(word), V::functionWords);
    });
    if (part.denies(part.words.size()) && verb != part.words.end() &&
        !part.mayBeFor(Aim::end, OwnWords({})))
        return talk; // "don't set any alarm" wants nothing done
    const bool isGiving = wish.prefix(V::giving) > 0;
    const bool mayAsk =
        isGiving ? wish.containsAnyOf(V::ofWords) : part.asks || wish.prefix(V::asking) > 0;
    if (mayAsk && (part.asks || !namesTime(read.words())))
        return none;
    const QString first = part.words.value(0); // "cancel dinner"
    return isGiving || part.orders() || endsInPronoun(first) || isImperative(wish) ||
                   (part.words.size() > 1 && Clause{first, {first}}.tells(Aim::end))
               ? order
           : read.words().holds(V::needs) || namesTime(read.words()) ? deed
                                                                     : talk;
}

DeedWish::Kind DeedWish::of(const QString &request) {
    Kind strongest = none;
    const QList<Clause> parts = Clause::of(request);
    for (const Clause &part : parts)
        strongest = std::max(strongest, of(part));
    const bool endsAsking = // unlike "… okay?"
        !parts.isEmpty() && parts.last().asks && parts.last().words.size() > 2;
    return endsAsking && strongest < order ? none : strongest;
}

bool DeedWish::isClaim(const QString &answer) {
    static const QRegularExpression form(
        // "I'll do that", "I'm calling her", "I've sent it", "Timer set!", "it won't ring"
        R"(\bi(?:['’](?:ll|ve|m \w+ing)| will| have| just| already| am \w+ing)\b|\bi \w+ed\b|)"
        R"(\bi (?:set|sent|put|made|told|took|turned|wrote|bought)\b|\bit(?:['’]ll| will| won['’]t)\b|)"
        R"((?:^|[.!?,] )(?!(?:he|how|i|it|not|she|so|that|they|too|very|we|who|you)\b)(?:\w+ )?(?:\w+ed|done|gone|sent|set)\b|)"
        R"((?:\b(?:is|are|been|it)|['’]s) (?:all |now |already )?(?:\w+ed|done|gone|off|on|sent|set)\b|)"
        // "chiamo l'idraulico", "ho segnato", "me lo segno", "ricorderò", "Timer avviato!"
        R"(^\w+o (?:l['’]|(?:gli|i|il|io|la|le|lo|subito|un|una)\b)|)"
        R"(\b(?:ho|è|sono|stat[aeio]) (?:già |ora )?\w+(?:[aiu]t|ess|es|lt|ss|st|rt|tt)[aeio]\b|)"
        R"((?:^|\b(?:[mtv]e|glie|ce) ?)(?:l[aeio]|ne) \w+[oò](?=\W*$)|\b\w+[aei]rò\b|)"
        R"((?:^|[.!?,] )(?!buon|che\b)(?:\w+ )?(?!molt|nott|ott|sett|tutt|volt)\w+(?:[aiu]t|lt|tt)[aeo]\b)",
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption |
            QRegularExpression::MultilineOption);
    return answer.contains(form);
}

bool DeedWish::isRefusal(const QString &answer) {
    static const QRegularExpression form(
        R"(\b(?:can(?:no|['’])t|could(?: not|n['’]t)|not able|unable|(?<=\w )(?:do|have)(?: not|n['’]t)|)"
        R"(unfortunately|non (?:posso|riesco|sono (?:riuscit|in grado)|ho|trovo)|purtroppo)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return answer.contains(form);
}

bool DeedWish::isAskedBackOrRefused(const QString &answer) {
    static const QRegularExpression question(R"(\A[^.!?]*\?)");
    return answer.contains(question) || isRefusal(answer);
}

} // namespace vebo
