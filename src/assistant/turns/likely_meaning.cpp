#include "assistant/turns/likely_meaning.h"

#include <algorithm>
#include <functional>

#include "language/own_words.h"
#include "language/said_time.h"

namespace vebo::Consent {

bool contradicts(const QString &said, const Telling &deed, const QDateTime &now) {
    const auto when = When::of(deed.moment, now);
    return (when && SaidTime::isOther(said, *when, now.date())) ||
           (deed.seconds && SaidTime::isOther(said, deed.seconds));
}

bool onlyMentions(const OwnWords &own) {
    return own.alsoAsk() && !own.order();
}

bool mayMean(const Telling &deed, const Wish &wish) {
    const OwnWords things(
        QStringList{deed.name, deed.text, deed.calling}.join(' ').replace('|', ' '));
    const auto isAnyIn = [](const QStringList &words, const OwnWords &others) {
        return std::ranges::any_of(words, std::bind_front(&OwnWords::contain, others));
    };
    const OwnWords own(wish.said);
    return !contradicts(wish.said, deed, wish.now) && !onlyMentions(own) &&
           std::ranges::any_of(own.wishes(), [&](const Clause &clause) {
               return isAnyIn(clause.telling(), things) ||
                      (clause.mayBeFor(deed.aim, things) &&
                       !isAnyIn(clause.telling(), OwnWords(wish.beside)));
           });
}

} // namespace vebo::Consent
