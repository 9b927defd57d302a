#include "skills/calendar/calendar_skill.h"

#include <QRegularExpression>

#include "base/stable_sort.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/calendar_formatting.h"
#include "language/intent_parser.h"
#include "language/when.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "skills/best_name.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/notices.h"
#include "skills/timers/alarm_time.h"

namespace vebo {

namespace {

QString unclearDate() {
    return localized("Non ho capito la data.", "I didn't get the date.");
}

QString noAccess() {
    return localized("Non ho accesso al calendario.", "I can't access your calendar.");
}

QString onlyRead(const QString &title) {
    return localized("«%1» è di KOrganizer, che posso solo leggere: cambialo lì.",
                     "“%1” is KOrganizer's, which I can only read: please change it there.")
        .arg(title);
}

const QTime usualTime(9, 0);

/// "every day" of "every day 9:00"; nothing where it happens once
std::optional<QString> repetitionIn(const QString &due) {
    static const QRegularExpression time(R"(\s*\d\d?:\d\d(?: [ap]m)?\z)");
    const QString days = QString(due).remove(time);
    return AlarmTime::isRepeated(days) ? std::optional(days) : std::nullopt;
}

/// A reminder for a day without a time is due in its morning or, after that, at the next full hour.
QDateTime dueMoment(const When &when, const QDateTime &now) {
    if (when.time)
        return when.moment(now);
    const QDateTime usual(*when.day, usualTime);
    return usual > now ? usual : QDateTime(now.date(), QTime(now.time().hour(), 0)).addSecs(3600);
}

/// The same for what was said: "every day 9:00", or "3:00" at noon, which is about the afternoon.
std::optional<QDateTime> dueMoment(const QString &said, const QDateTime &now) {
    if (const auto days = repetitionIn(said)) {
        const auto when = When::of(said.sliced(days->size()), now);
        const QTime time = when ? when->time.value_or(usualTime) : usualTime;
        return AlarmTime::of({time.hour(), time.minute(), {}, days}, now);
    }
    const auto when = When::of(said, now);
    if (!when)
        return std::nullopt;
    return dueMoment(*when, now);
}

QDate dayOf(const CalendarEntry &entry) {
    return entry.start ? entry.start->date() : QDate();
}

When whenOf(const CalendarEntry &entry) {
    When when;
    if (entry.start)
        when.day = entry.start->date();
    if (entry.start && !entry.isAllDay)
        when.time = entry.start->time();
    return when;
}

} // namespace

CalendarSkill::CalendarSkill(SkillIO &io, Clock &clock, Notices &notices, Calendars &desktops)
    : io_(io)
    , clock_(clock)
    , notices_(notices)
    , service_(clock, desktops) {
    io.model().addActions(this);
    connect(&desktops, &Calendars::changed, this, &CalendarSkill::checkReminders);
}

void CalendarSkill::start() {
    checkReminders();
}

void CalendarSkill::checkReminders() {
    checking_.start(check());
}

Task<> CalendarSkill::check() {
    const auto reminders = co_await service_.reminders();
    const QDateTime now = clock_.now();
    if (!reminders) {
        if (nextCheck_) // one is awaited, and another program may just be writing the file
            nextCheck_ = clock_.after(1min, [this] { checkReminders(); });
        co_return;
    }
    nextCheck_.reset();
    QList<Reminder> due;
    for (const Reminder &reminder : *reminders) {
        if (!reminder.due || told_.contains(reminder) || telling_.contains(reminder))
            continue;
        if (const milliseconds left(now.msecsTo(*reminder.due)); left > 0ms) {
            // Delays stand still while the computer sleeps, so a long one is cut into short ones.
            nextCheck_ =
                clock_.after(std::min<milliseconds>(left, 1min), [this] { checkReminders(); });
            break;
        }
        constexpr int stale = 7; // days: a list of old tasks is no news
        if (reminder.due->daysTo(now) >= stale)
            told_.add(reminder);
        else
            due += reminder;
    }
    if (!due.isEmpty())
        remind(due);
}

void CalendarSkill::remind(const QList<Reminder> &due) {
    telling_ += due;
    notices_.tell({.text = CalendarTexts::due(due), .symbol = "checklist"}, [this, due] {
        for (const Reminder &reminder : due) {
            telling_.removeAll(reminder);
            told_.add(reminder);
        }
    });
}

Task<DeedOutcome> CalendarSkill::agenda(deed::Agenda asked) {
    const QDate today = this->today();
    auto days = DayPhrase::parse(asked.day.value_or(QString()), today);
    if (!days)
        co_return io_.failed(unclearDate());
    if (asked.days)
        days->last = days->first.addDays(std::clamp(*asked.days, 1, 31) - 1);
    auto events = co_await service_.events(days->first, days->last);
    if (!events)
        co_return io_.failed(noAccess());
    for (const Reminder &one : (co_await service_.reminders()).value_or(QList<Reminder>()))
        if (one.due && one.due->date() >= days->first && one.due->date() <= days->last)
            events->append({one.title, *one.due, *one.due, one.isDueAllDay});
    stableSort(*events, &CalendarEvent::start);
    events->removeIf([&](const CalendarEvent &event) {
        return event.start.date() == days->first && event.start.time() < days->from;
    });
    const QString text = CalendarTexts::agenda(*events, *days, today);
    co_return DeedOutcome{events->isEmpty() ? text : CalendarTexts::list(*events, today), text};
}

Task<DeedOutcome> CalendarSkill::perform(deed::AddEvent event, Announce announce) {
    const QDateTime now = clock_.now();
    const auto when = When::of(event.start, now);
    if (!when)
        co_return io_.failed(unclearDate());
    constexpr int wholeDay = 60 * 24;
    const bool isAllDay = !when->time;
    const QDateTime start = isAllDay ? when->day->startOfDay() : when->moment(now);
    const int minutes = std::clamp(event.minutes.value_or(60), 1, 31 * wholeDay);
    const CalendarEntry entry{.title = event.title,
                              .start = start,
                              .isAllDay = isAllDay,
                              .minutes = isAllDay ? wholeDay : minutes};
    co_return co_await add(entry, CalendarTexts::added(entry, now.date()), announce);
}

Task<DeedOutcome> CalendarSkill::reminders() {
    const auto reminders = co_await service_.reminders();
    if (!reminders)
        co_return io_.failed(noAccess());
    checkReminders(); // another program may have added one
    const QString text = CalendarTexts::reminders(*reminders, today());
    co_return DeedOutcome{reminders->isEmpty() ? text : CalendarTexts::list(*reminders, today()),
                          text};
}

Task<DeedOutcome> CalendarSkill::perform(deed::AddReminder reminder, Announce announce) {
    const auto due = reminder.due ? dueMoment(*reminder.due, clock_.now()) : std::nullopt;
    if (reminder.due && !due)
        co_return io_.failed(unclearDate());
    const CalendarEntry entry{.title = reminder.title, .isReminder = true, .start = due};
    const bool isRepeated = reminder.due && repetitionIn(*reminder.due);
    co_return co_await add(
        entry,
        CalendarTexts::added(entry, today()) +
            (isRepeated ? localized(" Non si ripete.", " It doesn't repeat.") : QString()),
        isRepeated ? Announce::yes : announce);
}

/// Once, also for a brain that asks for it twice.
Task<DeedOutcome> CalendarSkill::add(CalendarEntry entry, QString told, Announce announce) {
    const QString symbol = entry.isReminder ? "checklist" : "calendar";
    const auto entries = co_await service_.entries();
    if (entries && std::ranges::any_of(*entries, [&](const CalendarEntry &one) {
            return one.isReminder == entry.isReminder && one.start == entry.start &&
                   one.title.compare(entry.title, Qt::CaseInsensitive) == 0;
        })) {
        using Kind = History::Kind;
        const auto *last = io_.history().newest({Kind::request, Kind::question, Kind::deed});
        co_return last && last->about == told ? DeedOutcome{told}
                                              : io_.done(told, symbol, announce);
    }
    const auto added = co_await service_.add(entry);
    entry.id = added ? added->id : QString();
    co_return finished(added, told, symbol, announce, changing(entry));
}

Task<DeedOutcome> CalendarSkill::perform(deed::CompleteReminder reminder, Announce announce) {
    const auto reminders = co_await service_.reminders();
    if (!reminders)
        co_return io_.failed(noAccess());
    QStringList titles;
    for (const Reminder &one : *reminders)
        titles += one.title;
    const auto best = bestName(reminder.title, titles, 0.7);
    if (!best)
        co_return io_.failed(
            localized("Non trovo il promemoria %1.", "I can't find the reminder %1.")
                .arg(reminder.title),
            Error::Code::notFound);
    const auto done = co_await service_.complete(reminders->at(*best));
    if (!done && done.error().code == Error::Code::notFound)
        co_return io_.failed(onlyRead(titles[*best]), Error::Code::refused);
    co_return finished(done, localized("Fatto: %1.", "Done: %1.").arg(titles[*best]), "checklist",
                       announce);
}

Task<DeedOutcome> CalendarSkill::perform(deed::RemoveEntry wish, Announce) {
    const auto entries = co_await this->entries(wish);
    if (!entries)
        co_return entries.error();
    co_return co_await remove(*entries);
}

/// Another one may have been meant: more likely one of the same name, or on that day.
Task<DeedOutcome> CalendarSkill::remove(QList<CalendarEntry> entries) {
    QList<CalendarChange> done;
    for (const CalendarEntry &entry : std::as_const(entries)) {
        const auto removed = co_await service_.remove(entry);
        if (!removed)
            co_return io_.failed(noAccess());
        done += *removed;
    }
    const CalendarEntry &first = entries.first();
    QList<CalendarEntry> others = (co_await service_.entries()).value_or(QList<CalendarEntry>());
    others.removeIf([&](const CalendarEntry &one) {
        return one.isReminder != first.isReminder || one.isOnlyRead || one.isRepeated;
    });
    stableSort(others, [&](const CalendarEntry &one) {
        return std::pair(one.title.compare(first.title, Qt::CaseInsensitive) != 0,
                         dayOf(one) != dayOf(first));
    });
    Which which;
    for (const CalendarEntry &one : std::as_const(others))
        which.others.append({one.title, whenOf(one)});
    const auto removeOther = [this, others](const DeedValue &other) {
        return remove({others[std::get<Which>(other).meant]});
    };
    const QString names = named(entries);
    note(done, names, {{which}, removeOther});
    co_return io_.done(localized("Tolto: ", "Removed: ") + names, "calendar", Announce::yes);
}

/// The user hears which ones they are.
QString CalendarSkill::named(const QList<CalendarEntry> &entries) const {
    QStringList names;
    for (const CalendarEntry &entry : entries)
        names += CalendarTexts::entry(entry, today());
    return names.join(' ');
}

/// The one that is called so, or whatever is on the day: "remove all of Thursday".
Task<std::expected<QList<CalendarEntry>, DeedOutcome>>
CalendarSkill::entries(deed::RemoveEntry wish) {
    constexpr V::Phrase all[] = {"tutti", "tutte", "tutto", "all", "every", "everything"};
    const auto day = wish.day ? When::of(*wish.day, clock_.now()) : std::nullopt;
    const Request name(wish.name);
    auto entries = co_await service_.entries();
    if (entries && day && day->day && name.words().prefix(all) > 0) {
        entries->removeIf([&](const CalendarEntry &one) {
            return !one.start || one.start->date() != *day->day || one.isOnlyRead ||
                   one.isRepeated || one.isReminder != (wish.kind == EntryKind::reminder);
        });
        if (!entries->isEmpty())
            co_return *entries;
    }
    const auto entry = co_await this->entry(wish.kind, wish.name, wish.day);
    if (!entry)
        co_return std::unexpected(entry.error());
    co_return QList{*entry};
}

Task<CalendarSkill::Question> CalendarSkill::question(deed::RemoveEntry wish, bool isDoubtful) {
    const auto entries = co_await this->entries(wish);
    if (!entries)
        co_return std::unexpected(entries.error());
    const QString names = visible(named(*entries));
    if (std::ranges::any_of(*entries, &CalendarEntry::isRepeated))
        co_return localized("Si ripete: tolgo tutte le volte? ",
                            "It repeats: shall I remove all of them? ") +
            names;
    if (!std::ranges::all_of(*entries, &CalendarEntry::isOwn))
        co_return localized("L'ha segnato un altro programma: lo tolgo? ",
                            "Another program has added it: shall I remove it? ") +
            names;
    co_return isDoubtful
        ? std::optional(localized("Tolgo «%1»?", "Remove “%1”?").arg(names.chopped(1)))
        : std::nullopt;
}

Task<CalendarSkill::Question> CalendarSkill::question(deed::ChangeEntry wish, bool isDoubtful) {
    const auto when = When::of(wish.change, clock_.now());
    if (!when)
        co_return std::unexpected(io_.failed(unclearDate()));
    const auto entry = co_await this->entry(wish.kind, wish.name, wish.day, when->day);
    if (!entry)
        co_return std::unexpected(entry.error());
    if (entry->isRepeated)
        co_return std::unexpected(
            io_.failed(localized("«%1» si ripete: spostalo nel tuo calendario.",
                                 "“%1” repeats: please move it in your calendar.")
                           .arg(entry->title)));
    if (!entry->isOwn)
        co_return localized("L'ha segnato un altro programma: lo sposto? ",
                            "Another program has added it: shall I move it? ") +
            visible(CalendarTexts::entry(*entry, today()));
    co_return isDoubtful ? std::optional(visible(
                               CalendarTexts::change(*entry, *moved(*entry, *when).start, today())))
                         : std::nullopt;
}

/// What isn't named stays.
CalendarEntry CalendarSkill::moved(CalendarEntry entry, When when) const {
    if (entry.start && !when.day)
        when.day = entry.start->date();
    if (entry.start && !entry.isAllDay)
        when = {when.day, when.time ? when.timeNear(entry.start->time()) : entry.start->time()};
    if (entry.isAllDay && when.time)
        entry.minutes = 60;
    entry.isAllDay = entry.isAllDay && !when.time;
    entry.start = entry.isAllDay ? when.day->startOfDay() : dueMoment(when, clock_.now());
    return entry;
}

Task<DeedOutcome> CalendarSkill::perform(deed::ChangeEntry wish, Announce) {
    const auto when = When::of(wish.change, clock_.now());
    if (!when)
        co_return io_.failed(unclearDate());
    const auto entry = co_await this->entry(wish.kind, wish.name, wish.day, when->day);
    if (!entry)
        co_return entry.error();
    co_return co_await move(moved(*entry, *when));
}

Task<DeedOutcome> CalendarSkill::move(CalendarEntry entry) {
    co_return finished(co_await service_.move(entry),
                       localized("Spostato: ", "Moved: ") + CalendarTexts::entry(entry, today()),
                       "calendar", Announce::yes, changing(entry));
}

Task<DeedOutcome> CalendarSkill::rename(CalendarEntry entry) {
    co_return finished(co_await service_.rename(entry),
                       localized("Ora è: ", "It's now: ") + CalendarTexts::entry(entry, today()),
                       "calendar", Announce::yes, changing(entry));
}

/// Of several with the same name the next: last year's dentist is hardly meant. `likelyDay` goes
/// before that, and only what is on the named day is meant at all.
Task<std::expected<CalendarEntry, DeedOutcome>>
CalendarSkill::entry(EntryKind kind, QString name, std::optional<QString> day,
                     std::optional<QDate> likelyDay) {
    auto entries = co_await service_.entries();
    if (!entries)
        co_return std::unexpected(io_.failed(noAccess()));
    const auto named = day ? When::of(*day, clock_.now()) : std::nullopt;
    if (day && !named)
        co_return std::unexpected(io_.failed(unclearDate()));
    const auto isMeant = [&](const CalendarEntry &one) {
        return !named || !named->day || dayOf(one) == *named->day || one.isRepeated;
    };
    const auto rank = [&](const CalendarEntry &one) {
        const bool isPast = !one.isRepeated && dayOf(one).isValid() && dayOf(one) < today();
        return std::tuple(!isMeant(one), dayOf(one) != likelyDay, isPast,
                          one.start ? one.start->toSecsSinceEpoch() : 0);
    };
    entries->removeIf(
        [&](const CalendarEntry &one) { return one.isReminder != (kind == EntryKind::reminder); });
    std::ranges::sort(*entries, {}, rank);
    QStringList titles;
    for (const CalendarEntry &one : *entries)
        titles += one.title;
    const auto best = bestName(name, titles, 0.7);
    if (!best)
        co_return std::unexpected(io_.failed(
            localized("Non trovo «%1» nel tuo calendario.", "I can't find “%1” on your calendar.")
                .arg(name),
            Error::Code::notFound));
    const CalendarEntry &entry = entries->at(*best);
    if (!isMeant(entry))
        co_return std::unexpected(io_.failed(
            localized("Per %1 non trovo «%2», ma c'è: %3",
                      "There's no “%2” for %1, but there is: %3")
                .arg(CalendarFormatting::relativeDay(*named->day, today(), userLanguage()), name,
                     CalendarTexts::entry(entry, today())),
            Error::Code::notFound));
    if (entry.isOnlyRead)
        co_return std::unexpected(io_.failed(onlyRead(entry.title), Error::Code::refused));
    co_return entry;
}

DeedOutcome CalendarSkill::finished(const CalendarService::Changed &change, const QString &text,
                                    const QString &symbol, Announce announce,
                                    const History::Changeable &changeable) {
    if (!change)
        return io_.failed(noAccess());
    note({*change}, text, changeable);
    checkReminders();
    return io_.done(text, symbol, announce);
}

void CalendarSkill::note(const QList<CalendarChange> &changes, const QString &about,
                         const History::Changeable &changeable) {
    io_.history().add(
        {History::Kind::deed, about, [this, changes] { return takeBack(changes); }, changeable});
}

Task<Result<>> CalendarSkill::takeBack(QList<CalendarChange> changes) {
    Result<> isBack;
    for (const CalendarChange &change : std::as_const(changes))
        if (const Result<> one = co_await service_.takeBack(change); !one)
            isBack = one;
    checkReminders();
    co_return isBack ? isBack : failure(Error::Code::refused, noAccess());
}

/// "No, at eight", "no, the dentist": what isn't named stays.
History::Changeable CalendarSkill::changing(const CalendarEntry &entry) {
    return {{whenOf(entry), entry.title}, [this, entry](const DeedValue &wanted) {
                if (const auto *when = std::get_if<When>(&wanted))
                    return move(moved(entry, *when));
                CalendarEntry renamed = entry;
                renamed.title = std::get<QString>(wanted);
                return rename(renamed);
            }};
}

} // namespace vebo
