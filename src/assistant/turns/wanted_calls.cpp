#include "assistant/turns/wanted_calls.h"

#include "assistant/services.h"
#include "assistant/turns/deed_requests.h"
#include "base/one_of.h"

namespace vebo {

namespace {

template <typename Ended, typename Made>
std::optional<Deed> changeBy(const Deed &one, const Deed &other, const auto &skill) {
    const auto *ended = std::get_if<Ended>(&one);
    const auto *made = std::get_if<Made>(&other);
    const auto change = ended && made ? skill.changeBy(*ended, *made) : std::nullopt;
    return change ? std::optional<Deed>(*change) : std::nullopt;
}

std::optional<Deed> changeBy(const Deed &ended, const Deed &made, const Services &services) {
    const auto &timers = services.timers.finder();
    if (const auto timer = changeBy<deed::CancelTimer, deed::Timer>(ended, made, timers))
        return timer;
    if (const auto alarm = changeBy<deed::CancelTimer, deed::Alarm>(ended, made, timers))
        return alarm;
    const auto &calendar = services.calendar;
    const auto event = changeBy<deed::RemoveEntry, deed::AddEvent>(ended, made, calendar);
    return event ? event : changeBy<deed::RemoveEntry, deed::AddReminder>(ended, made, calendar);
}

} // namespace

QList<BrainAction> withJoinedCalls(QList<BrainAction> actions, const Services &services) {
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
        actions[i].call += actions[i + 1].call;
        actions.removeAt(i + 1);
        --i;
    }
    return actions;
}

QList<BrainAction> withoutDoubles(QList<BrainAction> actions, const QList<BrainAction> &done,
                                  const QDateTime &now) {
    for (qsizetype last = actions.size() - 1; last >= 0; --last) {
        auto deed = actions[last].deed;
        if (!deed)
            continue;
        const bool isRepeated = std::ranges::any_of(done, [&](const BrainAction &one) {
            return one.deed && (one.deed == deed || isSame(*deed, *one.deed, now));
        });
        const bool mayBeDouble = isOneOf<deed::Alarm>(*deed) || nameIn(*deed);
        if (isRepeated ||
            (mayBeDouble && std::ranges::count(actions.first(last), deed, &BrainAction::deed) > 0))
            actions.removeAt(last);
    }
    return actions;
}

} // namespace vebo
