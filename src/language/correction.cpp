/*
 * Reads a few words said after something was done as a change to one of its values. correctionIn()
 * strips them to the wish, then tries a snooze for a timer that is over, a shift by some amount,
 * and at last a new name or value. shifted() and replaced() choose which value is meant;
 * lengthIn(), momentIn() and moved() work out what it becomes. Nothing is kept between calls: the
 * caller hands in the last correction, and its shift limits what the next words can mean.
 */
#include "language/correction.h"

#include <algorithm>

#include "language/clause.h"
#include "language/duration_words.h"
#include "language/free_words.h"
#include "language/new_moment.h"
#include "language/second_thought.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/values.h"
#include "language/snooze.h"
#include "language/time_reader.h"
#include "language/vocabulary/everyday.h"

namespace vebo {

using namespace std::chrono_literals;

namespace {

/// The only one of that kind that it has.
template <typename Value>
const Value *valueIn(const QList<DeedValue> &values) {
    // The pointer leads into the list that was handed in, so it is good as long as that list
    // stands unchanged. Null tells that the thing has no such value.
    for (const DeedValue &value : values)
        if (const auto *const found = std::get_if<Value>(&value))
            return found;
    return nullptr;
}

bool isNumber(const Words &said) {
    // An article may read as a number too, but alone it gives no amount.
    return said.count() == 1 && DurationWords::number(said.word(0)) &&
           !DurationWords::isArticle(said.word(0));
}

/// "15" is in the unit of the length before. An hour may as well have been 60 minutes, but then
/// nobody wants two.
std::optional<std::chrono::seconds> lengthIn(const Words &said, std::chrono::seconds before) {
    constexpr V::Phrase leading[] = {"a", "da", "di", "fra", "tra", "for", "in", "to"};
    // The length has to reach to the last word, from the first one or from behind a leading word,
    // as in "to 20 minutes". Anything said after it rules it out.
    for (const int place : {0, 1})
        if (const auto length = TimeReader(said).lengthAt(place);
            length && length->end == said.count() && (place == 0 || isOneOf(said[0], leading)))
            return std::chrono::seconds(*length->seconds);
    constexpr int few = 4;
    const int count = isNumber(said) ? int(*DurationWords::number(said.word(0))) : 0;
    const std::chrono::seconds unit = before % 1h == 0s ? 1h : before % 1min == 0s ? 1min : 1s;
    // After 20 minutes, "15" is 15 minutes, and after 90 seconds it is 15 seconds. After 2 hours,
    // "3" is 3 hours but "15" gives nothing, and neither does "30" after a single minute.
    const bool isUnitKnown = count <= few || (unit != 1h && before != 1min);
    return count > 0 && isUnitKnown ? std::optional(count * unit) : std::nullopt;
}

/// What isn't said stays. "Friday" may be that of its week or of this one: of what is further away
/// only the hour can change.
std::optional<When> momentIn(const Words &said, const When &before, bool isAppointment,
                             const QDateTime &now) {
    constexpr V::Phrase to[] = {"to"};
    constexpr int aWeek = 7;
    auto when = When::of(said.skip(to).written(), now);
    const bool isFar = before.day && now.date().daysTo(*before.day) >= aWeek;
    if (!when || (when->day && isFar) ||
        said.containsAnyOf(V::kindsOfThings)) // "no alarm tomorrow"
        return std::nullopt;
    // What has no hour yet gets one of its day, or else the next.
    const QTime usual =
        before.time.value_or(before.day ? QTime(13, 0) : now.time().addSecs(6 * 3600));
    if (when->time)
        when->time = when->isPart ? when->timeLike(before.time.value_or(*when->time))
                                  : hourInPlaceOf(usual, *when, usual, !isAppointment);
    When next{when->day ? when->day : before.day, when->time ? when->time : before.time};
    // A new hour that is already over on the day that was kept goes to the day after: said at
    // 15:00, 10:00 of today becomes 10:00 of tomorrow. A day that was said is left as it is.
    if (!when->day && next.day && existingMoment(*next.day, *next.time) <= now)
        next.day = next.day->addDays(1);
    return next;
}

// The sum is made on a full date and time, so 23:50 and 20 minutes give 00:10 of the next day; a
// moment without a day just gets the new hour. A length stops at one second, since correctionIn()
// takes zero for a timer that is over. The value must be a length or a moment: std::get throws for
// the others.
DeedValue moved(const DeedValue &value, std::chrono::seconds by, const QDateTime &now) {
    if (const auto *const length = std::get_if<std::chrono::seconds>(&value))
        return std::max(*length + by, 1s);
    const When &when = std::get<When>(value);
    const QDateTime then =
        existingMoment(when.day.value_or(now.date()), when.time.value_or(QTime(0, 0)))
            .addSecs(by.count());
    return When{when.day ? std::optional(then.date()) : std::nullopt, then.time()};
}

/// "Eggs", and neither "off", "tomorrow" nor "e digli che arrivo": those call nothing by a name.
bool isName(const Words &text) {
    return !text.written().contains(',') && !isOneOf(text[0], V::functionWords) &&
           !text.isOneOf(V::closings) && !namesTime(text) &&
           FreeWords::areWhole(text, FreeWords::Kind::name, {});
}

/// "Ten more minutes", "half an hour later"
std::optional<Correction> shifted(const Words &said, const QList<DeedValue> &values,
                                  const QDateTime &now) {
    // The order counts: from "postponed" on, a way changes the moment even where there is a length
    // too.
    enum Way { longer, shorter, postponed, later, earlier };
    static const sentences::Phrasings<Way> ways{
        {longer,
         "[dammi|dagli|dalle|aggiungi|aggiungici] (ancora|altri|altre|un altro|un altra) "
         "{text}|(aggiungi|aggiungici) {text}|[dammi|dagli|dalle] {text} (in piu|di piu|ancora)",
         "[give (it|me)|add|i need] (another {text}|{text} (more|longer|extra))|add {text}"},
        {shorter, "(togli|toglici|leva) {text}|{text} (in meno|di meno)",
         "[make it] {text} (less|shorter)|take {text} off"},
        {postponed,
         "(spostalo|spostala) [avanti] di {text}|"
         "(rimandalo|rimandala|posticipalo|posticipala) di {text}|(posticipa|rimanda) [di {text}]",
         "(push|move|put) (it|that) back [by] {text}|(delay|postpone|move) (it|that) by {text}|"
         "snooze [it|that] [[for] {text}]"},
        {later, "[<mettilo>] {text} (dopo|piu tardi)", "[<make it>] {text} later"},
        {earlier, "[<mettilo>] {text} prima|(anticipalo|anticipala) di {text}",
         "[<make it>] {text} (earlier|sooner)|(move|bring) (it|that) forward [by] {text}"},
        {longer, "", "{text}"}, // "ten more minutes"
    };
    const auto *const length = valueIn<std::chrono::seconds>(values);
    const When *const when = valueIn<When>(values);
    std::optional<Correction> next;
    ways.match(said, {}, [&](int way, const sentences::Found &found) {
        constexpr V::Phrase more[] = {"more"};
        const Words text = found["text"];
        // The bare "{text}" fits whatever is said, so it needs a "more" to be a shift. "Ten
        // minutes" alone is left to replaced(), as a new value.
        if (text.count() == said.count() && !text.containsAnyOf(more))
            return false;
        // A mere number is in the unit of the old length, but in minutes where that is whole hours
        // or missing: after 2 hours, "add 5" is 5 minutes. Where no amount is said, as in "snooze
        // it", it is 5 minutes.
        const auto by = text ? lengthIn(text, length && *length % 1h != 0s ? *length : 10min)
                             : std::optional<std::chrono::seconds>(5min);
        // With both an hour and a length, "ten more minutes" makes the thing longer and "ten
        // minutes later" moves it. Without a length, both move the hour.
        const bool isMoved = when && when->time && (way >= postponed || !length);
        if (!by || *by <= 0s || !(isMoved || length))
            return false;
        const auto shift = way == shorter || way == earlier ? -*by : *by;
        next = {moved(isMoved ? DeedValue(*when) : *length, shift, now), shift};
        return true;
    });
    return next;
}

/// The value that somebody gives who says this instead.
std::optional<DeedValue> replaced(const Words &said, const QList<DeedValue> &values,
                                  const QDateTime &now) {
    static const sentences::Phrasing levels("{level} [per cento|percento]",
                                            "{level} [percent|per cent]");
    constexpr V::Phrase leading[] = {"a", "al", "at", "to"};
    const Name *const name = valueIn<Name>(values);
    const auto saysNumber = [](QChar letter) { return letter.isDigit(); };
    // With a digit in the name, a mere number could be meant for the name as well as for another
    // value, so nothing changes.
    if (isNumber(said) && name && std::ranges::any_of(name->text, saysNumber)) // "40 rolls at 10"
        return std::nullopt;
    const bool isAppointment = valueIn<std::chrono::seconds>(values) != nullptr;
    // The moment goes first: words that it can take never reach the length.
    if (const When *const before = valueIn<When>(values))
        if (const auto when = momentIn(said, *before, isAppointment, now))
            return *when;
    // Beside a moment, a mere number is for the hour. It doesn't fall through to the length even
    // when momentIn() made nothing of it.
    if (const auto *const before = valueIn<std::chrono::seconds>(values);
        before && !(isNumber(said) && valueIn<When>(values)))
        if (const auto length = lengthIn(said, *before); length && *length > 0s)
            return *length;
    const Words mere = said.skip(leading);
    const auto level =
        valueIn<int>(values) && levels.fits(mere) ? sentences::levelNamed(mere) : std::nullopt;
    return level ? std::optional<DeedValue>(*level) : std::nullopt;
}

} // namespace

std::optional<Correction> correctionIn(const QString &words, const QList<DeedValue> &values,
                                       const QDateTime &now, const Correction &last) {
    enum Wish { name, value, mereValue };
    static const sentences::Phrasings<Wish> wishes{
        {name, "<chiamalo> {text} [<invece>]", "<call it> {text} [<invece>]"},
        {value, "<mettilo> {text} [<invece>]|{text} <invece>",
         "<make it> {text} [<invece>]|{text} <invece>"},
        {mereValue, "{text}", "{text}"},
    };
    const Request request(words);
    const Words said = SecondThought::without(request.wish());
    if (!said)
        return std::nullopt;
    // A snooze has the same value and shift, so it doesn't count and can still be replaced. A
    // timer of 20 minutes with ten more has the value 30 and the shift 10, and counts.
    const bool isShifted = // and was no snooze, which is all that its timer has
        last.shift != 0s && last.value != DeedValue(last.shift);
    if (isShifted && SecondThought::correctsLast(words))
        return std::nullopt; // "no, 20" may be of the ten more
    if (const auto *const length = valueIn<std::chrono::seconds>(values); length && *length == 0s) {
        const auto pause = snoozeIn(words); // it is over, and can only go on
        return pause ? std::optional(Correction{*pause, *pause}) : std::nullopt;
    }
    // After a shift, a further one is still read, but a new name or value isn't: it ends here with
    // nothing.
    if (const auto next = shifted(said, values, now); next || isShifted)
        return next;
    std::optional<DeedValue> wanted;
    wishes.match(said, {}, [&](int wish, const sentences::Found &found) {
        const Words text = found["text"];
        // A name is taken just for a thing that has one. A mere value needs the sign of a second
        // thought, which is looked for in the full words because it was taken out of those matched
        // here.
        if (wish == name && valueIn<Name>(values) && isName(text))
            wanted = Name{text.name()};
        else if (wish == value || (wish == mereValue && SecondThought::correctsLast(words)))
            wanted = replaced(text, values, now);
        return wanted.has_value();
    });
    // The shift stays zero, so when this comes back as the last correction, another value can
    // replace it.
    return wanted ? std::optional(Correction{*wanted}) : std::nullopt;
}

} // namespace vebo
