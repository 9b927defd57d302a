#include "language/correction.h"

#include <algorithm>

#include "language/duration_words.h"
#include "language/free_words.h"
#include "language/second_thought.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/values.h"
#include "language/time_reader.h"
#include "language/vocabulary/everyday.h"

namespace vebo {

using namespace std::chrono_literals;

namespace {

/// The only one of that kind that it has.
template <typename Value>
const Value *valueIn(const QList<DeedValue> &values) {
    for (const DeedValue &value : values)
        if (const auto *const found = std::get_if<Value>(&value))
            return found;
    return nullptr;
}

bool isNumber(const Words &said) {
    return said.count() == 1 && DurationWords::number(said.word(0)) &&
           !DurationWords::isArticle(said.word(0));
}

/// "15" is in the unit of the length before. An hour may as well have been 60 minutes.
std::optional<std::chrono::seconds> lengthIn(const Words &said, std::chrono::seconds before) {
    constexpr V::Phrase leading[] = {"a", "da", "di", "for", "in", "to"};
    for (const int place : {0, 1})
        if (const auto length = TimeReader(said).lengthAt(place);
            length && length->end == said.count() && (place == 0 || isOneOf(said[0], leading)))
            return std::chrono::seconds(*length->seconds);
    const bool isUnitKnown = before % 1h != 0s && before != 1min;
    if (!isNumber(said) || !isUnitKnown)
        return std::nullopt;
    const int count = int(*DurationWords::number(said.word(0)));
    return before % 1min == 0s ? count * 1min : std::chrono::seconds(count);
}

/// What isn't said stays. "Friday" may be that of its week or of this one: of what is further away
/// only the hour can change.
std::optional<When> momentIn(const Words &said, const When &before, const QDateTime &now) {
    constexpr V::Phrase to[] = {"to"};
    constexpr int aWeek = 7;
    auto when = When::of(said.skip(to).written(), now);
    const bool isFar = before.day && now.date().daysTo(*before.day) >= aWeek;
    if (!when || (when->day && isFar) ||
        said.containsAnyOf(V::kindsOfThings)) // "no alarm tomorrow"
        return std::nullopt;
    // What has no hour yet gets one of its day, or else the next.
    const QTime usual = before.day ? QTime(13, 0) : now.time().addSecs(6 * 3600);
    if (when->time)
        when->time = when->timeNear(before.time.value_or(usual));
    When next{when->day ? when->day : before.day, when->time ? when->time : before.time};
    if (!when->day && next.day && existingMoment(*next.day, *next.time) <= now)
        next.day = next.day->addDays(1);
    return next;
}

/// "Ten more minutes", "half an hour later"
std::optional<DeedValue> shifted(const Words &said, const QList<DeedValue> &values,
                                 const QDateTime &now) {
    enum Way { longer, shorter, later, earlier };
    static const sentences::Phrasings<Way> ways{
        {longer,
         "[dammi|dagli|dalle|aggiungi|aggiungici] (ancora|altri|altre|un altro|un altra) "
         "{text}|(aggiungi|aggiungici) {text}|[dammi|dagli|dalle] {text} (in piu|di piu|ancora)",
         "[give (it|me)|add|i need] (another {text}|{text} (more|longer|extra))|add {text}"},
        {shorter, "(togli|toglici|leva) {text}|{text} (in meno|di meno)",
         "[make it] {text} (less|shorter)|take {text} off"},
        {later,
         "[<mettilo>] {text} (dopo|piu tardi)|(spostalo|spostala) [avanti] di {text}|"
         "(rimandalo|rimandala|posticipalo|posticipala) di {text}|(posticipa|rimanda) [di {text}]",
         "[<make it>] {text} later|(push|move|put) (it|that) back [by] {text}|(delay|postpone|"
         "move) (it|that) by {text}|snooze [it|that] [[for] {text}]"},
        {earlier, "[<mettilo>] {text} prima|(anticipalo|anticipala) di {text}",
         "[<make it>] {text} (earlier|sooner)|(move|bring) (it|that) forward [by] {text}"},
        {longer, "", "{text}"}, // "ten more minutes"
    };
    const auto *const length = valueIn<std::chrono::seconds>(values);
    const When *const when = valueIn<When>(values);
    std::optional<DeedValue> next;
    ways.match(said, {}, [&](int way, const sentences::Found &found) {
        constexpr V::Phrase more[] = {"more"};
        const Words text = found["text"];
        if (text.count() == said.count() && !text.containsAnyOf(more))
            return false;
        const auto by = text ? lengthIn(text, length && *length > 0s ? *length : 10min)
                             : std::optional<std::chrono::seconds>(5min);
        const bool isMoved = when && when->time && (way >= later || !length);
        if (!by || *by <= 0s || !(isMoved || length))
            return false;
        const auto shift = way == shorter || way == earlier ? -*by : *by;
        const QDate day = when ? when->day.value_or(now.date()) : QDate();
        const QDateTime then =
            isMoved ? existingMoment(day, *when->time).addSecs(shift.count()) : QDateTime();
        next =
            isMoved
                ? DeedValue(When{when->day ? std::optional(then.date()) : when->day, then.time()})
                : std::max(*length + shift, 1s);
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
    if (isNumber(said) && name && std::ranges::any_of(name->text, saysNumber)) // "40 rolls at 10"
        return std::nullopt;
    if (const When *const before = valueIn<When>(values))
        if (const auto when = momentIn(said, *before, now))
            return *when;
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
                                       const QDateTime &now) {
    enum Wish { name, value, mereValue };
    static const sentences::Phrasings<Wish> wishes{
        {name, "<chiamalo> {text}", "<call it> {text}"},
        {value, "<mettilo> {text}|{text} invece", "<make it> {text} [instead]|{text} instead"},
        {mereValue, "{text}", "{text}"},
    };
    const Request request(words);
    const Words said = SecondThought::without(request.wish());
    if (!said)
        return std::nullopt;
    if (const auto next = shifted(said, values, now))
        return Correction{*next, true};
    if (valueIn<std::chrono::seconds>(values) && *valueIn<std::chrono::seconds>(values) == 0s)
        return std::nullopt; // it is over, and can only go on
    std::optional<DeedValue> next;
    wishes.match(said, {}, [&](int wish, const sentences::Found &found) {
        const Words text = found["text"];
        if (wish == name && valueIn<Name>(values) &&
            FreeWords::areWhole(text, FreeWords::Kind::name, {}))
            next = Name{text.name()};
        else if (wish == value || (wish == mereValue && SecondThought::correctsLast(words)))
            next = replaced(text, values, now);
        return next.has_value();
    });
    return next ? std::optional(Correction{*next}) : std::nullopt;
}

} // namespace vebo
