#include "assistant/turns/deed_requests.h"

#include "assistant/services.h"
#include "assistant/turns/deed_question.h"
#include "assistant/turns/likely_meaning.h"
#include "assistant/turns/second_opinion.h"
#include "assistant/turns/telling.h"
#include "assistant/turns/thinking.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/day_phrase.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/second_thought.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/matters.h"
#include "model/state/music_state.h"
#include "skills/best_name.h"

namespace vebo {

bool DeedRequests::isUnwanted(const Deed &deed, const QString &said) const {
    const OwnWords own(said);
    if (isOneOf<deed::RemoveEntry, deed::CancelTimer, deed::CompleteReminder>(deed))
        return (own.keep(tellingOf(deed).name) && !own.want(Aim::end, tellingOf(deed).name)) ||
               (own.keep({}, "one|quella|quello") && !own.tell(Aim::end)); // "leave the second one"
    return isOneOf<deed::AddEvent, deed::AddReminder, deed::Alarm, deed::Timer>(deed) &&
           own.forbid(questionFor(deed, services_.clock.now())) && !DurationParser::clockTime(said);
}

QList<DeedValue> valuesOf(Deed deed, const QDateTime &now) {
    QList<DeedValue> values;
    const auto add = [&](const std::optional<QString> &when) {
        if (const auto read = when ? When::of(*when, now) : std::nullopt)
            values += *read;
    };
    if (const auto *event = std::get_if<deed::AddEvent>(&deed)) {
        add(event->start);
        if (event->minutes.value_or(usualMinutes) != usualMinutes) // else a brain may fill it in
            values += std::chrono::minutes(*event->minutes);
    } else if (const auto *reminder = std::get_if<deed::AddReminder>(&deed)) {
        add(reminder->due);
    } else if (isOneOf<deed::CompleteReminder, deed::RemoveEntry, deed::CancelTimer>(deed)) {
        return {FreeText{tellingOf(deed).name}};
    } else if (const auto *alarm = std::get_if<deed::Alarm>(&deed)) {
        add(QTime(alarm->hour, alarm->minute).toString("HH:mm ") + alarm->day.value_or(""));
    } else if (const auto *timer = std::get_if<deed::Timer>(&deed)) {
        values += std::chrono::seconds(timer->seconds);
    } else if (const auto *note = std::get_if<deed::Note>(&deed)) {
        return {FreeText{note->text}};
    } else if (const auto *change = std::get_if<deed::ChangeEntry>(&deed);
               change && change->kind == EntryKind::note && !change->isName) {
        return {FreeText{change->change}};
    } else if (!isOneOf<deed::Remember>(deed)) {
        return {};
    }
    if (const QString *name = nameIn(deed))
        values += FreeText{*name};
    return values;
}

bool isSame(const Deed &wanted, const Deed &done, const QDateTime &now) {
    const QList<DeedValue> values = valuesOf(wanted, now), before = valuesOf(done, now);
    return wanted.index() == done.index() && !values.isEmpty() && !before.isEmpty() &&
           differences(before, values, now).isEmpty();
}

Task<DeedOutcome> DeedRequests::perform(Deed deed, DeedOrder order) {
    deed = co_await whereItIs(std::move(deed));
    if (order.isByBrain) {
        const auto doubt = examine(deed, order);
        const auto question = co_await questionLeft(deed, doubt, wishIn(order));
        if (!question)
            co_return question.error();
        if (*question)
            co_return waiting_.add(deed, **question, order);
        if (waiting_.isWaiting(order) && effectOf(deed) != Effect::none)
            co_return waiting_.add(deed, {}, order);
    }
    if (const auto *forget = std::get_if<deed::Forget>(&deed))
        if (const auto fact = services_.memory.doubtful(*forget)) {
            const deed::Forget likely{*fact};
            const DeedOutcome asked =
                waiting_.add(likely, questionFor(likely, services_.clock.now()), order);
            if (!order.isByBrain)
                ask();
            co_return asked;
        }
    if (effectOf(deed) != Effect::none)
        turn_ = order.hints.turn;
    co_return co_await performer_.perform(std::move(deed), std::move(order));
}

/// "Forget my reminder about Sue" is about no fact.
Task<Deed> DeedRequests::whereItIs(Deed deed) const {
    const auto *forget = std::get_if<deed::Forget>(&deed);
    if (!forget || services_.memory.knows(*forget))
        co_return deed;
    const QString name = withoutKind(forget->fact.section(u',', 0, 0)); // "…, she rang me"
    std::optional<EntryKind> kind = EntryKind::reminder;
    if (!OwnWords(forget->fact).speakOf(V::called::reminders))
        kind = co_await services_.calendar.kindOf(name);
    co_return services_.timers.finder().isNamed(name) ? Deed(deed::CancelTimer{{}, name})
    : kind                                            ? Deed(deed::RemoveEntry{*kind, name})
                                                      : deed;
}

/// What there is already, when a brain makes a thing of that name for another request.
const History::Entry *DeedRequests::formerOf(Deed deed, const RouteHints &hints) const {
    const Request request(hints.utterance);
    const QString *const name = nameIn(deed);
    return turn_ != hints.turn && !SecondThought::wantsOneMore(request.wish()) &&
                   isOneOf<deed::AddEvent, deed::AddReminder, deed::Alarm, deed::Timer>(deed)
               ? services_.history.lastOf(int(deed.index()), name ? *name : QString())
               : nullptr;
}

/// "At five" is rather in the afternoon.
static bool isInTheNight(const Deed &deed, const QString &said, const QDateTime &now) {
    const auto when = When::of(tellingOf(deed).moment, now);
    const auto own = DurationParser::clockTime(said);
    return isOneOf<deed::AddEvent, deed::AddReminder>(deed) && when && when->time && own &&
           when->time->hour() < 6 && when->time->hour() == own->hour &&
           std::ranges::none_of(
               TextNormalizer::words(said),
               [](const QString &word) { return DurationWords::period(word).has_value(); });
}

/// "Twenty minutes" are no 20 seconds, and neither is "in 20".
static bool isInOtherUnit(const Deed &deed, const QString &said) {
    const auto *const timer = std::get_if<deed::Timer>(&deed);
    const int own = DurationParser::seconds(said).value_or(0), wanted = timer ? timer->seconds : 0;
    const auto isSwapped = [&](int unit) { return own * unit == wanted || wanted * unit == own; };
    return timer && (own == 0 ? wanted < 60 : isSwapped(60) || isSwapped(3600));
}

/// "An hour later" isn't for an alarm that would ring earlier, nor "Monday" for tomorrow's.
static bool isForOtherTime(const Deed &deed, const QString &said, const TimerFinder &timers) {
    const auto *const changed = std::get_if<deed::ChangeAlarm>(&deed);
    const auto *const ended = std::get_if<deed::CancelTimer>(&deed);
    return (changed && timers.isOther(*changed, said)) || (ended && timers.isOther(*ended, said));
}

QString DeedRequests::doubtAbout(const Deed &deed, const RouteHints &hints) const {
    const QString said = hints.said();
    const QDateTime now = services_.clock.now();
    const Request request(hints.utterance);
    const auto *const change = std::get_if<deed::ChangeEntry>(&deed);
    const auto when = When::of(tellingOf(deed).moment, now);
    QString rest = said;
    const auto date = DayPhrase::takeDate(rest, now.date()); // "by the 14th" is in this month
    const bool isOtherMonth =
        when && when->day && date && when->day != date && when->day->day() == date->day();
    if (Consent::contradicts(said, tellingOf(deed), now) || isInTheNight(deed, said, now) ||
        isOtherMonth || isInOtherUnit(deed, said) ||
        isForOtherTime(deed, said, services_.timers.finder()))
        return localized("l'utente ha detto un altro momento o un'altra durata%1",
                         "the user has said another day, hour or length%1")
            .arg(DayPhrase::onlyDay(said, now.date())
                     .transform([](const QDate &day) { return ": " + day.toString(Qt::ISODate); })
                     .value_or(QString()));
    const auto *const event = std::get_if<deed::AddEvent>(&deed);
    if (event && event->minutes > 24 * 60 && when && when->time) // "monday to friday, 2 to 10"
        return localized("durerebbe giorni senza pause: forse è un evento per ogni giorno",
                         "it would last for days without a break: it may be one event a day");
    if (change && change->kind == EntryKind::event && !change->isName &&
        SecondThought::wantsOneMore(request.wish()))
        return localized("l'utente ne vuole un altro, oltre a questo",
                         "the user wants another one, beside this");
    const auto *const forget = std::get_if<deed::Forget>(&deed);
    if (const QStringList facts = services_.memory.texts();
        forget && !facts.isEmpty() && !services_.memory.knows(*forget))
        return localized("non è tra le cose ricordate: %1", "that isn't among the facts: %1")
            .arg(facts.join("; "));
    if (const auto *former = formerOf(deed, hints))
        return localized("c'è già «%1»: forse l'utente vuole cambiare quello",
                         "there is “%1” already: the user may want that to be different")
            .arg(former->about);
    return {};
}

/// What a brain mixes up or leaves open, each skill finds in the user's own words.
void DeedRequests::settle(Deed &deed, const QString &said) const {
    if (const auto *entry = std::get_if<deed::RemoveEntry>(&deed);
        entry && entry->kind == EntryKind::reminder &&
        services_.timers.finder().isNamed(entry->name))
        deed = deed::CancelTimer{{}, QString(entry->name)};
    const auto settledBy = [&](const auto &...skills) {
        const auto by = [&](const auto &skill, auto &one) {
            if constexpr (requires { skill.settle(one, said); })
                skill.settle(one, said);
        };
        std::visit([&](auto &one) { (by(skills, one), ...); }, static_cast<DeedCases &>(deed));
    };
    settledBy(services_.timers.finder(), services_.calendar, services_.notes, services_.files);
}

Consent::Wish DeedRequests::wishIn(const DeedOrder &order) const {
    const auto playing = services_.model.music().nowPlaying();
    const QList<AppWindow> windows = services_.desktop.windows->list();
    const QStringList inFront = windows.isEmpty() ? QStringList() : windows.first().classes;
    return {.mayBeMisled = order.mayBeMisled,
            .said = order.hints.said(),
            .pasted = order.hints.pasted.join('\n'),
            .namesProgram =
                [this](const QString &program, const QString &words) {
                    return services_.commands.isNamed(program, words);
                },
            .agreedTo = order.hints.agreedTo,
            .agreed = order.hints.agreed,
            .told = order.told + services_.memory.rendered(),
            .facts = services_.memory.texts(),
            .beside = order.beside,
            .playing = playing ? playing->line() : QString(),
            .justDone = services_.history.things() + inFront, // "what's that? close it"
            .deeds = services_.history.lately(),
            .before = order.hints.before,
            .heard = services_.history.lastSpeech(),
            .hasRead = !order.read.isEmpty(),
            .read = order.read,
            .now = services_.clock.now()};
}

bool DeedRequests::isDoubtful(const Deed &deed, const DeedOrder &order) const {
    Consent::Wish wish = wishIn(order);
    wish.mayBeMisled = true;
    const Telling telling = tellingOf(deed);
    const bool speaksOfIt = // "tell me when it's ten", "what I need goes on my list"
        OwnWords(wish.said).say(telling.calling) || OwnWords(wish.said).name(telling.name) ||
        (!telling.moment.isEmpty() && DurationParser::clockTime(wish.said));
    wish.hasRead = true;
    wish.read.clear();
    const bool isHarmless = speaksOfIt && effectOf(deed) <= Effect::reversible;
    return !isHarmless && Consent::question(deed, wish).has_value();
}

std::optional<QString> DeedRequests::examine(Deed &deed, DeedOrder &order) {
    settle(deed, order.hints.said());
    const Consent::Wish wish = wishIn(order);
    Consent::keepToOwnWords(deed, wish);
    const bool isOther = wish.hasRead && isForOtherTime(deed, wish.said, services_.timers.finder());
    return isOther ? questionFor(deed, wish.now) : Consent::question(deed, wish);
}

/// What would go or be replaced is told as it is called there, whatever a brain calls it.
Task<CalendarSkill::Question> DeedRequests::questionBefore(Deed deed,
                                                           std::optional<QString> doubt) {
    if (const auto *removed = std::get_if<deed::RemoveEntry>(&deed);
        removed && removed->kind != EntryKind::note)
        co_return co_await services_.calendar.question(*removed, doubt.has_value());
    if (const auto *changed = std::get_if<deed::ChangeEntry>(&deed);
        changed && changed->kind != EntryKind::note)
        co_return co_await services_.calendar.question(*changed, doubt);
    if (const auto *done = std::get_if<deed::CompleteReminder>(&deed))
        co_return co_await services_.calendar.question(*done, doubt.has_value());
    if (const auto *alarm = std::get_if<deed::ChangeAlarm>(&deed); alarm && doubt) {
        deed::ChangeAlarm known = *alarm;
        known.name = services_.timers.namesOf(*alarm);
        co_return known.name->isEmpty() ? std::nullopt
                                        : std::optional(questionFor(known, services_.clock.now()));
    }
    if (const auto *forget = std::get_if<deed::Forget>(&deed); forget && doubt)
        co_return questionFor(deed::Forget{services_.memory.meantBy(*forget)},
                              services_.clock.now());
    if (const auto *timer = std::get_if<deed::CancelTimer>(&deed); timer && doubt) {
        const QString names = services_.timers.namesOf(*timer);
        co_return names.isEmpty()
            ? std::nullopt
            : std::optional(localized("Annullo %1?", "Cancel %1?").arg(names));
    }
    co_return doubt;
}

Task<CalendarSkill::Question> DeedRequests::questionLeft(Deed deed, std::optional<QString> doubt,
                                                         Consent::Wish wish) {
    auto question = co_await questionBefore(deed, std::nullopt);
    if (!question || *question)
        co_return question;
    const bool isJudged = Consent::needsOpinion(deed, wish, doubt.has_value());
    if (isJudged || doubt)
        question = co_await questionBefore(
            deed, isJudged ? doubt.value_or(questionFor(deed, wish.now)) : doubt);
    if (!isJudged || !question || !*question || (*question)->isEmpty())
        co_return question;
    const auto isWanted = co_await opinionOf(**question, wish);
    co_return isWanted.value_or(!doubt) ? std::nullopt : question;
}

Task<bool> DeedRequests::isWanted(QString question, DeedOrder order) {
    const auto isWanted = co_await opinionOf(question, wishIn(order));
    co_return isWanted.value_or(false);
}

Task<std::optional<bool>> DeedRequests::opinionOf(QString question, Consent::Wish wish) {
    const Thinking thinking(services_.model, services_.turn);
    co_return co_await secondOpinion(services_.brains.any, question, wish);
}

} // namespace vebo
