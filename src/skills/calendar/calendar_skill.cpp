#include "skills/calendar/calendar_skill.h"

#include "base/stable_sort.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/second_thought.h"
#include "language/when.h"
#include "model/notch/notch.h"
#include "skills/best_name.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/calendar/entry_time.h"
#include "skills/notices.h"

namespace vebo {

static QString symbolOf(const CalendarEntry &entry) {
    return entry.isReminder ? "checklist" : "calendar";
}

CalendarSkill::CalendarSkill(SkillIO &io, Notices &notices, Calendars &desktops)
    : io_(io)
    , clock_(io.clock())
    , service_(clock_, desktops)
    , finder_(io, service_)
    , due_(clock_, notices, service_) {
    io.model().addActions(this);
    connect(&desktops, &Calendars::changed, this, [this] { due_.check(); });
}

Task<DeedOutcome> CalendarSkill::agenda(deed::Agenda asked) {
    const QDate today = this->today();
    auto days = DayPhrase::parse(asked.day.value_or(QString()), today);
    if (!days)
        co_return io_.failed(CalendarTexts::unclearDate());
    if (asked.days)
        days->last = days->first.addDays(std::clamp(*asked.days, 1, 31) - 1);
    auto events = co_await service_.events(days->first, days->last);
    if (!events)
        co_return io_.failed(CalendarTexts::noAccess());
    for (const CalendarEntry &one :
         (co_await service_.reminders()).value_or(QList<CalendarEntry>()))
        if (one.start && one.day() >= days->first && one.day() <= days->last)
            events->append(one);
    stableSort(*events, &CalendarEntry::start);
    events->removeIf([&](const CalendarEntry &event) {
        return event.day() == days->first && event.start->time() < days->from;
    });
    const QString text = CalendarTexts::agenda(*events, *days, today);
    co_return DeedOutcome{events->isEmpty() ? text : CalendarTexts::list(*events, today), text};
}

Task<DeedOutcome> CalendarSkill::perform(deed::AddEvent event, Announce announce) {
    const QDateTime now = clock_.now();
    auto when = When::of(event.start, now);
    if (!when)
        co_return io_.failed(CalendarTexts::unclearDate());
    const bool isAllDay = !when->time;
    const QDateTime start = isAllDay ? when->day->startOfDay() : when->moment(now);
    const int minutes = std::clamp(event.minutes.value_or(60), 1, 31 * EntryTime::wholeDay);
    const int days = (minutes + EntryTime::wholeDay - 1) / EntryTime::wholeDay;
    const CalendarEntry entry{.title = event.title,
                              .start = start,
                              .isAllDay = isAllDay,
                              .minutes = isAllDay ? days * EntryTime::wholeDay : minutes};
    co_return co_await add(entry, CalendarTexts::added(entry, now.date()), announce);
}

Task<DeedOutcome> CalendarSkill::reminders(deed::Reminders asked) {
    const auto days = asked.day ? DayPhrase::parse(*asked.day, today()) : std::nullopt;
    if (asked.day && !days)
        co_return io_.failed(CalendarTexts::unclearDate());
    auto reminders = co_await service_.reminders();
    if (!reminders)
        co_return io_.failed(CalendarTexts::noAccess());
    due_.check(); // another program may have added one
    if (days)
        reminders->removeIf([&](const CalendarEntry &one) {
            return !one.start || one.day() < days->first || one.day() > days->last ||
                   (one.day() == days->first && one.start->time() < days->from);
        });
    const QString text = CalendarTexts::reminders(*reminders, today(), days);
    co_return DeedOutcome{reminders->isEmpty() ? text : CalendarTexts::list(*reminders, today()),
                          text};
}

Task<DeedOutcome> CalendarSkill::perform(deed::AddReminder reminder, Announce announce) {
    const auto due = reminder.due ? EntryTime::due(*reminder.due, clock_.now()) : std::nullopt;
    if (reminder.due && !due)
        co_return io_.failed(CalendarTexts::unclearDate());
    const CalendarEntry entry{
        .title = io_.history().explained(reminder.title), .isReminder = true, .start = due};
    const bool isRepeated = reminder.due && EntryTime::repetitionIn(*reminder.due);
    co_return co_await add(
        entry,
        CalendarTexts::added(entry, today()) +
            (isRepeated ? localized(" Non si ripete.", " It doesn't repeat.") : QString()),
        isRepeated ? Announce::yes : announce);
}

/// Once, also for a brain that asks for it twice.
Task<DeedOutcome> CalendarSkill::add(CalendarEntry entry, QString told, Announce announce) {
    const auto entries = (co_await service_.entries()).value_or(QList<CalendarEntry>());
    const auto same = std::ranges::find_if(entries, [&](const CalendarEntry &one) {
        return one.isReminder == entry.isReminder && one.start == entry.start &&
               one.title.compare(entry.title, Qt::CaseInsensitive) == 0;
    });
    QList<CalendarChange> changes;
    const bool isLonger = !entry.isReminder && entry.minutes != CalendarEntry().minutes;
    if (same != entries.end() && isLonger && same->minutes != entry.minutes) {
        const auto removed = co_await service_.remove(*same); // "dinner with Max", "for two hours"
        if (!removed)
            co_return io_.failed(CalendarTexts::noAccess());
        changes += *removed;
    } else if (same != entries.end()) {
        using Kind = History::Kind;
        const auto *last = io_.history().newest({Kind::request, Kind::question, Kind::deed});
        co_return last && last->about.compare(told, Qt::CaseInsensitive) == 0
            ? DeedOutcome{told}
            : io_.done(told, symbolOf(entry), announce);
    }
    const auto added = co_await service_.add(entry);
    if (!added)
        co_return io_.failed(CalendarTexts::noAccess());
    entry.id = added->id;
    note(changes << *added, told, changing(entry));
    co_return io_.done(told, symbolOf(entry), announce);
}

Task<DeedOutcome> CalendarSkill::perform(deed::CompleteReminder wish, Announce announce) {
    const auto entries = co_await finder_.all({EntryKind::reminder, wish.title, wish.due});
    co_return entries ? co_await end(*entries, Ending::done, announce, wish.title)
                      : entries.error();
}

Task<DeedOutcome> CalendarSkill::perform(deed::RemoveEntry wish, Announce) {
    const auto entries = co_await finder_.all(wish);
    co_return entries ? co_await end(*entries, Ending::removed, Announce::yes, wish.name)
                      : entries.error();
}

/// Leaves of the only entry the part that is meant, and gives the rest.
QString CalendarSkill::takePart(QList<CalendarEntry> &entries, const QString &name) const {
    if (entries.size() > 1 || name.isEmpty())
        return {};
    const NamedPart part = finder_.partOf(entries.first(), name);
    entries.first().title = part.meant;
    return part.rest;
}

/// Another one may have been meant: more likely one of the same name, or on that day.
Task<DeedOutcome> CalendarSkill::end(QList<CalendarEntry> entries, Ending how, Announce announce,
                                     QString name) {
    const bool areDone = how == Ending::done && entries.first().isReminder;
    CalendarEntry rest = entries.first();
    rest.title = takePart(entries, name);
    QList<CalendarChange> changes;
    for (const CalendarEntry &entry : std::as_const(entries)) {
        const auto ended = !rest.title.isEmpty() ? co_await service_.rename(rest)
                           : areDone             ? co_await service_.complete(entry)
                                                 : co_await service_.remove(entry);
        if (!ended)
            co_return io_.failed(CalendarTexts::noAccess());
        changes += *ended;
    }
    const CalendarEntry &first = entries.first();
    QList<CalendarEntry> others = (co_await service_.entries()).value_or(QList<CalendarEntry>());
    others.removeIf([&](const CalendarEntry &one) {
        return one.isReminder != first.isReminder || one.isOnlyRead || one.isRepeated ||
               one.id == first.id;
    });
    stableSort(others, [&](const CalendarEntry &one) {
        return std::pair(one.title.compare(first.title, Qt::CaseInsensitive) != 0,
                         one.day() != first.day());
    });
    const auto named = [](const CalendarEntry &one) {
        return Which::Other{one.title, EntryTime::of(one)};
    };
    const auto endOther = [=, this](const CalendarEntry &one) {
        return end({one}, how, Announce::yes);
    };
    const QString names = CalendarTexts::entries(entries, today());
    const bool isOneOfSeveral =
        entries.size() > 1 ||
        (!others.isEmpty() && others.first().title.compare(first.title, Qt::CaseInsensitive) == 0);
    note(changes, names, History::Changeable::another(others, named, endOther));
    co_return io_.done(
        (areDone ? localized("Fatto: ", "Done: ") + (isOneOfSeveral ? names : first.title + '.')
                 : localized("Tolto: ", "Removed: ") + names) +
            (rest.title.isEmpty()
                 ? QString()
                 : localized(" Resta: ", " Still there: ") + CalendarTexts::entry(rest, today())),
        symbolOf(first), announce);
}

std::optional<deed::ChangeEntry> CalendarSkill::changeBy(const deed::RemoveEntry &removed,
                                                         const deed::AddEvent &made) {
    const bool isSame = made.title.compare(removed.name, Qt::CaseInsensitive) == 0;
    if (removed.kind == EntryKind::note || !isSame)
        return std::nullopt;
    const bool isOtherDay = removed.day && !made.start.contains(*removed.day);
    return deed::ChangeEntry{.kind = removed.kind,
                             .name = removed.name,
                             .change = made.start,
                             .day = isOtherDay ? removed.day : std::nullopt,
                             .minutes = made.minutes};
}

std::optional<deed::ChangeEntry> CalendarSkill::changeBy(const deed::RemoveEntry &removed,
                                                         const deed::AddReminder &made) {
    return changeBy(removed, deed::AddEvent{made.title, made.due.value_or(QString())});
}

Task<std::optional<EntryKind>> CalendarSkill::kindOf(QString name) {
    for (const CalendarEntry &one : (co_await service_.entries()).value_or(QList<CalendarEntry>()))
        if (bestName(name, {one.title}, 0.7))
            co_return one.isReminder ? EntryKind::reminder : EntryKind::event;
    co_return std::nullopt;
}

Task<CalendarSkill::Asked> CalendarSkill::question(deed::RemoveEntry wish) {
    auto entries = co_await finder_.all(wish);
    if (!entries)
        co_return std::unexpected(entries.error());
    takePart(*entries, wish.name);
    const QString names = visible(CalendarTexts::entries(*entries, today()));
    if (std::ranges::any_of(*entries, &CalendarEntry::isRepeated))
        co_return Question{localized("Si ripete: tolgo tutte le volte? ",
                                     "It repeats: shall I remove all of them? ") +
                               names,
                           true};
    if (!std::ranges::all_of(*entries, &CalendarEntry::isOwn))
        co_return Question{localized("L'ha segnato un altro programma: lo tolgo? ",
                                     "Another program has added it: shall I remove it? ") +
                               names,
                           true};
    const auto named = wish.day ? When::of(*wish.day, clock_.now()) : std::nullopt;
    const bool isAtOtherHour =
        named && std::ranges::none_of(*entries, [&](const CalendarEntry &one) {
            return named->with(EntryTime::of(one)).has_value();
        });
    co_return Question{localized("Tolgo «%1»?", "Remove “%1”?").arg(names.chopped(1)),
                       isAtOtherHour};
}

Task<CalendarSkill::Asked> CalendarSkill::question(deed::CompleteReminder wish) {
    auto entries = co_await finder_.all({EntryKind::reminder, wish.title, wish.due});
    if (!entries)
        co_return std::unexpected(entries.error());
    takePart(*entries, wish.title);
    co_return Question{visible(localized("Segno come fatto «%1»?", "Mark “%1” as done?")
                                   .arg(CalendarTexts::entries(*entries, today()).chopped(1)))};
}

Task<CalendarSkill::Asked> CalendarSkill::question(deed::ChangeEntry wish) {
    const auto change = co_await planned(wish);
    if (!change)
        co_return std::unexpected(change.error());
    const auto &[before, next] = *change;
    const QString name = CalendarTexts::entry(before, today());
    if (wish.isName)
        co_return Question{visible(localized("«%1» diventa «%2»?", "Change “%1” to “%2”?")
                                       .arg(name.chopped(1), next.title))};
    if (before.isRepeated)
        co_return std::unexpected(
            io_.failed(localized("«%1» si ripete: spostalo nel tuo calendario.",
                                 "“%1” repeats: please move it in your calendar.")
                           .arg(before.title)));
    if (!before.isOwn)
        co_return Question{localized("L'ha segnato un altro programma: lo sposto? ",
                                     "Another program has added it: shall I move it? ") +
                               visible(name),
                           true};
    const auto *last = io_.history().newest({History::Kind::deed}, History::aWhile);
    const bool isSpokenOf = // and can be taken back
        SecondThought::correctsLast(io_.history().lastRequest()) && last &&
        last->about.contains(name.chopped(1));
    co_return next == before || isSpokenOf
        ? Question()
        : Question{visible(CalendarTexts::change(before, next, today()))};
}

Task<CalendarSkill::Found<CalendarSkill::Change>> CalendarSkill::planned(deed::ChangeEntry wish) {
    const QDateTime now = clock_.now();
    const auto when = EntryTime::wanted(wish, now);
    if (!when)
        co_return std::unexpected(io_.failed(CalendarTexts::unclearDate()));
    const auto entry = co_await finder_.one(wish, *when);
    co_return entry ? Found<Change>({*entry, EntryTime::changed(*entry, wish, *when, now)})
                    : std::unexpected(entry.error());
}

Task<DeedOutcome> CalendarSkill::perform(deed::ChangeEntry wish, Announce) {
    const auto change = co_await planned(wish);
    co_return change ? co_await this->change(change->before, change->after) : change.error();
}

/// What was taken away meanwhile comes back with it.
Task<DeedOutcome> CalendarSkill::change(CalendarEntry before, CalendarEntry next) {
    const bool isRenamed = next.title != before.title, isMoved = next.start != before.start;
    const QString told =
        (isMoved ? localized("Spostato: ", "Moved: ") : localized("Ora è: ", "It's now: ")) +
        CalendarTexts::entry(next, today(), !isRenamed && !isMoved);
    const auto changed = co_await (isRenamed ? service_.rename(next) : service_.move(next));
    if (!changed && changed.error().code == Error::Code::notFound)
        co_return co_await add(next, told, Announce::yes);
    if (!changed)
        co_return io_.failed(CalendarTexts::noAccess());
    note({*changed}, told, changing(next));
    co_return io_.done(told, symbolOf(next), Announce::yes);
}

void CalendarSkill::note(const QList<CalendarChange> &changes, const QString &about,
                         const History::Changeable &changeable) {
    io_.history().add(
        {History::Kind::deed, about, [this, changes] { return takeBack(changes); }, changeable});
    due_.check();
}

Task<Result<>> CalendarSkill::takeBack(QList<CalendarChange> changes) {
    Result<> isBack;
    for (const CalendarChange &change : std::as_const(changes))
        if (const Result<> one = co_await service_.takeBack(change); !one)
            isBack = one;
    due_.check();
    co_return isBack || isBack.error().code == Error::Code::refused
        ? isBack
        : failure(Error::Code::refused, CalendarTexts::noAccess());
}

/// "No, at eight", "no, the dentist": what isn't named stays.
History::Changeable CalendarSkill::changing(const CalendarEntry &entry) {
    QList<DeedValue> values{EntryTime::of(entry)};
    if (!entry.isReminder && !entry.isAllDay)
        values += std::chrono::minutes(entry.minutes);
    values += FreeText{entry.title, entry.isReminder};
    return {values, [this, entry](const DeedValue &wanted) {
                CalendarEntry next = entry;
                if (const auto *when = std::get_if<When>(&wanted))
                    next = EntryTime::moved(entry, *when, clock_.now());
                else if (const auto *length = std::get_if<std::chrono::seconds>(&wanted))
                    next.minutes = int(std::chrono::ceil<std::chrono::minutes>(*length).count());
                else
                    next.title = std::get<QString>(wanted);
                return change(entry, next);
            }};
}

} // namespace vebo
