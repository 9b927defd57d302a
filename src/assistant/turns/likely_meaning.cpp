#include "assistant/turns/likely_meaning.h"

#include <algorithm>
#include <functional>

#include "base/one_of.h"
#include "language/own_words.h"
#include "language/spoken_moments.h"

namespace vebo::Consent {

/// What the user says of a deed with such a name: in "wake me at seven, and remind me of the bread"
/// the hour isn't for the bread. Without one it is all that they say.
static QString partAbout(const QString &said, const Telling &deed) {
    const OwnWords name(deed.name + ' ' + deed.text);
    QString part, about;
    bool isAbout = false;
    for (const Clause &clause : Clause::of(said)) {
        const QStringList telling = clause.telling();
        if (!telling.isEmpty()) { // and no mere "at nine", which belongs to what stands before it
            if (isAbout)
                about += part;
            part.clear();
            isAbout = std::ranges::any_of(telling, std::bind_front(&OwnWords::contain, name));
        }
        part += clause.text + ", ";
    }
    if (isAbout)
        about += part;
    return about.isEmpty() ? said : about;
}

bool contradicts(const QString &said, const Telling &deed, const QDateTime &now) {
    constexpr V::Phrase besideOther[] = {// "the dentist is at four, and remind me the day before"
                                         "day before",   "night before",  "evening before",
                                         "giorno prima", "sera prima",    "mattina prima",
                                         "day after",    "morning after", "giorno dopo"};
    const SpokenMoments about(partAbout(said, deed), now);
    const Request request(said);
    const auto when = When::of(deed.moment, now);
    return (when && !request.words().holds(besideOther) && about.contradict(*when)) ||
           (deed.seconds && about.contradict(deed.seconds));
}

bool onlyMentions(const QString &said) {
    const QList<Clause> clauses = Clause::of(said);
    return !clauses.isEmpty() && clauses.last().asks && !OwnWords(said).order();
}

bool mayMean(const Telling &deed, const Wish &wish) {
    const OwnWords things(
        QStringList{deed.name, deed.text, deed.calling}.join(' ').replace('|', ' '));
    return !onlyMentions(wish.said) && !contradicts(wish.said, deed, wish.now) &&
           std::ranges::any_of(OwnWords(wish.said).wishes(), [&](const Clause &clause) {
               return clause.mayBeFor(deed.aim, things) ||
                      std::ranges::any_of(clause.telling(),
                                          std::bind_front(&OwnWords::contain, things));
           });
}

} // namespace vebo::Consent
