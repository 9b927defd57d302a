#include "assistant/turns/likely_meaning.h"

#include <algorithm>
#include <functional>

#include "base/one_of.h"
#include "language/own_words.h"
#include "language/spoken_moments.h"
#include "language/text_normalizer.h"

namespace vebo::Consent {

/// What the user says of a deed with such a name: in "wake me at seven, and remind me of the bread"
/// the hour isn't for the bread. Without one it is all that they say.
static QString partAbout(const QString &said, const Telling &deed) {
    const OwnWords name(deed.name + ' ' + deed.text);
    QString part, about;
    bool isAbout = false;
    for (const Clause &clause : Clause::of(said)) {
        if (!clause.telling()
                 .isEmpty()) { // and no mere "at nine", which belongs to what stands before it
            if (isAbout)
                about += part;
            part.clear();
            isAbout = clause.names(name);
        }
        part += clause.text + ", ";
    }
    if (isAbout)
        about += part;
    return about.isEmpty() ? said : about;
}

bool isBesideOther(const QString &said) {
    constexpr V::Phrase relations[] = {"after", "before", "dopo", "prima"};
    const QStringList words = TextNormalizer::words(said);
    for (qsizetype place = 0; place < words.size(); ++place)
        if (isOneOf(words[place], relations) &&
            (place + 1 == words.size() || isSmall(words[place + 1])))
            return true;
    return false;
}

bool contradicts(const QString &said, const Telling &deed, const QDateTime &now) {
    const SpokenMoments about(partAbout(said, deed), now);
    const auto when = When::of(deed.moment, now);
    const bool isOtherTime = // "dinner at 8, nudge me at 7" says both
        when && about.contradict(*when) && SpokenMoments(said, now).contradict(*when);
    return (isOtherTime && !isBesideOther(said)) ||
           (deed.seconds && about.contradict(deed.seconds));
}

bool isTooEarly(const Deed &deed, const QString &question, const Wish &wish) {
    Telling telling = tellingOf(deed);
    const bool hasTimes = // of its own: "look up trains for tomorrow"
        telling.aim == Aim::note || isOneOf(std::string_view(telling.calling), V::called::timed) ||
        (effectOf(deed) == Effect::sending && telling.aim != Aim::play);
    if (question.isEmpty() || hasTimes)
        return false;
    constexpr V::Phrase waiting[] = {"after", "appena", "as soon as", "dopo",
                                     "once",  "quando", "when"};
    constexpr V::Phrase ends[] = {"fino", "for", "per", "till", "until"}; // it begins now
    const bool isTask = // which may hold all that the user has said
        isOneOf<deed::Delegate, deed::Orchestrate, deed::AgentTask>(deed);
    telling.text = QString(telling.calling).replace('|', ' ');
    const Request about(partAbout(wish.said, telling));
    const Words words = about.words();
    const QString shown = isTask ? QString() : question;
    const SpokenMoments told(shown, wish.now);
    const auto isLater = [&](const SpokenTime &one) {
        const auto when = When::of(one, wish.now);
        return when && !one.count &&
               !words.first(one.begin + 1).from(std::max(0, one.begin - 2)).holds(ends) &&
               (when->time ? when->moment(wish.now) > wish.now : when->day > wish.now.date()) &&
               !shown.contains(words.word(one.end - 1)) && // "volume at 8"
               !told.tellAllOf(words.from(one.begin).first(one.end - one.begin).written());
    };
    return (effectOf(deed) > Effect::reversible && Request(wish.said).words().holds(waiting)) ||
           std::ranges::any_of(TimeReader(words).all(), isLater);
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
               return clause.mayBeFor(deed.aim, things) || clause.names(things);
           });
}

} // namespace vebo::Consent
