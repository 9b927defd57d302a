#include "assistant/turns/deed_requests.h"

#include "assistant/services.h"
#include "assistant/turns/deed_question.h"
#include "assistant/turns/telling.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/second_thought.h"
#include "language/vocabulary/matters.h"
#include "model/state/music_state.h"
#include "skills/best_name.h"

namespace vebo {

/// "Leave it in there", "don't set any alarm": a brain may take any words for a wish. Whoever names
/// an hour along with a "not" may want it after all.
static bool isUnwanted(const Deed &deed, const QString &said, const QDateTime &now) {
    const OwnWords own(said);
    if (isOneOf<deed::RemoveEntry, deed::CancelTimer, deed::CompleteReminder>(deed))
        return (own.keep(tellingOf(deed).name) && !own.want(Aim::end, tellingOf(deed).name)) ||
               (own.keep({}, "one|quella|quello") && !own.tell(Aim::end)); // "leave the second one"
    return isOneOf<deed::AddEvent, deed::AddReminder, deed::Alarm, deed::Timer>(deed) &&
           own.forbid(questionFor(deed, now)) && !DurationParser::clockTime(said);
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
        if (isUnwanted(deed, order.hints.utterance, services_.clock.now())) {
            const QString stays = localized("Ok, resta com'è.", "Okay, it stays as it is.");
            services_.io.speak(stays, SpeechKind::answer);
            co_return DeedOutcome{.text = stays, .kind = DeedOutcome::Kind::refused};
        }
        const auto doubt = examine(deed, order);
        const auto question = co_await questionBefore(deed, doubt);
        if (!question)
            co_return question.error();
        if (*question)
            co_return putOff(**question, deed, order);
        if (isWaiting(order) && effectOf(deed) != Effect::none)
            co_return putOff({}, deed, order);
    }
    if (const auto *forget = std::get_if<deed::Forget>(&deed))
        if (const auto fact = services_.memory.doubtful(*forget))
            co_return putOff(questionFor(deed::Forget{*fact}, services_.clock.now()),
                             deed::Forget{*fact}, order);
    const bool isNext = turn_ != order.hints.turn;
    if (effectOf(deed) != Effect::none)
        turn_ = order.hints.turn;
    const QString &agreedTo = order.hints.agreedTo;
    const QString wanted = agreedTo.isEmpty() ? order.hints.said() : Offer::proposalIn(agreedTo);
    const auto *former = order.isByBrain && isNext ? formerOf(deed, wanted) : nullptr;
    const QDateTime now = services_.clock.now();
    if (const auto changes = former
                                 ? differences(former->changeable.values, valuesOf(deed, now), now)
                                 : QList<DeedValue>();
        !changes.isEmpty()) {
        const QString before = former->about;
        const bool isNamed =
            !former->thing.isEmpty() || SecondThought::correctsLast(order.hints.said());
        const DeedOutcome outcome = co_await services_.history.change(former->number, changes);
        if (outcome.kind == DeedOutcome::Kind::done && !isNamed)
            services_.io.speak(localized("Annullato: «%1»", "Undone: “%1”").arg(before),
                               SpeechKind::answer);
        co_return outcome;
    }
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

/// A brain makes anew what the user only wants to be different: "no, the milk", "too early, at 8".
const History::Entry *DeedRequests::formerOf(Deed deed, const QString &said) const {
    const QString *const given = nameIn(deed);
    const QString name = given ? *given : QString();
    const auto *last = services_.history.newest({History::Kind::deed}, History::aWhile);
    const auto *same = services_.history.lastOf(int(deed.index()), name);
    const bool isLast = last && last->undo && last->sort == int(deed.index());
    if (isLast && SecondThought::correctsLast(said) &&
        (name.isEmpty() || last->isRemoval() || OwnWords(name).tellOf(last->thing) ||
         OwnWords(last->thing).tellOf(name)))
        return last;
    return isOneOf<deed::AddEvent, deed::AddReminder, deed::Alarm, deed::Timer>(deed) && same &&
                   changesFormer(said, same->thing, same == last)
               ? same
               : nullptr;
}

/// "Same again next week": the event that was just added stays, whatever a brain makes of it.
std::optional<deed::AddEvent> DeedRequests::anotherEvent(const deed::ChangeEntry &change,
                                                         const QString &said) const {
    const Request request(said);
    const QDateTime now = services_.clock.now();
    const auto when = When::of(change.change, now);
    const auto *added = services_.history.lastOf(int(Deed(deed::AddEvent{}).index()), change.name);
    if (change.kind != EntryKind::event || change.isName || !when || !when->day || !added ||
        !SecondThought::wantsOneMore(request.wish()) || DeedWish::of(said) == DeedWish::order)
        return std::nullopt;
    When start = *when;
    for (const DeedValue &value : added->changeable.values)
        if (const auto *before = std::get_if<When>(&value); before && !start.time)
            start.time = before->time;
    return deed::AddEvent{added->thing, start.text(), change.minutes};
}

/// What a brain mixes up or leaves open, each skill finds in the user's own words.
void DeedRequests::settle(Deed &deed, const QString &said) const {
    if (const auto *entry = std::get_if<deed::RemoveEntry>(&deed);
        entry && entry->kind == EntryKind::reminder &&
        services_.timers.finder().isNamed(entry->name))
        deed = deed::CancelTimer{{}, QString(entry->name)};
    if (const auto *change = std::get_if<deed::ChangeEntry>(&deed))
        if (auto another = anotherEvent(*change, said))
            deed = *std::move(another);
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
            .before = order.hints.before,
            .heard = services_.history.lastSpeech(),
            .hasRead = !order.read.isEmpty(),
            .read = order.read,
            .isAnother = turn_ == order.hints.turn,
            .now = services_.clock.now()};
}

bool DeedRequests::isDoubtful(const Deed &deed, const DeedOrder &order) const {
    Consent::Wish wish = wishIn(order);
    wish.mayBeMisled = wish.hasRead = true;
    wish.read.clear();
    return Consent::question(deed, wish).has_value();
}

std::optional<QString> DeedRequests::examine(Deed &deed, DeedOrder &order) {
    settle(deed, order.hints.said());
    const Consent::Wish wish = wishIn(order);
    Consent::keepToOwnWords(deed, wish);
    return Consent::question(deed, wish);
}

/// Only the calendar knows what a change would replace, and only the timers which would go.
Task<CalendarSkill::Question> DeedRequests::questionBefore(Deed deed,
                                                           std::optional<QString> doubt) {
    if (const auto *removed = std::get_if<deed::RemoveEntry>(&deed);
        removed && removed->kind != EntryKind::note)
        co_return co_await services_.calendar.question(*removed, doubt.has_value());
    if (const auto *changed = std::get_if<deed::ChangeEntry>(&deed);
        changed && changed->kind != EntryKind::note)
        co_return co_await services_.calendar.question(*changed, doubt);
    if (const auto *timer = std::get_if<deed::CancelTimer>(&deed); timer && doubt) {
        const QString names = services_.timers.namesOf(*timer);
        co_return names.isEmpty()
            ? std::nullopt
            : std::optional(localized("Annullo %1?", "Cancel %1?").arg(names));
    }
    co_return doubt;
}

bool DeedRequests::isWaiting(const DeedOrder &order) const {
    return putOff_.request == order.hints.turn && services_.confirmations.isOpen();
}

DeedOutcome DeedRequests::putOff(const QString &question, const Deed &deed,
                                 const DeedOrder &order) {
    if (!services_.confirmations.isOpen() || order.hints.turn > putOff_.lastRequest)
        putOff_ = {.lastRequest = services_.turn.turn};
    putOff_.request = order.hints.turn;
    if (!putOff_.deeds.contains(deed))
        putOff_.deeds.append(deed);
    if (!question.isEmpty() && !putOff_.questions.contains(question)) {
        putOff_.questions.append(question);
        services_.confirmations.requestYes(
            putOff_.questions.join(' '),
            [=, this] { return doAfterAll(std::exchange(putOff_.deeds, {}), order); }, nullptr);
    }
    return {.text = question.isEmpty() ? "not done yet: it follows once the user has said yes"
                                       : "not done yet, the user was asked: " + question,
            .kind = DeedOutcome::Kind::askedBack};
}

/// What a brain would have told the user, Vebo tells now.
Task<> DeedRequests::doAfterAll(QList<Deed> deeds, DeedOrder order) {
    order.isByBrain = false;
    order.announce = Announce::yes;
    for (const Deed &deed : std::as_const(deeds))
        co_await performer_.perform(deed, order);
}

} // namespace vebo
