/*
 * Holds a deed against the user's own words and against what exists already. The main check goes
 * through its objections in a fixed order and returns the first that applies as a localized
 * sentence, or an empty string if there is none. Its last objection is that a thing of this kind
 * and name was made before, which can also be asked for by itself. A separate check tells whether
 * the words speak against the deed altogether.
 */
#include "assistant/turns/doubts.h"

#include "assistant/services.h"
#include "assistant/turns/deed_performer.h"
#include "assistant/turns/deed_question.h"
#include "assistant/turns/likely_meaning.h"
#include "assistant/turns/telling.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/day_phrase.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/own_words.h"
#include "language/second_thought.h"
#include "language/text_normalizer.h"
#include "language/time_shift.h"

namespace vebo {

bool isUnwanted(const Deed &deed, const QString &said, const QDateTime &now) {
    const OwnWords own(said);
    // Keeping the named thing is enough. Words that merely point, like "one", count only if
    // nothing in the same words asks to end something, since that may be meant for the very thing
    // pointed at.
    if (isOneOf<deed::RemoveEntry, deed::CancelTimer, deed::CompleteReminder>(deed))
        return own.keep(tellingOf(deed).name) ||
               (own.keep({}, "one|quella|quello") && !own.tell(Aim::end)); // "leave the second one"
    return isOneOf<deed::AddEvent, deed::AddReminder, deed::Alarm, deed::Timer>(deed) &&
           own.forbid(questionFor(deed, now)) && !DurationParser::clockTime(said);
}

QString formerOf(const Deed &deed, const RouteHints &hints, const Services &services) {
    const Request request(hints.utterance);
    if (SecondThought::wantsOneMore(request.wish()) ||
        !isOneOf<deed::AddEvent, deed::AddReminder, deed::Alarm, deed::Timer>(deed))
        return {};
    // nameIn() needs a deed it may change, so the name is read from a copy, which has to live as
    // long as the pointer.
    Deed copy = deed;
    const QString *const name = nameIn(copy);
    const auto *former = services.history.lastOf(int(deed.index()), name ? *name : QString());
    // Only what is older than the last question counts. With that question at 6, an entry numbered
    // 5 is a former one, while 7 came after it and may belong to the present request.
    return former && former->number < services.history.last(History::Kind::question) ? former->about
                                                                                     : QString();
}

/// "An hour later" isn't for an alarm that would ring earlier, nor "Monday" for tomorrow's.
static bool isForOtherTime(const Deed &deed, const QString &said, const Services &services) {
    const TimerFinder &timers = services.timers.finder();
    const auto *const changed = std::get_if<deed::ChangeAlarm>(&deed);
    const auto *const ended = std::get_if<deed::CancelTimer>(&deed);
    // Only changed alarms and cancelled timers are compared; for other deeds both pointers are
    // null and the answer is false.
    return (changed && timers.isOther(*changed, said)) || (ended && timers.isOther(*ended, said));
}

QString doubtAbout(const Deed &deed, const RouteHints &hints, const Services &services) {
    const QString said = hints.said();
    const QDateTime now = services.clock.now();
    const Request request(hints.utterance);
    const auto *const change = std::get_if<deed::ChangeEntry>(&deed);
    const auto when = When::of(tellingOf(deed).moment, now);
    // A reminder may rightly get a time the user hasn't said, if it follows from a notice given in
    // an earlier request. The present words alone would seem to contradict it.
    const bool movesAlong = // "remind me two hours before", and then "mass begins at half past ten"
        change && change->kind == EntryKind::reminder &&
        std::ranges::any_of(
            services.history.lately({History::Kind::request, History::Kind::question}),
            Consent::isBesideOther);
    if ((!movesAlong && Consent::contradicts(said, tellingOf(deed), now)) ||
        isForOtherTime(deed, said, services))
        return localized("l'utente ha detto un altro momento o un'altra durata%1",
                         "the user has said another day, hour or length%1")
            .arg(DayPhrase::onlyDay(said, now.date())
                     .transform([](const QDate &day) { return ": " + day.toString(Qt::ISODate); })
                     .value_or(QString()));
    const auto *const event = std::get_if<deed::AddEvent>(&deed);
    // Monday 14:00 to Friday 22:00 as one event makes 4 * 1440 + 480 = 6240 minutes, well above
    // the 1440 of a day. Exactly one day passes, and so do long events without a time.
    if (event && event->minutes > 24 * 60 && when && when->time) // "monday to friday, 2 to 10"
        return localized("durerebbe giorni senza pause: forse è un evento per ogni giorno",
                         "it would last for days without a break: it may be one event a day");
    if (change && change->kind == EntryKind::event && !change->isName &&
        SecondThought::wantsOneMore(request.wish()))
        return localized("l'utente ne vuole un altro, oltre a questo",
                         "the user wants another one, beside this");
    const auto shift = TimeShift::of(said);
    // "An hour before" may shift the notice or the event itself; only a shift of notice speaks
    // against changing the event. A mere renaming is left alone.
    if (change && change->kind == EntryKind::event && !change->isName && shift && shift->isOfNotice)
        return localized("l'utente vuole essere avvisato prima, non spostarlo",
                         "the user wants to be told before it, and not to move it");
    const auto *const forget = std::get_if<deed::Forget>(&deed);
    // With no facts at all there is nothing to offer the brain instead, so no doubt is raised.
    if (const QStringList facts = services.memory.texts();
        forget && !facts.isEmpty() && !services.memory.knows(*forget))
        return localized("non è tra le cose ricordate: %1", "that isn't among the facts: %1")
            .arg(facts.join("; "));
    if (const QString former = formerOf(deed, hints, services); !former.isEmpty())
        return localized("c'è già «%1»: forse l'utente vuole cambiare quello",
                         "there is “%1” already: the user may want that to be different")
            .arg(former);
    return {};
}

} // namespace vebo
