#include "assistant/turns/wanted_calls.h"

#include "assistant/turns/deed_requests.h"
#include "base/one_of.h"
#include "language/correction.h"
#include "language/own_words.h"
#include "skills/timers/timer_skill.h"

namespace vebo {

namespace {

template <typename Case>
const Case *either(const Deed &one, const Deed &other) {
    const Case *found = std::get_if<Case>(&one);
    return found ? found : std::get_if<Case>(&other);
}

std::optional<Deed> changeBy(const Deed &one, const Deed &other, const TimerSkill &timers) {
    const auto *cancelled = either<deed::CancelTimer>(one, other);
    const auto *started = either<deed::Timer>(one, other);
    if (cancelled && started) {
        const auto label = cancelled->label ? cancelled->label : started->label;
        const deed::ChangeTimer change{started->seconds, false, label};
        return label && timers.isNamed(*label) ? std::optional<Deed>(change) : std::nullopt;
    }
    const auto *removed = either<deed::RemoveEntry>(one, other);
    const auto *event = either<deed::AddEvent>(one, other);
    const auto *reminder = either<deed::AddReminder>(one, other);
    const QString title = event ? event->title : reminder ? reminder->title : QString();
    if (!removed || removed->kind == EntryKind::note || !OwnWords(removed->name).tellOf(title))
        return std::nullopt;
    const QString next = event ? event->start : reminder->due.value_or(QString());
    const bool isOtherDay = removed->day && !next.contains(*removed->day);
    return deed::ChangeEntry{.kind = removed->kind,
                             .name = removed->name,
                             .change = next,
                             .day = isOtherDay ? removed->day : std::nullopt,
                             .minutes = event ? event->minutes : std::nullopt};
}

} // namespace

QList<BrainAction> withJoinedCalls(QList<BrainAction> actions, const QString &said,
                                   const TimerSkill &timers) {
    const bool isCorrected = correctsItself(said);
    for (qsizetype i = 0; i + 1 < actions.size(); ++i) {
        const auto &[one, next] = std::tie(actions[i], actions[i + 1]);
        if (!one.deed || !next.deed)
            continue;
        const bool isTakenBack =
            isCorrected && one.deed->index() == next.deed->index() &&
            isOneOf<deed::Alarm, deed::Timer, deed::AddEvent, deed::AddReminder>(*one.deed);
        const auto change = isTakenBack ? next.deed : changeBy(*one.deed, *next.deed, timers);
        if (!change)
            continue;
        actions[i].deed = change;
        actions[i].call += actions[i + 1].call;
        actions.removeAt(i + 1);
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

QList<BrainAction> withoutUnasked(QList<BrainAction> actions, bool isAnswered, bool hasRead,
                                  const std::function<bool(const Deed &)> &isDoubtful) {
    const bool actsToo = std::ranges::any_of(actions, [&](const BrainAction &action) {
        return action.deed && effectOf(*action.deed) != Effect::none && !isDoubtful(*action.deed);
    });
    if (isAnswered || (actsToo && hasRead))
        actions.removeIf(
            [&](const BrainAction &action) { return action.deed && isDoubtful(*action.deed); });
    return actions;
}

} // namespace vebo
