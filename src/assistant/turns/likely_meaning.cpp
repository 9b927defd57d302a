#include "assistant/turns/likely_meaning.h"

#include <algorithm>
#include <functional>

#include "base/one_of.h"
#include "language/own_words.h"
#include "language/said_time.h"

namespace vebo::Consent {

bool contradicts(const QString &said, const Telling &deed, const QDateTime &now) {
    const auto when = When::of(deed.moment, now);
    return (when && SaidTime::isOther(said, *when, now.date())) ||
           (deed.seconds && SaidTime::isOther(said, deed.seconds));
}

bool onlyMentions(const QString &said) {
    const QList<Clause> clauses = Clause::of(said);
    return !clauses.isEmpty() && clauses.last().asks && !OwnWords(said).order();
}

bool mayMean(const Telling &deed, const Wish &wish) {
    const OwnWords things(
        QStringList{deed.name, deed.text, deed.calling}.join(' ').replace('|', ' '));
    const auto isAnyIn = [](const QStringList &words, const OwnWords &others) {
        return std::ranges::any_of(words, std::bind_front(&OwnWords::contain, others));
    };
    const OwnWords own(wish.said);
    const bool isThere = // "6 minutes for the tea" changes no other timer
        !deed.name.isEmpty() && isOneOf(std::string_view(deed.calling), V::called::ringing);
    return !onlyMentions(wish.said) && std::ranges::any_of(own.wishes(), [&](const Clause &clause) {
        const QStringList telling = clause.telling();
        const bool isOther = !clause.mayBeFor(deed.aim, things) ||
                             isAnyIn(telling, OwnWords(wish.beside)) ||
                             (isThere && !telling.isEmpty());
        const QString &about = // "note it, and on Tuesday remind me of the rest"
            wish.beside.isEmpty() ? wish.said : clause.text;
        return (isAnyIn(telling, things) || !isOther) && !contradicts(about, deed, wish.now);
    });
}

} // namespace vebo::Consent
