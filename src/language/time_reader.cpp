/*
 * Finds lengths, days, parts of the day and hours among words and turns them into SpokenTime
 * values. The small readers take a place and give back a value with its end, the first word they
 * did not use, from which the caller goes on; an empty optional means that nothing was read there.
 * They build on each other: amounts and fractions make lengths and hours, hours make clocks, and
 * momentAt joins a clock with days and parts of the day. At each place saidAt chooses between a
 * length and a moment, for all() as well as for whole(). The methods are const and share just the
 * words, and word() gives an empty view outside them, so looking one word back or ahead needs no
 * check.
 */
#include "language/time_reader.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "language/clause.h"
#include "language/day_phrase.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"

namespace vebo {

using namespace DurationWords;

static constexpr int aMinute = 60, anHour = 3600;

/// "7", "07", "7.30", "7pm", "615am" and, where nothing else is meant, "0730" and "730"
static std::optional<QTime> timeInDigits(QStringView word, bool isSure) {
    const QStringView digits = word.chopped(period(word) ? 2 : 0);
    const qsizetype dot = digits.indexOf(u'.');
    const bool hasMinutes = dot >= 0 || digits.size() > 2;
    // A dot needs exactly two digits behind it. Without one, three or four digits are a time if
    // the caller is sure, if am or pm is attached, or if they begin with 0: "615am" and "0730"
    // pass, while "730" alone needs isSure.
    if (hasMinutes && (dot < 0 ? digits.size() > 4 || !(isSure || digits != word || word[0] == u'0')
                               : digits.size() - dot != 3))
        return std::nullopt;
    bool isHour = false, isMinute = true;
    // Without a dot the last two digits are the minutes and the rest is the hour: "615" gives 6
    // and 15. A failed conversion yields 0, so the flags have to be checked below; QTime refuses
    // values such as "7.75".
    const int hours = digits.first(dot >= 0 ? dot : digits.size() - 2 * hasMinutes).toInt(&isHour);
    const int minutes = hasMinutes ? digits.last(2).toInt(&isMinute) : 0;
    const QTime time(hours, minutes);
    return isHour && isMinute && time.isValid() ? std::optional(time) : std::nullopt;
}

/// "Una sveglia", "the one"
static bool isPronoun(QStringView word) {
    return isArticle(word) || word == u"one";
}

/// "5", "twenty five", "cento venti", "one hundred and twenty"
std::optional<TimeReader::Amount> TimeReader::amountAt(int place) const {
    const auto first = number(word(place));
    // A number in digits is complete, so "7 30" stays two numbers and can become an hour with its
    // minutes.
    if (!first || startsWithDigit(word(place)))
        return first ? std::optional(Amount{*first, place + 1}) : std::nullopt;
    const bool areHundreds = word(place + 1) == u"hundred";
    Amount amount{*first * (areHundreds ? 100 : 1), place + 1 + areHundreds};
    // Hundreds come first, then tens. "One hundred and twenty five" starts as 100, takes 20 in the
    // first round and 5 in the second. A rest is added if it is smaller than the unit and the
    // value so far is a multiple of it, so "two three" isn't joined. An "and" is passed over in
    // the first round alone.
    for (const int unit : {100, 10}) {
        const int next = amount.end + (unit == 100 && isAnd(amount.end));
        const double rest = isArticle(word(next)) || startsWithDigit(word(next))
                                ? 0
                                : number(word(next)).value_or(0);
        if (amount.value > 10 && std::fmod(amount.value, unit) == 0 && rest > 0 && rest < unit)
            amount = {amount.value + rest, next + 1};
    }
    return amount;
}

/// "Half", "a quarter", "tre quarti"
std::optional<TimeReader::Amount> TimeReader::fractionAt(int place) const {
    const auto count = number(word(place));
    const int next = place + count.has_value();
    // A half takes no count but an article, while quarters are counted: "tre quarti" is 3 / 4 =
    // 0.75, and a quarter without a count is 0.25.
    if (isHalf(word(next)) && (!count || isArticle(word(place))))
        return Amount{0.5, next + 1};
    return isQuarter(word(next)) ? std::optional(Amount{count.value_or(1) / 4, next + 1})
                                 : std::nullopt;
}

/// An amount with its unit
std::optional<TimeReader::Length> TimeReader::unitAt(int place) const {
    constexpr V::Phrase between[] = {"a", "an", "d", "of"};
    if (const auto glued = gluedSeconds(word(place)))
        return Length{*glued, double(word(place).contains(u'h') ? anHour : aMinute), place + 1};
    // Fractions are tried before amounts, because the article of "a quarter" would otherwise be
    // read as the number 1.
    auto amount = fractionAt(place);
    while (amount && isOneOf(word(amount->end), between)) // "half an hour"
        ++amount->end;
    if (!amount)
        amount = amountAt(place);
    // The fraction is taken here if the unit stands behind it: "two and a half hours" is 2.5 *
    // 3600 = 9000 seconds. In "an hour and a half" the unit comes first, and lengthAt adds the
    // half.
    if (amount && isAnd(amount->end)) // "two and a half hours"
        if (const auto more = fractionAt(amount->end + 1); more && unitSeconds(word(more->end)))
            amount = {amount->value + more->value, more->end};
    if (amount && word(amount->end) == u"more") // "ten more minutes"
        ++amount->end;
    const auto unit = amount ? unitSeconds(word(amount->end)) : std::nullopt;
    const bool isOrdinal = // "a second timer"
        unit == 1 && isArticle(word(place)) && isOneOf(word(amount->end + 1), V::kindsOfThings);
    return unit && !isOrdinal
               ? std::optional(Length{amount->value * *unit, double(*unit), amount->end + 1})
               : std::nullopt;
}

// Starts with one amount and its unit and adds further parts as long as they fit. Each round that
// doesn't break moves the end forward, so the loop comes to its end.
std::optional<SpokenTime> TimeReader::lengthAt(int place) const {
    auto length = unitAt(place);
    if (!length)
        return std::nullopt;
    const auto behindAnd = [this](int next) { return next + isAnd(next); };
    while (true) {
        const bool isLess = word(length->end) == u"meno"; // "un'ora meno un quarto"
        const int next = length->end + (isLess || word(length->end) == u"circa");
        const bool isJoined = isAnd(next);
        const int more = behindAnd(next);
        const auto smaller = unitAt(more);
        const auto part = (isJoined || isLess) && !smaller ? fractionAt(more) : std::nullopt;
        const auto count = amountAt(more);
        // A part fits if its unit is smaller or if it is shorter than one of the last unit. The
        // second test lets "half an hour" follow "two hours", although both are counted in hours.
        if (smaller && (smaller->unit < length->unit || smaller->seconds < length->unit))
            length = {length->seconds + smaller->seconds, smaller->unit, smaller->end};
        else if (part) // "an hour and a half"
            length = {length->seconds + (isLess ? -1 : 1) * part->value * length->unit, 0,
                      part->end};
        else if (count && count->value > 1 && !smaller && // "2 ore e 30", "2 hours 30"
                 length->unit >= aMinute &&
                 (isJoined || length->unit == anHour || count->end == words_.count()))
            length = {length->seconds + count->value * length->unit / 60, 0, count->end};
        else
            break;
    }
    // Looks back over an "and": from "3" in "2 days and 3 hours" it reaches "days", and a number
    // before that shows that this is the tail of a longer length. Its words are still used up, but
    // the seconds are 0, so the tail doesn't pass for the whole.
    const int before = place - 1 - isAnd(place - 1);
    const bool isCut = // "2 days and | 3 hours"
        isOneOf(word(before), V::longUnits) && number(word(before - 1));
    const double seconds = std::round(length->seconds);
    // A double beyond the range of int must not be converted, so such a length gets 0 as well.
    const bool isRead = !isCut && seconds <= std::numeric_limits<int>::max();
    return SpokenTime{.begin = place, .end = length->end, .seconds = isRead ? int(seconds) : 0};
}

/// "7.30", "noon", "twenty one"
std::optional<TimeReader::Clock> TimeReader::hourAt(int place) const {
    const QStringView one = word(place), before = word(place - 1), next = word(place + 1);
    if (const int *const named = meaningOf(one, V::namedHours))
        return Clock{*named, 0, place + 1, true};
    if (!startsWithDigit(one) && !number(one)) // like most words, and what follows takes long
        return std::nullopt;
    constexpr auto leading = V::joined(V::definiteArticles, {"for", "per", "s", "to"});
    // A number without such a mark can still become a Clock, but isClear stays false, and momentAt
    // may then give it as a count too.
    const bool isMarked = // "at 4", "the 4 one", "per le 4", and not "for 4 people"
        isOneOf(before, V::timeMarkers) || isOneOf(next, V::kindsOfThings) ||
        (isOneOf(before, leading) && (next.isEmpty() || isOneOf(next, V::functionWords)));
    if (startsWithDigit(one)) {
        const bool isSure = before == u"alle" || before == u"at" || words_.count() == 1 ||
                            next == u"am" || next == u"pm";
        // A leading 0 means the hour of a full day, so "07" isn't bare and isn't moved to the
        // afternoon later. "7.30" and "7pm" are clear by their form, a marked number by its
        // neighbours. A unit behind an unmarked number makes it a length instead.
        const auto time = unitSeconds(next) && !isMarked ? std::nullopt : timeInDigits(one, isSure);
        return time ? std::optional(Clock{time->hour(), double(time->minute()), place + 1,
                                          isMarked || one.size() > 2, one[0] != u'0'})
                    : std::nullopt;
    }
    const bool isJoined = next == u"e";
    const bool
        saysOne = // "all'una", "una di notte", "one thirty", and not "una sveglia", "the one"
        (one == u"una" || one == u"one") &&
        (before == u"all" || before == u"l" || (one == u"one" && isOneOf(before, V::timeMarkers)) ||
         words_.count() == 1 || next == u"meno" || next == u"o" || partAt(place + 1) ||
         partAt(place + 2) || minutesAt(place + 1 + isJoined, isJoined));
    // The whole number is read before its range is checked: "twenty five" is 25 and no hour, and
    // not 20 with something behind it.
    const auto amount = isPronoun(one) && !saysOne ? std::nullopt : amountAt(place);
    return amount && amount->value < 24 && !unitSeconds(word(amount->end))
               ? std::optional(Clock{int(amount->value), 0, amount->end, isMarked || saysOne, true})
               : std::nullopt;
}

/// "Thirty", "oh five", "un quarto"
std::optional<TimeReader::Amount> TimeReader::minutesAt(int place, bool isJoined) const {
    if (const auto part = isJoined ? fractionAt(place) : std::nullopt)
        return Amount{60 * part->value, part->end};
    const bool isZero = word(place) == u"oh" || word(place) == u"zero";
    const QStringView one = word(place + isZero);
    // The word with its "pm" is the last one of the clock, where momentAt looks for the part of
    // the day.
    if (startsWithDigit(one) && period(one)) // "7 30pm"
        return number(one.chopped(2)).transform([&](double count) {
            return Amount{count, place + 1};
        });
    const auto count = isArticle(one) ? std::nullopt : amountAt(place + isZero);
    // "Seven thirty" and "seven fifteen" have minutes, "seven three" doesn't. Behind "e" a number
    // from 10 to 12 needs to be a multiple of five: in "alle 7 e 12" the 12 is left as an hour of
    // its own. "Oh", "meno" or a leading 0 settles it for small numbers.
    const bool isMinute = // two numbers may as well be two hours
        count && count->value < 60 && !unitSeconds(word(count->end)) &&
        (isZero || word(place - 1) == u"meno" || count->value > 12 ||
         std::fmod(count->value, 5) == 0 || one.startsWith(u'0') ||
         (!isJoined && count->value >= 10));
    return isMinute ? count : std::nullopt;
}

// Tries the minutes before the hour first, as in "ten past six", and then the hour with its
// minutes behind it. The other way round, "ten" would already be taken as the hour.
std::optional<TimeReader::Clock> TimeReader::clockAt(int place) const {
    constexpr V::Phrase past[] = {"after", "past"}, to[] = {"before", "till", "to"};
    const auto part = fractionAt(place);
    // Behind "from" the numbers are a range: "from 5 to 9" must not become 8:55.
    if (const auto first = part ? part : amountAt(place); first && word(place - 1) != u"from") {
        const double minutes = part ? 60 * part->value : first->value;
        const bool areNamed = unitSeconds(word(first->end)) == aMinute;
        const int relation = first->end + areNamed;
        const bool isTo = isOneOf(word(relation), to);
        const auto hour = isTo || isOneOf(word(relation), past) ? hourAt(relation + 1)
                          : word(place) == u"half"              ? hourAt(relation) // "half six"
                                                                : std::nullopt;
        // Minutes that are neither a fraction nor named have to be a multiple of five, so "three
        // to five" isn't read as 4:57. "A quarter to seven" keeps the hour 7 with minutes of -15,
        // which momentAt settles.
        if (hour && hour->minutes == 0 && (part || areNamed || std::fmod(minutes, 5) == 0))
            return Clock{hour->hour, isTo ? -minutes : minutes, hour->end, true, hour->isBare};
    }
    auto clock = hourAt(place);
    if (!clock || clock->minutes > 0)
        return clock;
    const bool isLess = word(clock->end) == u"meno", isJoined = isLess || word(clock->end) == u"e";
    const bool isNamed = meaningOf(word(place), V::namedHours); // "at noon 2 guests"
    const auto minutes =
        isJoined || !isNamed ? minutesAt(clock->end + isJoined, isJoined) : std::nullopt;
    // "Meno" without minutes leaves the hour unfinished, so no clock is given at all.
    if (isLess && !minutes)
        return std::nullopt;
    if (minutes)
        clock = {clock->hour, isLess ? -minutes->value : minutes->value, minutes->end, true,
                 clock->isBare};
    constexpr V::Phrase exactly[] = {"circa", "clock", "exactly", "o", "punto", "sharp"};
    while (isOneOf(word(clock->end), exactly) ||
           (word(clock->end) == u"in" && word(clock->end + 1) == u"punto"))
        ++clock->end;
    return clock;
}

std::optional<Period> TimeReader::partAt(int place) const {
    constexpr V::Phrase greeting[] = {"buon", "buona", "good"};
    const QStringView one = word(place);
    const QStringView before = word(place - 1);
    const bool isOfHour = place == 0 || startsWithDigit(before) || number(before); // "7 am", "PM 7"
    // "a m" in two words; momentAt steps over the second one.
    if (word(place + 1) == u"m" && (one == u"a" || one == u"p"))
        return one == u"a" ? Period::am : Period::pm;
    // The halves of the day need a number before them or the beginning of the words, and a
    // greeting such as "good morning" tells no time.
    return isOneOf(before, greeting) || (isOneOf(one, V::halvesOfDay) && !isOfHour) ? std::nullopt
                                                                                    : period(one);
}

/// "This" and "next" stand beside a day or a part of it.
bool TimeReader::isDayAt(int place) const {
    const QStringView one = word(place);
    // The word itself is no day, so "next train" is left alone while "next monday" counts from
    // "next" on. The call to itself moves one word ahead and stops at the empty word behind the
    // last.
    if (isOneOf(one, V::thisWords) || isOneOf(one, V::nextWords))
        return partAt(place + 1) || (!word(place + 1).isEmpty() && isDayAt(place + 1)) ||
               (place > 0 && isOneOf(word(place - 1), V::dayWords));
    return isOneOf(one, V::dayWords) || meaningOf(one, V::weekdays) || DayPhrase::dateOf(one);
}

std::optional<SpokenTime> TimeReader::momentAt(int place) const {
    // Without a length behind it, as in "in the morning", the reading goes on below.
    if (isOneOf(word(place), V::fromNow))
        if (auto wait = lengthAt(place + 1)) {
            wait->begin = place;
            wait->isFromNow = true;
            return wait;
        }
    SpokenTime said{.begin = place, .end = place};
    std::optional<Clock> clock;
    std::optional<Period> &part = said.part;
    bool isBehind = false; ///< "12 in the morning", and not "domani mattina alle 12"
    bool isEvening = false;
    bool isAfternoon = false; ///< "2 pm"
    // Takes the day, its part and one clock in whatever order they are said. Words that may stand
    // beside times move next but not said.end, so those at the tail stay outside the moment.
    for (int next = place; next < words_.count();) {
        const QStringView one = word(next);
        const auto found = clock ? std::nullopt : clockAt(next);
        const auto ofDay = found ? period(word(found->end - 1)) : partAt(next);
        const bool isDay = !found && isDayAt(next);
        // A second day ends the moment once a clock is known, or if words lie between the two and
        // it isn't a date.
        const bool isOther = // "Monday at 9, Tuesday", and not "Tuesday the 10th"
            !said.days.isEmpty() && (clock || (next > said.end && !DayPhrase::dateOf(one)));
        if (isDay && isOther)
            break;
        if (ofDay) {
            constexpr V::Phrase evening[] = {"evening", "sera", "stasera", "tonight"},
                                toNext[] = {"stanotte", "stasera", "tonight"};
            isEvening = isEvening || isOneOf(one, evening);
            // An evening or a night counts as such directly behind a day, as in "Friday night";
            // words like "tonight" count by themselves.
            said.isOfNight = said.isOfNight || isOneOf(one, toNext) ||
                             ((isOneOf(one, evening) || ofDay == Period::night) && next > place &&
                              isDayAt(next - 1));
            isAfternoon = isAfternoon || one.endsWith(u"pm") || one.endsWith(u"p.m");
            part = ofDay;
            isBehind = found || clock;
            if (const int *const usual = meaningOf(one, V::hoursOfParts))
                said.usual = QTime(*usual, 0);
        }
        if (isDay)
            said.days += one.toString();
        if (found)
            clock = found;
        if (found || ofDay || isDay)
            next = said.end = found ? found->end : next + 1 + (ofDay && word(next + 1) == u"m");
        else if (next > place && isOneOf(one, V::besideTimes))
            ++next;
        else
            break;
    }
    if (said.end == place)
        return std::nullopt;
    if (clock) {
        int hours = clock->hour;
        // "Tonight at 2" means 2:00 after midnight, so hours before firstHour aren't moved to the
        // afternoon unless pm was said.
        const bool isLate = said.isOfNight && !isAfternoon && hours < SpokenTime::firstHour;
        // With pm, 8 becomes 20; at night this begins with 6, so 11 becomes 23 and 3 stays. In an
        // evening 12 is midnight, written as 24. "12 in the morning" is 0, but where the part came
        // before the clock, 12 stays noon.
        if (!isLate && hours > 0 && hours < 12 &&
            (part == Period::pm || (part == Period::night && hours >= 6)))
            hours += 12;
        else if (hours == 12 && isEvening)
            hours = 24;
        else if (hours == 12 && isBehind && part && part != Period::pm)
            hours = 0;
        // addSecs wraps around midnight, and the code relies on it: 24 hours give 0:00, and hour 0
        // with -15 minutes gives 23:45.
        said.time = QTime(0, 0).addSecs((hours * 60 + int(clock->minutes)) * 60);
        said.isBare = clock->isBare && !part && clock->hour >= 1 && clock->hour <= 12;
        const bool isAll = place == 0 && said.end == words_.count();
        // Nothing but a lone number was found amid other words, so it is given both as a time and
        // as a count, and the caller can choose.
        if (!clock->isClear && !part && said.days.isEmpty() && !isAll)
            said.count = clock->hour;
    }
    return said;
}

std::optional<SpokenTime> TimeReader::saidAt(int place) const {
    // The reading that takes more words wins, and a length wins a tie: "ten minutes to six" is the
    // moment 5:50, not ten minutes.
    const auto moment = momentAt(place), length = lengthAt(place);
    return length && (!moment || length->end >= moment->end) ? length : moment;
}

QList<SpokenTime> TimeReader::all() const {
    QList<SpokenTime> all;
    for (int place = 0; place < words_.count();) {
        auto said = saidAt(place);
        // Any other number is kept as a count, "40" for example, but not an article or "one". It
        // is cut to a million before the conversion, so that it fits an int.
        if (const auto number = said || isPronoun(word(place)) ? std::nullopt : amountAt(place))
            said = SpokenTime{
                .begin = place, .end = number->end, .count = int(std::min(number->value, 1e6))};
        place = said ? said->end : place + 1;
        if (!said)
            continue;
        const bool isLate = said->time && !all.isEmpty() && all.last().isOfNight &&
                            said->time->hour() < SpokenTime::firstHour;
        // A bare hour takes over the pm of the entry just before it if that one had no hour of its
        // own and the words between them are a single clause at most: 10:00 becomes 22:00. Early
        // hours of a night stay as they are.
        if (said->isBare && !isLate && !all.isEmpty() && all.last().part == Period::pm &&
            !all.last().time &&
            Clause::cut(words_.from(all.last().end).first(said->begin - all.last().end).written())
                    .size() < 2)
            said->time = said->time->addSecs(12 * anHour);
        all += *said;
    }
    return all;
}

std::optional<SpokenTime> TimeReader::whole() const {
    int begin = 0;
    auto said = saidAt(0);
    // A moment doesn't begin with a word that merely stands beside times, so leading ones are
    // passed over here. Words left over at the end make the result empty.
    while (!said && isOneOf(word(begin), V::besideTimes))
        said = saidAt(++begin);
    return said && said->end == words_.count() ? said : std::nullopt;
}

} // namespace vebo
