#pragma once

#include "base/one_of.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/time.h"
#include "model/pet_signals.h"
#include "model/skill_io.h"
#include "skills/moment_question.h"
#include "skills/timers/ringing.h"
#include "skills/timers/timer_finder.h"
#include "skills/timers/timer_service.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

class Notices;

/// Timers and alarms: kept over a restart, rung until somebody says "stop".
class TimerSkill {
public:
    TimerSkill(
        SkillIO &io, PetSignals &pet, Notices &notices, OutputVolume &volume,
        std::function<void()> playRing,
        std::function<bool()> hearsSomething = [] { return false; });

    /// Rings at once for what came due while Vebo was off.
    void start();

    /// The same deed, with what it is about: by the call, and where that leaves it open by what the
    /// user has said for it. Or why there is nothing, which the user has been told.
    template <OneOf<deed::CancelTimer, deed::ChangeAlarm, deed::ChangeTimer> Deed>
    std::expected<Deed, DeedOutcome> find(Deed wish, const QString &said) {
        if (!wish.found.identifiers.isEmpty())
            return wish;
        const auto timers = finder_.meantBy(wish, said);
        if (!timers) {
            if (timers.error().kind == DeedOutcome::Kind::askedBack)
                which_.onChosen = [this, wish](const QStringList &chosen) {
                    return ready(performFor(wish, chosen));
                };
            return std::unexpected(timers.error());
        }
        wish.found = {
            textsOf(*timers, [](const VeboTimer &one) { return QString::number(one.id); })};
        const QString names = TimerTexts::names(*timers, clock_.now());
        if constexpr (requires { wish.label; })
            wish.label = names;
        else
            wish.name = names;
        return wish;
    }

    /// With `announce` the confirmation is spoken as well as shown.
    DeedOutcome perform(const deed::Timer &timer, Announce announce);
    DeedOutcome perform(const deed::Alarm &alarm, Announce announce);
    DeedOutcome perform(const deed::ChangeTimer &change, Announce announce);
    DeedOutcome perform(const deed::ChangeAlarm &change, Announce announce);
    DeedOutcome perform(const deed::CancelTimer &meant, Announce announce);
    /// How long each still has to go, of the kind for which the user has asked.
    DeedOutcome status(const QString &asked = {}) const;
    /// False when it isn't there any more.
    bool cancel(int id);
    /// The timers, and no alarm, as the user would call them.
    QStringList running() const;
    void cancelRunning();
    bool isEmpty() const { return service_.timers().isEmpty(); }

    /// True when something rang and is quiet now.
    bool silence() { return ringing_.stop(); }
    /// So lately that "snooze" is for it.
    bool hasRung() const { return !finder_.rung().isEmpty(); }
    /// An alarm that was silenced just now rings again. False when it was none.
    bool ringOn();

private:
    TimerFinder::Timers timersOf(const auto &wish) const {
        return wish.found.identifiers.isEmpty() ? finder_.meantBy(wish, {})
                                                : finder_.there(wish.found);
    }
    /// Those that the user has named when they were asked. A change is to one at a time.
    template <typename Deed>
    DeedOutcome performFor(Deed wish, QStringList chosen) {
        DeedOutcome outcome;
        while (!chosen.isEmpty()) {
            const bool isOne = !std::is_same_v<Deed, deed::CancelTimer>;
            wish.found = {isOne ? QStringList{chosen.takeFirst()} : std::exchange(chosen, {})};
            outcome = perform(wish, Announce::yes);
        }
        return outcome;
    }
    void fire(const VeboTimer &timer);
    History::Changeable changing(const VeboTimer &timer);
    std::optional<QDate> dayOf(const VeboTimer &alarm) const;
    DeedOutcome ringAgain(QList<VeboTimer> timers, int seconds);
    VeboTimer add(const VeboTimer &timer);
    void note(const VeboTimer &timer, const QString &about, const QList<VeboTimer> &replaced = {});
    void note(const QString &about, int added, const QList<VeboTimer> &removed,
              const History::Changeable &changeable = {}, const History::Again &again = {});
    DeedOutcome correct(VeboTimer timer, const DeedValue &wanted);
    DeedOutcome replace(const VeboTimer &before, const VeboTimer &after, const QString &told);
    DeedOutcome cancel(const QList<VeboTimer> &timers);
    void remove(QList<VeboTimer> timers);
    DeedOutcome tell(const QString &text, const QList<VeboTimer> &about,
                     Announce announce = Announce::yes, const QString &warning = {});

    SkillIO &io_;
    Clock &clock_;
    PetSignals &pet_;
    Notices &notices_;
    OutputVolume &volume_;
    Ringing ringing_;
    int withoutDay_ = 0; ///< the last alarm, if nobody has named its day
    TimerService service_;
    WhichQuestion which_;
    TimerFinder finder_;
    MomentQuestion question_;
};

} // namespace vebo
