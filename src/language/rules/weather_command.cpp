/*
 * Reads a question about the weather into a city and a day, both optional. Behind the opening
 * phrase every word is sorted as a day, a filler, a marked place or something else. What is left
 * over must look like the name of a city, or the request isn't taken as one about the weather.
 */
#include <algorithm>

#include "language/rules/rules.h"
#include "language/vocabulary/time.h"

namespace vebo::rules {
namespace {

// All the words when no day is among them, none when the first is a day.
Words upToDay(const Words &words) {
    int end = 0;
    while (end < words.count() && !isOneOf(words[end], V::dayWords))
        ++end;
    return words.first(end);
}

/// "Roma" in "Roma adesso", and no city in "the morning".
Words withoutFillersBehind(Words city) {
    while (city && isOneOf(city[city.count() - 1], V::weatherFillers))
        city = city.first(city.count() - 1);
    return city;
}

// Marks inside the text stay. If it holds nothing else, begin ends up behind end, and the result
// is empty.
QString withoutPunctuation(const QString &text) {
    const auto isEdge = [](QChar character) { return character.isPunct() || character.isSpace(); };
    const auto begin = std::find_if_not(text.begin(), text.end(), isEdge);
    const auto end = std::find_if_not(text.rbegin(), text.rend(), isEdge).base();
    return begin < end ? QString(begin, end - begin) : QString();
}

bool beginsWithCapital(const QString &text) {
    return !text.isEmpty() && text.front().isUpper();
}

} // namespace

/// "che tempo fa domani a Roma?", "meteo Milano"
Match weatherCommand(const Words &core, const ParseContext & /*context*/) {
    const int asked = core.prefix(V::weatherPrefixes);
    if (asked == 0)
        return std::nullopt;
    QStringList day;
    Words city = core.first(0);
    // Places rather than words, to tell later whether they stood side by side. The loop stops at
    // three, which are too many for a name.
    std::vector<int> others;
    for (int i = asked; i < core.count() && others.size() <= 2; ++i) {
        // A marker at the very end has no place behind it and counts as an ordinary word.
        const bool isMarker = isOneOf(core[i], V::placeMarkers) && i + 1 < core.count();
        if (isOneOf(core[i], V::dayWords)) {
            day.append(core.word(i).toString());
        } else if (isOneOf(core[i], V::weatherFillers)) {
            continue;
        } else if (isMarker && !city) {
            const Words place = upToDay(core.from(i + 1));
            if (place.containsAnyOf(V::otherTimeWords))
                return std::nullopt;
            city = withoutFillersBehind(place);
            // In "a Roma domani" the place is one word, so the next round begins at "domani". The
            // count is that of the place before its fillers were cut, which skips them too.
            i += place.count();
        } else {
            others.push_back(i);
        }
    }
    if (!others.empty()) {
        // A capitalised word, or two side by side, is a city without "a" or "in" before it.
        const Words name = core.from(others.front()).first(static_cast<int>(others.size()));
        // "meteo New York" passes with two neighbouring words. A second candidate beside a marked
        // city, or a small first letter, gives no match.
        const bool isCity = !city && others.size() <= 2 && others.back() - others.front() < 2 &&
                            beginsWithCapital(name.written());
        if (!isCity)
            return std::nullopt;
        city = name;
    }
    // Without a city or a day that field stays empty, and the intent is still made.
    return intent::Weather{unlessEmpty(withoutPunctuation(city.written())),
                           unlessEmpty(day.join(u' '))};
}

} // namespace vebo::rules
