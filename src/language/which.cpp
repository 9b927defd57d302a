/*
 * Decides whether words mean a certain thing, or which place in a list they name. isCalled() tries
 * an hour, then a length, then a fuzzy comparison of names, and the first reading that succeeds
 * decides alone.
 */
#include "language/which.h"

#include <algorithm>

#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/fuzzy_matcher.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/everyday.h"

namespace vebo {

/// What rings again does so at any second.
static bool isSameMinute(QTime one, QTime other) {
    return one.hour() == other.hour() && one.minute() == other.minute();
}

bool KnownThing::isCalled(const QString &said, const QDateTime &now) const {
    constexpr double wellEnough = 0.7;
    if (const auto other = when ? When::of(said, now) : std::nullopt)
        return (!other->day || other->day == when->day) &&
               (!other->time ||
                (when->time && isSameMinute(other->timeNear(*when->time), *when->time)));
    const auto length = DurationParser::seconds(said);
    // A length said never equals the missing length of a name without one.
    return length ? length == DurationParser::seconds(name)
                  : FuzzyMatcher::score(said, name) >= wellEnough;
}

const V::Meaning<int> *ordinalIn(const QString &words) {
    return ordinalIn(Request(words).words());
}

const V::Meaning<int> *ordinalIn(const Words &said) {
    for (int i = 0; i < said.count(); ++i) {
        const auto place = std::ranges::find(V::optionNumbers, said[i], &V::Meaning<int>::phrase);
        const Words next = said.from(i + 1).first(1);
        // Another thing named behind the ordinal takes it away: "the last train" picks nothing
        // from a list.
        const bool isNamed = next && !isOneOf(next[0], V::kindsOfThings) &&
                             !isOneOf(next[0], V::functionWords) &&
                             !isOneOf(next[0], V::negations) && !isOneOf(next[0], V::linking);
        const bool isOrdinal = (i == 0 || isOneOf(said[i - 1], V::definiteArticles)) && !isNamed;
        // A word that is also read as a number doesn't count as an ordinal.
        if (place != std::end(V::optionNumbers) && isOrdinal &&
            !DurationWords::number(said.word(i)))
            return place;
    }
    return nullptr;
}

} // namespace vebo
