#include "skills/calendar/entry_finder.h"

#include "base/text.h"
#include "language/calendar_formatting.h"
#include "language/own_words.h"
#include "language/spoken_moments.h"
#include "language/when.h"
#include "language/which.h"
#include "language/words.h"
#include "skills/best_name.h"
#include "skills/calendar/calendar_texts.h"
#include "skills/calendar/entry_time.h"

namespace vebo {

static QString onlyRead(const QString &title) {
    return localized("«%1» è di KOrganizer, che posso solo leggere: cambialo lì.",
                     "“%1” is KOrganizer's, which I can only read: please change it there.")
        .arg(title);
}

/// "Meeting" may be each of several.
static bool isCalled(const CalendarEntry &one, const QString &name, const CalendarEntry &best) {
    const bool isExact = name.compare(best.title, Qt::CaseInsensitive) == 0;
    return isExact ? one.title.compare(name, Qt::CaseInsensitive) == 0
                   : bestName(name, {one.title}, 0.7).has_value();
}

Task<EntryFinder::Found<QList<CalendarEntry>>> EntryFinder::called(EntryKind kind, QString name,
                                                                   std::optional<QString> day,
                                                                   std::optional<QDate> likelyDay) {
    const QDate today = clock_.now().date();
    auto entries = co_await service_.entries();
    if (!entries)
        co_return std::unexpected(io_.failed(CalendarTexts::noAccess()));
    const auto named = day ? When::of(*day, clock_.now()) : std::nullopt;
    if (day && !named)
        co_return std::unexpected(io_.failed(CalendarTexts::unclearDate()));
    const auto isMeant = [&](const CalendarEntry &one) {
        return !named || !named->day || one.day() == *named->day || one.isRepeated;
    };
    if (named && named->day)
        likelyDay = named->day;
    const auto rank = [&](const CalendarEntry &one) {
        const bool isPast = !one.isRepeated && one.day().isValid() && one.day() < today;
        return std::tuple(!isMeant(one), one.day() != likelyDay, isPast,
                          one.start ? one.start->toSecsSinceEpoch() : 0);
    };
    // Brains take a reminder for an event, and the other way round.
    const auto isOfKind = [&](const CalendarEntry &one) {
        return one.isReminder == (kind == EntryKind::reminder);
    };
    const auto isNamed = [&](bool ofKind) {
        return std::ranges::any_of(*entries, [&](const CalendarEntry &one) {
            return isOfKind(one) == ofKind && bestName(name, {one.title}, 0.7);
        });
    };
    const bool isOther = !isNamed(true) && isNamed(false);
    entries->removeIf([&](const CalendarEntry &one) { return isOfKind(one) == isOther; });
    std::ranges::sort(*entries, {}, rank);
    QStringList titles, likely;
    for (const CalendarEntry &one : *entries) {
        titles += one.title;
        if (likelyDay && one.day() == likelyDay)
            likely += one.title;
    }
    const auto onDay = bestName(name, likely, 0.7); // they stand first
    const auto anyDay = onDay ? onDay : bestName(name, titles, 0.7);
    const auto hour = When::of(withoutKind(name), clock_.now());
    const auto atHour = std::ranges::find_if(*entries, [&](const CalendarEntry &one) { // "my 3pm"
        return hour && hour->time && one.start && !one.isAllDay &&
               (!hour->day || hour->day == one.day()) &&
               hour->timeNear(one.start->time()) == one.start->time();
    });
    const auto best = anyDay                     ? anyDay
                      : atHour != entries->end() ? std::optional(atHour - entries->begin())
                                                 : nameWithin(name, titles);
    if (!best)
        co_return std::unexpected(io_.failed(
            (kind == EntryKind::reminder
                 ? localized("Non trovo il promemoria «%1».", "I can't find the reminder “%1”.")
                 : localized("Non trovo «%1» nel tuo calendario.",
                             "I can't find “%1” on your calendar."))
                .arg(name),
            Error::Code::notFound));
    const CalendarEntry entry = entries->at(*best);
    if (!isMeant(entry))
        co_return std::unexpected(
            io_.failed(localized("Per %1 non trovo «%2», ma c'è: %3",
                                 "There's no “%2” for %1, but there is: %3")
                           .arg(CalendarFormatting::relativeDay(*named->day, today, userLanguage()),
                                name, CalendarTexts::entry(entry, today)),
                       Error::Code::notFound));
    if (entry.isOnlyRead)
        co_return std::unexpected(io_.failed(onlyRead(entry.title), Error::Code::refused));
    const OwnWords said(io_.history().lastRequest()), title(entry.title);
    const auto isSaid = [&](const CalendarEntry &one) { // "the dentist", and not "Leo's dentist"
        return said.hold(one.title) && !said.hold(entry.title) && title.tellOf(one.title);
    };
    entries->removeIf([&](const CalendarEntry &one) {
        const bool isOnlyThere = entry.day() == likelyDay && one.day() != likelyDay;
        return (one.start && one.day() < today) || isOnlyThere ||
               !(isCalled(one, name, entry) || isSaid(one));
    });
    if (entries->size() < 2)
        co_return QList{entry};
    const QDateTime now = clock_.now();
    for (const SpokenMoments &told :
         {SpokenMoments(io_.history().lastRequest(), now, entry.title),
          SpokenMoments(day.value_or(QString()), now), SpokenMoments(name, now, entry.title)})
        *entries = told.toldOf(*entries, &EntryTime::of);
    co_return *entries;
}

Task<EntryFinder::Found<CalendarEntry>> EntryFinder::one(EntryKind kind, QString name,
                                                         std::optional<QString> day,
                                                         std::optional<QDate> likelyDay) {
    const auto entries = co_await called(kind, name, day, likelyDay);
    co_return entries ? which(*entries) : std::unexpected(entries.error());
}

/// The one that the user's own words name best, which was due just now or which was spoken of last;
/// else they are asked.
EntryFinder::Found<CalendarEntry> EntryFinder::which(QList<CalendarEntry> entries) {
    constexpr qsizetype most = 4; // that one can choose from
    constexpr int justNow = 3600;
    const QDateTime now = clock_.now();
    const QString request = io_.history().lastRequest();
    const OwnWords said(request);
    const auto unsaid = [&](const CalendarEntry &one) { return said.addedBy(one.title).size(); };
    const qsizetype fewest = unsaid(*std::ranges::min_element(entries, {}, unsaid));
    entries.removeIf([&](const CalendarEntry &one) { return unsaid(one) > fewest; });
    entries = SpokenMoments(request, now, entries.first().title).toldOf(entries, &EntryTime::of);
    if (const auto *const place = ordinalIn(request); place && place->value <= entries.size())
        return place->value < 0 ? entries.last() : entries[place->value - 1];
    const auto due = std::ranges::find_if(entries.rbegin(), entries.rend(), [&](const auto &one) {
        return one.isReminder && one.start <= now && one.start > now.addSecs(-justNow);
    });
    if (entries.size() == 1 || due != entries.rend())
        return entries.size() == 1 ? entries.first() : *due;
    QStringList names;
    for (const CalendarEntry &one : std::as_const(entries))
        names += CalendarTexts::entry(one, now.date()).chopped(1);
    const QString last = io_.history().doneLast().join('\n');
    const auto isSpokenOf = [&](const QString &name) { return last.contains(name); };
    if (std::ranges::count_if(names, isSpokenOf) == 1)
        return entries[std::ranges::find_if(names, isSpokenOf) - names.begin()];
    names = names.first(std::min(names.size(), most));
    const QString question =
        localized("Quale: %1?", "Which one: %1?").arg(names.join(localized("; o ", "; or ")));
    io_.speakAnswer({question});
    return std::unexpected(DeedOutcome{.text = question, .kind = DeedOutcome::Kind::askedBack});
}

NamedPart EntryFinder::partOf(const CalendarEntry &entry, const QString &name) const {
    return NamedPart::of(entry.title, {io_.history().lastRequest(), name}, !entry.isReminder);
}

/// By a move, "to Friday" says where it goes, and "to eight on Friday" may say where it is.
Task<EntryFinder::Found<CalendarEntry>> EntryFinder::one(deed::ChangeEntry wish, When next) {
    return one(wish.kind, wish.name, wish.day, next.time ? next.day : std::nullopt);
}

Task<EntryFinder::Found<QList<CalendarEntry>>> EntryFinder::all(deed::RemoveEntry wish) {
    constexpr V::Phrase all[] = {"tutti", "tutte", "tutto", "all", "every", "everything"};
    const auto day = wish.day ? When::of(*wish.day, clock_.now()) : std::nullopt;
    const Request name(wish.name);
    auto entries = co_await service_.entries();
    if (entries && day && day->day && name.words().prefix(all) > 0) {
        entries->removeIf([&](const CalendarEntry &entry) {
            return entry.day() != *day->day || entry.isOnlyRead || entry.isRepeated ||
                   entry.isReminder != (wish.kind == EntryKind::reminder);
        });
        if (!entries->isEmpty())
            co_return *entries;
    }
    const auto found = co_await called(wish.kind, wish.name, wish.day, {});
    if (!found || OwnWords(io_.history().lastRequest()).say("entrambi|tutte|tutti|all|both"))
        co_return found;
    const auto one = which(*found);
    co_return one ? Found<QList<CalendarEntry>>(QList{*one}) : std::unexpected(one.error());
}

} // namespace vebo
