/*
 * Narrows all entries of the calendar down to those that a wish means. They are read and sorted by
 * start, then filtered by name, day and kind, and what still fits equally well is settled by the
 * user's words, by what was due or spoken of last, or by a question. Failures are told to the user
 * where they occur and travel on as the error of the result, so callers needn't report them again.
 * After a question, the chosen identifiers come back in the wish and skip the filters.
 */
#include "skills/calendar/entry_finder.h"

#include "language/calendar_formatting.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"
#include "skills/best_name.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/calendar/entry_time.h"
#include "skills/which_is_meant.h"

namespace vebo {

using Entries = EntryFinder::Entries;

/// "All events", of a day
static bool isAll(const QString &name) {
    return Request(name).words().prefix(V::everything) > 0;
}

static KnownThing knownAs(const CalendarEntry &entry) {
    return {entry.title, EntryTime::of(entry)};
}

Task<Entries> EntryFinder::find(Wish wish) {
    auto all = co_await service_.entries();
    if (!all)
        co_return std::unexpected(io_.failed(CalendarTexts::noAccess()));
    // Entries without a start sort before all others, and the rest by time, so the first one named
    // in a message is the earliest that has remained.
    std::ranges::sort(*all, {}, &CalendarEntry::start);
    const Entries entries = called(*all, wish);
    if (entries && entries->first().isOnlyRead)
        co_return std::unexpected(io_.failed(
            localized("«%1» è di KOrganizer, che posso solo leggere: cambialo lì.",
                      "“%1” is KOrganizer's, which I can only read: please change it there.")
                .arg(entries->first().title),
            Error::Code::refused));
    co_return entries;
}

Entries EntryFinder::called(QList<CalendarEntry> entries, const Wish &wish) {
    const QDateTime now = clock_.now();
    // The user has already answered, so the identifiers alone decide, and neither name nor day is
    // looked at again.
    if (!wish.chosen.isEmpty()) {
        entries.removeIf([&](const CalendarEntry &one) { return !wish.chosen.contains(one.id); });
        return entries.isEmpty() ? notFound(wish) : Entries(entries);
    }
    // No day in the wish gives an empty When, which fits every entry; a day that can't be
    // understood ends the search instead.
    const auto when = wish.day ? When::of(*wish.day, now) : When();
    if (!when)
        return std::unexpected(io_.failed(CalendarTexts::unclearDate()));
    const auto isOfKind = [&](const CalendarEntry &one) {
        return one.isReminder == (wish.kind == EntryKind::reminder);
    };
    const auto isOnDay = [&](const CalendarEntry &one) {
        // One that repeats fits any day, whatever date its start has.
        return !when->day || one.day() == when->day || one.isRepeated;
    };
    const auto isExact = [&](const CalendarEntry &one) {
        return one.title.compare(wish.name, Qt::CaseInsensitive) == 0;
    };
    // "All events" means the whole day, unless an entry really has that title. As this may take
    // many at once, the kind must match here, and repeating entries and those that can only be
    // read are left out.
    if (when->day && isAll(wish.name) && std::ranges::none_of(entries, isExact)) {
        entries.removeIf([&](const CalendarEntry &one) {
            return !isOfKind(one) || one.day() != when->day || one.isOnlyRead || one.isRepeated;
        });
        return entries.isEmpty() ? notFound(wish) : Entries(entries);
    }
    // An entry stays if its title is similar enough or if the name tells its time.
    entries.removeIf([&](const CalendarEntry &one) { // or "my 3pm"
        return !bestName(wish.name, {one.title}, 0.7) &&
               !knownAs(one).isCalled(withoutKind(wish.name), now);
    });
    if (entries.isEmpty())
        return notFound(wish);
    // The order matters: the kind is weighed before the day, and the day before whether it is
    // over.
    prefer(entries, isOfKind); // brains take a reminder for an event, and the other way round
    prefer(entries, isOnDay);
    prefer(entries, [&](const CalendarEntry &one) { return !one.isOver(now.date()); });
    // Entries of another day can still be here after the preference for the wished one. Then the
    // first is told rather than taken, so nothing is changed on a day that wasn't meant. Without a
    // wished day this can't happen, so the day may be read.
    if (!isOnDay(entries.first()))
        return std::unexpected(io_.failed(
            localized("Per %1 non trovo «%2», ma c'è: %3",
                      "There's no “%2” for %1, but there is: %3")
                .arg(CalendarFormatting::relativeDay(*when->day, now.date(), userLanguage()),
                     wish.name, CalendarTexts::entry(entries.first(), now.date())),
            Error::Code::notFound));
    prefer(entries, isExact);
    // The words for the day and then those of the name may hold a time too, which narrows the
    // choice further.
    for (const QString &told : {wish.day.value_or(QString()), wish.name})
        entries = SpokenMoments(told, now, entries.first().title).toldOf(entries, &EntryTime::of);
    prefer(entries, wish.isLikely);
    return which(entries, wish);
}

Entries EntryFinder::notFound(const Wish &wish) {
    return std::unexpected(io_.failed(
        (wish.kind == EntryKind::reminder
             ? localized("Non trovo il promemoria «%1».", "I can't find the reminder “%1”.")
             : localized("Non trovo «%1» nel tuo calendario.",
                         "I can't find “%1” on your calendar."))
            .arg(wish.name),
        Error::Code::notFound));
}

/// What the call leaves open
Entries EntryFinder::which(QList<CalendarEntry> entries, const Wish &wish) {
    constexpr int justNow = 3600;
    const QDateTime now = clock_.now();
    entries = toldIn(wish.said, entries, now, &knownAs);
    // "Both" or "all" takes everything that is left without a question, unless the wish is for one
    // of them.
    if (!wish.isOneOf && WordsOfText(wish.said).say("entrambi|tutte|tutti|all|both"))
        return entries;
    // At 15:00 a reminder from 14:20 counts as just told, and one from 13:50 doesn't. One without
    // a start fails the second comparison.
    prefer(entries, [&](const CalendarEntry &one) { // the user has been reminded
        return one.isReminder && one.start <= now && one.start > now.addSecs(-justNow);
    });
    const auto nameOf = [&](const CalendarEntry &one) {
        return CalendarTexts::entry(one, now.date()).chopped(1);
    };
    // Looks for the phrase of an entry in what was said before, so it must be worded just as
    // CalendarTexts::entry words it, without the full stop.
    const QString last = io_.history().doneWith().join('\n');
    const auto isLast = [&](const CalendarEntry &one) { return last.contains(nameOf(one)); };
    // The length is passed in seconds, 3600 for an hour; a reminder has none.
    const auto candidate = [](const CalendarEntry &one) {
        return Candidate{one.id, one.title, one.start,
                         one.isReminder ? QList<int>() : QList{60 * one.minutes}};
    };
    return oneOf(entries, isLast, nameOf, candidate, localized(wish.which), which_);
}

Task<Entries> EntryFinder::again(Found found, QString name) {
    auto entries = co_await service_.entries();
    if (!entries)
        co_return std::unexpected(io_.failed(CalendarTexts::noAccess()));
    const auto isFound = [&](const CalendarEntry &one) {
        return found.identifiers.contains(one.id);
    };
    // If none of the identifiers exists any more, the entry may have been written again under a
    // new one. Then it is recognized by its text with title and time; else the identifiers decide.
    const bool isAnew = std::ranges::none_of(*entries, isFound); // as "redo it" makes it
    entries->removeIf([&](const CalendarEntry &one) {
        return isAnew ? CalendarTexts::names({one}, clock_.now().date()) != name : !isFound(one);
    });
    if (entries->isEmpty())
        co_return std::unexpected(
            io_.failed(localized("«%1» non c'è più.", "“%1” is no longer there.").arg(name),
                       Error::Code::notFound));
    co_return *entries;
}

} // namespace vebo
