/*
 * Tidies the calls of a brain before they are carried out. withJoinedCalls() merges neighbours of
 * which one ends a thing and the other makes it anew, and leaves it to the timers, memory, notes
 * and calendar to say whether they belong together. withoutDoubles() drops what was done already
 * or is asked for twice, comparing deeds as a whole or by the values they state. Actions without a
 * deed pass through both untouched.
 */
#include "assistant/turns/wanted_calls.h"

#include "assistant/services.h"
#include "assistant/turns/deed_performer.h"
#include "assistant/turns/telling.h"
#include "base/one_of.h"
#include "language/correction.h"

namespace vebo {

namespace {

template <typename Ended, typename Made>
std::optional<Deed> changeBy(const Deed &one, const Deed &other, const auto &skill) {
    // get_if gives null for another kind, so a pair that doesn't fit is no error but simply no
    // change.
    const auto *ended = std::get_if<Ended>(&one);
    const auto *made = std::get_if<Made>(&other);
    const auto change = ended && made ? skill.changeBy(*ended, *made) : std::nullopt;
    return change ? std::optional<Deed>(*change) : std::nullopt;
}

// The first argument must be the one that ends something; the caller tries both orders. A removed
// entry fits three pairs, and what was made decides between them.
std::optional<Deed> changeBy(const Deed &ended, const Deed &made, const Services &services) {
    const auto &timers = services.timers.finder();
    if (const auto timer = changeBy<deed::CancelTimer, deed::Timer>(ended, made, timers))
        return timer;
    if (const auto alarm = changeBy<deed::CancelTimer, deed::Alarm>(ended, made, timers))
        return alarm;
    if (const auto fact = changeBy<deed::Forget, deed::Remember>(ended, made, services.memory))
        return fact;
    const auto &calendar = services.calendar;
    if (const auto line =
            changeBy<deed::RemoveEntry, deed::ChangeEntry>(ended, made, services.notes))
        return line;
    const auto event = changeBy<deed::RemoveEntry, deed::AddEvent>(ended, made, calendar);
    return event ? event : changeBy<deed::RemoveEntry, deed::AddReminder>(ended, made, calendar);
}

/// What it says of the thing that it makes, or which it removes
QList<DeedValue> valuesOf(Deed deed, const QDateTime &now) {
    QList<DeedValue> values;
    const auto add = [&](const std::optional<QString> &when) {
        // A time that is missing or can't be read adds no value, and the rest is still compared.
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
        // These state nothing but what they are about, so the name is the whole list and nameIn()
        // isn't asked.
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
        // No values means that isSame() fails, so such deeds are repeated only if they are equal
        // in full.
        return {};
    }
    if (const QString *name = nameIn(deed))
        values += FreeText{*name};
    return values;
}

/// Whether it makes nothing that the other hasn't made: what it says of its thing is the same.
bool isSame(const Deed &wanted, const Deed &done, const QDateTime &now) {
    const QList<DeedValue> values = valuesOf(wanted, now), before = valuesOf(done, now);
    // Deeds of different kinds are never the same, even with equal values. Two empty lists would
    // show no differences either, hence the checks before that.
    return wanted.index() == done.index() && !values.isEmpty() && !before.isEmpty() &&
           differences(before, values, now).isEmpty();
}

} // namespace

QList<BrainAction> withJoinedCalls(QList<BrainAction> actions, const Services &services) {
    // Only neighbours are joined: with another deed or an action without one in between, both
    // calls stay.
    for (qsizetype i = 0; i + 1 < actions.size(); ++i) {
        const auto &one = actions[i].deed, &next = actions[i + 1].deed;
        if (!one || !next)
            continue;
        auto change = changeBy(*one, *next, services);
        if (!change)
            change = changeBy(*next, *one, services);
        if (!change)
            continue;
        actions[i].deed = change;
        // The text of both calls is kept, and must be taken before the second action goes.
        actions[i].call += actions[i + 1].call;
        actions.removeAt(i + 1);
        // The joined action is looked at again with its new neighbour, so a removal, a new event
        // and a further change can end as one.
        --i;
    }
    return actions;
}

QList<BrainAction> withoutDoubles(QList<BrainAction> actions, const QList<BrainAction> &done,
                                  const QDateTime &now) {
    // From the end, so that a removal doesn't shift what is still to be looked at, and of two
    // equal calls the first stays.
    for (qsizetype last = actions.size() - 1; last >= 0; --last) {
        auto deed = actions[last].deed;
        if (!deed)
            continue;
        const bool isWork = isOneOf<deed::AgentTask>(*deed); // which is all that the user has said
        // For an agent's task the earlier calls of this same list count too, and one such task
        // rules out any other, whatever it says.
        const QList<BrainAction> before = isWork ? done + actions.first(last) : done;
        const bool isRepeated = std::ranges::any_of(before, [&](const BrainAction &one) {
            return one.deed && (one.deed == deed || isSame(*deed, *one.deed, now) ||
                                (isWork && isOneOf<deed::AgentTask>(*one.deed)));
        });
        // Within the list only alarms and deeds with a name can be doubles. Two equal steps of the
        // volume have neither and both stay.
        const bool mayBeDouble = isOneOf<deed::Alarm>(*deed) || nameIn(*deed);
        if (isRepeated ||
            (mayBeDouble && std::ranges::count(actions.first(last), deed, &BrainAction::deed) > 0))
            actions.removeAt(last);
    }
    return actions;
}

} // namespace vebo
