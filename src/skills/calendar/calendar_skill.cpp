/*
 * Carries out what the user asks of calendar and reminders: it answers with lists and adds,
 * changes, ticks off and removes entries through CalendarService. For an existing entry, find()
 * settles which one is meant and puts its identifiers and name into the wish; perform() calls it
 * where that hasn't happened yet and then has the finder fetch the entries again. Successful
 * changes go through note(), which records them in the history with a way to undo them, and then
 * through tell(), which also names similar entries. Where a question has to be asked first, a
 * callback keeps the wish and resumes the deed with the answer.
 */
#include "skills/calendar/calendar_skill.h"

#include "base/stable_sort.h"
#include "language/new_moment.h"
#include "model/notch/notch.h"
#include "skills/best_name.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/calendar/entry_time.h"
#include "skills/named_part.h"
#include "skills/notices.h"

namespace vebo {

static QString symbolOf(const CalendarEntry &entry) {
    return entry.isReminder ? "checklist" : "calendar";
}

// finder_ and due_ are handed service_, and finder_ also which_, so the class has to declare those
// two first: members are initialised in the order of their declaration.
CalendarSkill::CalendarSkill(SkillIO &io, Notices &notices, Calendars &desktops)
    : io_(io)
    , clock_(io.clock())
    , service_(clock_, desktops)
    , which_(io)
    , finder_(io, service_, which_)
    , due_(clock_, notices, service_)
    , question_(io) {
    io.model().addActions(this);
    // Changes that come from the desktop's side can alter what is due, so they are checked without
    // waiting for a request.
    connect(&desktops, &Calendars::changed, this, [this] { due_.check(); });
}

Task<DeedOutcome> CalendarSkill::agenda(deed::Agenda asked) {
    const QDate today = this->today();
    auto days = DayPhrase::parse(asked.day.value_or(QString()), today);
    if (!days)
        co_return io_.failed(CalendarTexts::unclearDate());
    // The first day counts too: 7 days from a Monday end on first + 6, the Sunday. Numbers outside
    // 1 to 31 are pulled to the nearer limit.
    if (asked.days)
        days->last = days->first.addDays(std::clamp(*asked.days, 1, 31) - 1);
    auto events = co_await service_.events(days->first, days->last);
    if (!events)
        co_return io_.failed(CalendarTexts::noAccess());
    // Reminders are an extra here: if they can't be read, the agenda still tells the events. Those
    // without a start belong to no day and are left out.
    for (const CalendarEntry &one :
         (co_await service_.reminders()).value_or(QList<CalendarEntry>()))
        if (one.start && one.day() >= days->first && one.day() <= days->last)
            events->append(one);
    // Reminders were appended after the events, and a stable sort keeps an event ahead of a
    // reminder with the same start.
    stableSort(*events, &CalendarEntry::start);
    const QDateTime from(days->first, days->from);
    // Drops what is over when the asked time begins. From 18:00 on, an event from 17:00 to 19:00
    // stays and one that ends at 18:00 goes; a reminder for 17:30 goes as well, since only its
    // start counts.
    events->removeIf([&](const CalendarEntry &event) {
        return *event.start < from && (event.isReminder || event.end() <= from);
    });
    const QString text = CalendarTexts::agenda(*events, *days, today);
    co_return DeedOutcome{events->isEmpty() ? text : CalendarTexts::list(*events, today), text};
}

Task<DeedOutcome> CalendarSkill::perform(deed::AddEvent event, Announce announce) {
    const QDateTime now = clock_.now();
    const auto moment = NewMoment::of(event.start, now);
    // What can't be taken as a new moment is tried as a plain time, so that something past can be
    // entered too.
    const auto past = moment ? std::nullopt : When::of(event.start, now); // "I had lunch at one"
    if (!moment && !past)
        co_return io_.failed(CalendarTexts::unclearDate());
    const bool isAllDay = moment ? moment->isWholeDay : !past->time;
    const QDateTime at = moment ? moment->at : past->moment(now);
    const QDateTime start = isAllDay ? at.date().startOfDay() : at;
    // An hour is the default, and the length is kept between one minute and 31 days.
    const int minutes = std::clamp(event.minutes.value_or(60), 1, 31 * EntryTime::wholeDay);
    // Rounds up to whole days, which is used only for all-day events: 60 minutes become 1 day,
    // 1500 become 2.
    const int days = (minutes + EntryTime::wholeDay - 1) / EntryTime::wholeDay;
    const CalendarEntry entry{.title = event.title,
                              .start = start,
                              .isAllDay = isAllDay,
                              .minutes = isAllDay ? days * EntryTime::wholeDay : minutes};
    // Just one entry is made even if the user wanted it again and again; the flag passes this on
    // to the confirmation and has it spoken.
    const bool isOnlyOnce = event.wanted == Wanted::again || (moment && moment->isRepeated);
    co_return co_await add(entry, isOnlyOnce, moment ? moment->orOn : std::nullopt, announce);
}

Task<DeedOutcome> CalendarSkill::reminders(deed::Reminders asked) {
    // `days` is also empty when no day was asked for, so only a day that was given and not
    // understood is a failure.
    const auto days = asked.day ? DayPhrase::parse(*asked.day, today()) : std::nullopt;
    if (asked.day && !days)
        co_return io_.failed(CalendarTexts::unclearDate());
    auto reminders = co_await service_.reminders();
    if (!reminders)
        co_return io_.failed(CalendarTexts::noAccess());
    due_.check(); // another program may have added one
    if (days)
        reminders->removeIf([&](const CalendarEntry &one) {
            // The time of day limits the first day only: with two days from 18:00 on, a reminder
            // for 9:00 on the second stays. Reminders without a start match no day.
            return !one.start || one.day() < days->first || one.day() > days->last ||
                   (one.day() == days->first && one.start->time() < days->from);
        });
    const QString text = CalendarTexts::reminders(*reminders, today(), days);
    co_return DeedOutcome{reminders->isEmpty() ? text : CalendarTexts::list(*reminders, today()),
                          text};
}

Task<DeedOutcome> CalendarSkill::perform(deed::AddReminder reminder, Announce announce) {
    CalendarEntry entry{.title = reminder.title, .isReminder = true};
    const bool isWantedAgain = reminder.wanted == Wanted::again;
    // A reminder may do without a time; then there is nothing to parse and no second day to ask
    // about.
    if (!reminder.due)
        co_return co_await add(entry, isWantedAgain, {}, announce);
    const auto due = NewMoment::of(*reminder.due, clock_.now());
    // Only this error leads to a question. The answer is turned back into text and starts the
    // whole deed anew in changes_, as this coroutine has ended by then.
    if (!due && due.error() == NewMoment::Missing::future)
        co_return question_.askAnew(*reminder.due, [this, reminder](const When &when) {
            changes_.start(
                perform(deed::AddReminder{reminder.title, when.exactText()}, Announce::yes));
        });
    if (!due)
        co_return io_.failed(CalendarTexts::unclearDate());
    entry.start = due->at;
    co_return co_await add(entry, isWantedAgain || due->isRepeated, due->orOn, announce);
}

Task<DeedOutcome> CalendarSkill::add(CalendarEntry entry, bool isOnlyOnce,
                                     std::optional<QDate> orOn, Announce announce) {
    const QString told = CalendarTexts::added(entry, today(), isOnlyOnce);
    // The newest deed before and after shows whether the inner add() really added something: a
    // failure leaves the number as it was, and an entry that was already known is recorded without
    // an undo.
    const int before = io_.history().last(History::Kind::deed);
    // With `orOn` the confirmation isn't spoken yet, because its text is handed to the question
    // below.
    const DeedOutcome added = co_await add(entry, told,
                                           orOn         ? Announce::no
                                           : isOnlyOnce ? Announce::yes
                                                        : announce);
    const int deed = io_.history().last(History::Kind::deed);
    if (!orOn || deed == before || !io_.history().entry(deed)->undo)
        co_return added;
    // Only a dated entry comes with `orOn`, so the start is set here.
    CalendarEntry later = entry;
    later.start = entry.start->addDays(1);
    // Moves the entry just made by its recorded change instead of adding a second one. The deed is
    // looked up again by its number, since the history may have moved on before the answer comes.
    co_return question_.askForTheDay(added.text, *orOn, [this, deed, later] {
        if (const auto *made = io_.history().entry(deed); made && made->changeable.change)
            changes_.start(made->changeable.change(EntryTime::of(later)));
    });
}

/// Once, also for a brain that asks for it twice.
Task<DeedOutcome> CalendarSkill::add(CalendarEntry entry, QString told, Announce announce) {
    // If the entries can't be read, the list is empty and the entry counts as new; service_.add()
    // then reports whether the calendar can be reached.
    const auto entries = (co_await service_.entries()).value_or(QList<CalendarEntry>());
    // The same entry has the same kind, start and title, in capitals or not. The length counts
    // only if it differs from the usual one: a lunch at one of 90 minutes is found again by a wish
    // that has the usual length. Two reminders without a start are equal in that as well.
    const auto same = std::ranges::find_if(entries, [&](const CalendarEntry &one) {
        return one.isReminder == entry.isReminder && one.start == entry.start &&
               one.title.compare(entry.title, Qt::CaseInsensitive) == 0 &&
               (one.minutes == entry.minutes || entry.minutes == usualMinutes);
    });
    if (same != entries.end()) {
        using Kind = History::Kind;
        // If this very confirmation is the latest thing in the history, the call is a repetition
        // and gets the same answer, with no new record.
        const auto *last = io_.history().newest({Kind::request, Kind::question, Kind::deed});
        const bool isTold = last && last->about.compare(told, Qt::CaseInsensitive) == 0;
        if (isTold)
            co_return DeedOutcome{told};
        const QString known = CalendarTexts::known(*same, today());
        // Nothing was changed, so there is no undo; the add() that may ask for the day tells by
        // this that it has no deed to alter.
        io_.history().add({.kind = Kind::deed, .about = known, .effect = History::Effect::none});
        co_return co_await tell(known, *same, Announce::yes);
    }
    const auto added = co_await service_.add(entry);
    if (!added)
        co_return io_.failed(CalendarTexts::noAccess());
    // Has to come before the next two calls: changing() keeps a copy of the entry to find it again
    // by id, and tell() leaves it out by id.
    entry.id = added->id;
    note({*added}, told, changing(entry));
    co_return co_await tell(told, entry, announce, true);
}

/// Also what else is called nearly so: a leftover, a double or a wrong day is heard then, and the
/// reminder of an event that has been moved.
Task<DeedOutcome> CalendarSkill::tell(QString told, CalendarEntry about, Announce announce,
                                      bool isNew) {
    auto alike = (co_await service_.entries()).value_or(QList<CalendarEntry>());
    // Leaves out the entry itself, whatever is over and whatever has no similar title. For a new
    // entry the other kind goes too, while after a change or removal both kinds are told.
    alike.removeIf([&](const CalendarEntry &one) {
        return one.id == about.id || (isNew && one.isReminder != about.isReminder) ||
               one.isOver(today()) || !bestName(about.title, {one.title}, 0.85);
    });
    stableSort(alike, &CalendarEntry::start);
    // The last character of `told` gives way to the addition and a new full stop, so `told` has to
    // end in a single closing mark.
    if (!alike.isEmpty())
        told =
            told.chopped(1) +
            (isNew ? localized("; anche ", "; also ") : localized("; resta: ", "; still there: ")) +
            CalendarTexts::others(alike, about.title, today()) + '.';
    co_return io_.done(told, symbolOf(about), announce);
}

template <typename Wish>
using Meant = CalendarSkill::Meant<Wish>;

/// Of an entry that may hold several things
static NamedPart partOf(const CalendarEntry &entry, const QString &name) {
    return NamedPart::of(entry.title, {name}, !entry.isReminder);
}

/// What is to be ended, with its full name
template <typename Wish>
static Meant<Wish> named(Wish wish, QString Wish::*name, QList<CalendarEntry> entries,
                         QDate today) {
    // With one entry, the name becomes the part of its title that was meant, which end() can split
    // off again later. partOf() needs the user's own words, so it has to run before they are
    // overwritten below.
    wish.found.identifiers = textsOf(entries, &CalendarEntry::id);
    if (entries.size() == 1)
        entries.first().title = partOf(entries.first(), wish.*name).meant;
    wish.*name = CalendarTexts::names(entries, today);
    return wish;
}

template <typename Wish>
std::unexpected<DeedOutcome> CalendarSkill::notFound(const Wish &wish, const DeedOutcome &why) {
    // Only a question waits for an answer; other outcomes are passed on as they are. The callback
    // holds a copy of the wish, because the caller has returned when the user chooses.
    if (why.kind == DeedOutcome::Kind::askedBack)
        which_.onChosen = [this, wish](const QStringList &chosen) {
            return performFor(wish, chosen);
        };
    return std::unexpected(why);
}

template <typename Wish>
Task<DeedOutcome> CalendarSkill::performFor(Wish wish, QStringList chosen) {
    DeedOutcome outcome;
    // Changes take one identifier per round, the other wishes all of them in a single round. A
    // failure doesn't stop the later rounds, and the outcome of the last one is returned.
    while (!chosen.isEmpty()) { // a change is to one at a time
        const bool isOne = std::is_same_v<Wish, deed::ChangeEntry>;
        const QStringList some =
            isOne ? QStringList{chosen.takeFirst()} : std::exchange(chosen, {});
        const auto meant = co_await find(wish, {}, some);
        outcome = meant ? co_await perform(*meant, Announce::yes) : meant.error();
    }
    co_return outcome;
}

Task<Meant<deed::CompleteReminder>> CalendarSkill::find(deed::CompleteReminder wish, QString said,
                                                        QStringList chosen) {
    const auto entries =
        co_await finder_.find({.kind = EntryKind::reminder,
                               .name = wish.title,
                               .day = wish.due,
                               .said = said,
                               .which = {"Quale segno come fatto", "Which one shall I tick off"},
                               .chosen = chosen});
    if (!entries)
        co_return notFound(wish, entries.error());
    // Ticking off sets STATUS to COMPLETED, which iCalendar has for to-dos only, so an event is
    // turned down.
    if (!entries->first().isReminder)
        co_return std::unexpected(
            io_.failed(localized("«%1» non è un promemoria.", "“%1” is no reminder.")
                           .arg(CalendarTexts::names(*entries, today())),
                       Error::Code::notFound));
    co_return named(wish, &deed::CompleteReminder::title, *entries, today());
}

Task<Meant<deed::RemoveEntry>> CalendarSkill::find(deed::RemoveEntry wish, QString said,
                                                   QStringList chosen) {
    // Here the kind comes from the wish, so events and reminders can both be removed.
    const auto entries =
        co_await finder_.find({.kind = wish.kind,
                               .name = wish.name,
                               .day = wish.day,
                               .said = said,
                               .which = {"Quale tolgo", "Which one shall I remove"},
                               .chosen = chosen});
    co_return entries ? named(wish, &deed::RemoveEntry::name, *entries, today())
                      : notFound(wish, entries.error());
}

Task<Meant<deed::ChangeEntry>> CalendarSkill::find(deed::ChangeEntry wish, QString said,
                                                   QStringList chosen) {
    // One reading of the clock serves the whole search, so that a relative time means the same for
    // each candidate.
    const QDateTime now = clock_.now();
    const auto when = EntryTime::wanted(wish, now);
    if (!when)
        co_return std::unexpected(io_.failed(CalendarTexts::unclearDate()));
    const auto changed = [&](const CalendarEntry &one) {
        return EntryTime::changed(one, wish, *when, now);
    };
    // An entry that the change would leave as it is isn't likely to be meant: for "to eight", one
    // that is at eight already. If both day and time are given, it must also be on that day.
    const auto isLikely = [&](const CalendarEntry &one) { // "to eight on Friday" may be Friday's
        return changed(one) != one && (!when->day || !when->time || one.day() == when->day);
    };
    const auto entries =
        co_await finder_.find({.kind = wish.kind,
                               .name = wish.name,
                               .day = wish.day,
                               .said = said,
                               .which = {"Quale cambio", "Which one shall I change"},
                               .chosen = chosen,
                               .isOneOf = true,
                               .isLikely = isLikely});
    if (!entries)
        co_return notFound(wish, entries.error());
    const CalendarEntry before = entries->first(), next = changed(before);
    // withTimes() would write new times into the text from which the repetitions come, so a
    // repeated entry can be renamed here but not moved.
    if (before.isRepeated && !wish.isName)
        co_return std::unexpected(
            io_.failed(localized("«%1» si ripete: spostalo nel tuo calendario.",
                                 "“%1” repeats: please move it in your calendar.")
                           .arg(before.title),
                       Error::Code::refused));
    wish.found.identifiers = {before.id};
    wish.name = CalendarTexts::names({before}, today());
    // For a new name no time is needed, and `change` keeps the new title, which perform() reads
    // from there.
    if (wish.isName)
        co_return wish;
    // An end was named, no length was given and the end can't be turned into one.
    const bool isEndUnclear =
        wish.until && !wish.minutes && !EntryTime::minutesUntil(*wish.until, next, now);
    if (!next.start || isEndUnclear) // "half an hour later" than never
        co_return std::unexpected(io_.failed(CalendarTexts::unclearDate()));
    // The start and length are settled here, and perform() takes them as they are: working out
    // "half an hour later" a second time could shift the entry twice. `change` now holds the words
    // for the new time.
    wish.found.start = *next.start;
    wish.change = CalendarTexts::when(next, today(), next.minutes != before.minutes);
    wish.minutes = next.minutes;
    co_return wish;
}

template <typename Wish>
Task<Meant<Wish>> CalendarSkill::found(Wish wish) {
    // Identifiers are the sign that find() has settled the wish; without them it is searched by
    // the call alone, with none of the user's words.
    if (wish.found.identifiers.isEmpty())
        co_return co_await find(wish, {});
    co_return wish;
}

Task<DeedOutcome> CalendarSkill::perform(deed::CompleteReminder wish, Announce announce) {
    const auto meant = co_await found(wish);
    co_return meant ? co_await end(meant->found, meant->title, Ending::done, announce)
                    : meant.error();
}

// A removal is spoken whatever the caller wanted, so the parameter has no name.
Task<DeedOutcome> CalendarSkill::perform(deed::RemoveEntry wish, Announce) {
    const auto meant = co_await found(wish);
    co_return meant ? co_await end(meant->found, meant->name, Ending::removed, Announce::yes)
                    : meant.error();
}

Task<DeedOutcome> CalendarSkill::end(Found found, QString name, Ending how, Announce announce) {
    auto entries = co_await finder_.again(found, name);
    if (!entries)
        co_return entries.error();
    // `first` refers into the list, so its shortened title shows up in the names told below;
    // `rest` is a copy that gets what remains.
    CalendarEntry &first = entries->first(), rest = first;
    // Only a single entry is split. If "milk" is meant in "milk and bread", the entry is renamed
    // to "bread" and stays open; with several entries each is ended whole.
    const NamedPart part = entries->size() == 1 ? partOf(first, name) : NamedPart{first.title};
    first.title = part.meant;
    rest.title = part.rest;
    QList<CalendarChange> changes;
    for (const CalendarEntry &entry : std::as_const(*entries)) {
        const auto ended = !rest.title.isEmpty() ? co_await service_.rename(rest)
                           : how == Ending::done ? co_await service_.complete(entry)
                                                 : co_await service_.remove(entry);
        if (!ended)
            co_return io_.failed(CalendarTexts::noAccess());
        changes += *ended;
    }
    const QString names = CalendarTexts::entries(*entries, today());
    // All the changes go into one record, so a single undo takes them back together.
    note(changes, names);
    const QString told =
        (how == Ending::done ? localized("Fatto: ", "Done: ") : localized("Tolto: ", "Removed: ")) +
        names;
    co_return co_await tell(rest.title.isEmpty() ? told
                                                 : told + localized(" Resta: ", " Still there: ") +
                                                       CalendarTexts::entry(rest, today()),
                            first, announce);
}

Task<DeedOutcome> CalendarSkill::perform(deed::ChangeEntry wish, Announce) {
    const auto meant = co_await found(wish);
    // The entry is fetched again, as a question may have come between the search and this step.
    const auto entries = meant ? co_await finder_.again(meant->found, meant->name)
                               : EntryFinder::Entries(std::unexpected(meant.error()));
    if (!entries)
        co_return entries.error();
    const CalendarEntry before = entries->first();
    CalendarEntry next = before;
    if (meant->isName) {
        next.title = meant->change;
    } else {
        next.start = meant->found.start;
        // find() has filled in the length for each wish that isn't about the name.
        next.minutes = *meant->minutes;
        // An all-day event stays one only if it starts at midnight: moved to 15:00, it becomes an
        // event with a time.
        next.isAllDay = next.isAllDay && next.start->time() == QTime(0, 0);
    }
    co_return co_await change(before, next);
}

/// What was taken away meanwhile comes back with it.
Task<DeedOutcome> CalendarSkill::change(CalendarEntry before, CalendarEntry next) {
    const bool isRenamed = next.title != before.title;
    const QString told = (next.start != before.start ? localized("Spostato: ", "Moved: ")
                                                     : localized("Ora è: ", "It's now: ")) +
                         CalendarTexts::entry(next, today(), next.minutes != before.minutes);
    // Only one of the two is written, so a call may alter the title or the time, not both;
    // perform() and changing() keep to that.
    const auto changed = co_await (isRenamed ? service_.rename(next) : service_.move(next));
    if (!changed && changed.error().code == Error::Code::notFound)
        co_return co_await add(next, told, Announce::yes);
    if (!changed)
        co_return io_.failed(CalendarTexts::noAccess());
    // The new record carries changing(next), so a further correction starts from the state reached
    // now.
    note({*changed}, told, changing(next),
         CalendarTexts::entry(before, today(), next.minutes != before.minutes).chopped(1));
    co_return co_await tell(told, next, Announce::yes);
}

void CalendarSkill::note(const QList<CalendarChange> &changes, const QString &about,
                         const History::Changeable &changeable, const QString &before) {
    // The undo holds its own copy of the changes, because it may run long after this call.
    io_.history().add({.kind = History::Kind::deed,
                       .about = about,
                       .undo = [this, changes] { return takeBack(changes); },
                       .changeable = changeable,
                       .before = before});
    // An added, moved or ended reminder can alter what is due next.
    due_.check();
}

Task<Result<>> CalendarSkill::takeBack(QList<CalendarChange> changes) {
    Result<> isBack;
    // Goes on after a failure, so that the other entries are still taken back; of several failures
    // the last is reported.
    for (const CalendarChange &change : std::as_const(changes))
        if (const Result<> one = co_await service_.takeBack(change); !one)
            isBack = one;
    due_.check();
    // A refusal from the service already has words for the user; other errors are replaced by the
    // message that there is no access.
    co_return isBack || isBack.error().code == Error::Code::refused
        ? isBack
        : failure(Error::Code::refused, CalendarTexts::noAccess());
}

/// "No, at eight": what isn't named stays.
History::Changeable CalendarSkill::changing(const CalendarEntry &entry) {
    // The values are what the user can correct afterwards. A length is offered only for events
    // with a time, as reminders have none and all-day events last whole days.
    QList<DeedValue> values{EntryTime::of(entry)};
    if (!entry.isReminder && !entry.isAllDay)
        values += std::chrono::minutes(entry.minutes);
    values += Name{entry.title};
    // One value arrives at a time and the others come from the entry as recorded. The alternatives
    // must match those offered above: a time, a length or, as the last case, a name.
    return {values, [this, entry](const DeedValue &wanted) {
                CalendarEntry next = entry;
                if (const auto *when = std::get_if<When>(&wanted))
                    next = EntryTime::moved(entry, *when, clock_.now());
                else if (const auto *length = std::get_if<std::chrono::seconds>(&wanted))
                    next.minutes = int(std::chrono::ceil<std::chrono::minutes>(*length).count());
                else
                    next.title = std::get<Name>(wanted).text;
                return change(entry, next);
            }};
}

} // namespace vebo
