#include "skills/timers/timer_skill.h"

#include "base/text.h"
#include "skills/best_name.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

namespace {

QString symbol(VeboTimer::Kind kind) {
    return kind == VeboTimer::Kind::alarm ? "alarm.fill" : "timer";
}

} // namespace

TimerSkill::TimerSkill(SkillIO &io, Clock &clock, PetSignals &pet, std::function<void()> playRing)
    : io_(io)
    , clock_(clock)
    , pet_(pet)
    , ringing_(io.model(), clock, std::move(playRing))
    , service_(clock) {
    service_.onChange = [this] { io_.model().setTimers(service_.timers()); };
    service_.onFire = [this](const VeboTimer &timer) { fire(timer); };
}

void TimerSkill::start() {
    service_.start();
}

void TimerSkill::fire(const VeboTimer &timer) {
    const QString text = TimerTexts::fired(timer, clock_.now());
    ringing_.start();
    io_.model().showToast({.text = text, .symbol = symbol(timer.kind)}, 10s);
    pet_.send({.kind = PetEventKind::timer});
    io_.speak(text, SpeechKind::status);
}

ToolOutcome TimerSkill::handle(const TimerRequest &request, Announce announce) {
    return std::visit([&](const auto &one) { return perform(one, announce); }, request);
}

ToolOutcome TimerSkill::perform(const StartTimer &request, Announce announce) {
    service_.startTimer(request.seconds, request.label);
    io_.confirm(TimerTexts::started(request.seconds), "timer", announce);
    return {"timer started"};
}

ToolOutcome TimerSkill::perform(const SetAlarm &request, Announce announce) {
    const VeboTimer alarm = service_.setAlarm(QTime(request.hour, request.minute), request.label);
    io_.confirm(TimerTexts::alarmSet(alarm), "alarm.fill", announce);
    return {"alarm set"};
}

ToolOutcome TimerSkill::perform(const CancelTimers &request, Announce announce) {
    const auto cancelled = [&] {
        io_.confirm(localized("Annullato.", "Cancelled."), "timer", announce);
        return ToolOutcome{"cancelled"};
    };
    if (!request.label && silence())
        return cancelled(); // the one that rings is meant, not those that still run
    QList<VeboTimer> meant = service_.timers();
    meant.removeIf(
        [&](const VeboTimer &timer) { return request.kind && timer.kind != *request.kind; });
    if (request.label) {
        QStringList labels;
        for (const VeboTimer &timer : meant)
            labels += timer.label.value_or(QString());
        const auto best = bestName(*request.label, labels, 0.7);
        meant = best ? QList{meant[*best]} : QList<VeboTimer>();
    }
    if (meant.isEmpty()) {
        io_.confirm(localized("Non c'è niente da annullare.", "There's nothing to cancel."),
                    "timer", announce);
        return {"nothing to cancel"};
    }
    service_.cancel([&](const VeboTimer &timer) { return meant.contains(timer); });
    return cancelled();
}

ToolOutcome TimerSkill::perform(const AskTimers &, Announce announce) {
    const QString text = TimerTexts::left(service_.timers(), clock_.now());
    if (announce == Announce::no)
        return {text, text};
    io_.confirm(text, "timer", Announce::yes);
    return {"said"};
}

void TimerSkill::cancel(int id) {
    service_.cancel([&](const VeboTimer &timer) { return timer.id == id; });
}

} // namespace vebo
