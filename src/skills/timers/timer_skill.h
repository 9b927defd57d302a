#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/time.h"
#include "model/pet_signals.h"
#include "model/questions/question.h"
#include "model/skill_io.h"
#include "skills/timers/ringing.h"
#include "skills/timers/timer_finder.h"
#include "skills/timers/timer_service.h"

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

    /// With `announce` the confirmation is spoken as well as shown.
    /// A brain that changes one starts it anew.
    DeedOutcome perform(const deed::Timer &timer, Announce announce, bool isByBrain = false);
    /// Without a label, the one that ends next.
    DeedOutcome perform(const deed::ChangeTimer &change, Announce announce);
    DeedOutcome perform(const deed::Alarm &alarm, Announce announce);
    DeedOutcome perform(const deed::ChangeAlarm &change, Announce announce);
    DeedOutcome perform(const deed::CancelTimer &meant, Announce announce);
    const TimerFinder &finder() const { return finder_; }
    /// The same deed, with the names of those that it would touch; nothing when there are none.
    std::optional<deed::CancelTimer> meantBy(const deed::CancelTimer &wish) const;
    std::optional<deed::ChangeAlarm> meantBy(const deed::ChangeAlarm &wish) const;
    /// How long each still has to go.
    DeedOutcome status() const;
    /// False when it isn't there any more.
    bool cancel(int id);
    /// Ends those that run, but no alarm, and gives them as the user would call them.
    QStringList cancelRunning();
    bool isEmpty() const { return service_.timers().isEmpty(); }

    /// True when something rang and is quiet now.
    bool silence();

private:
    void fire(const VeboTimer &timer);
    void leaveWord();
    QList<VeboTimer> justRung(const std::optional<QString> &label) const;
    /// What has just rung, or rings, then the one that was spoken of or ends next.
    QList<History::Entry> standing();
    History::Changeable changing(const VeboTimer &timer);
    std::optional<QDate> dayOf(const VeboTimer &alarm) const;
    DeedOutcome ringAgain(QList<VeboTimer> timers, int seconds);
    DeedOutcome askForTheDay(const QDateTime &later, const std::optional<QString> &label);
    VeboTimer add(const VeboTimer &timer);
    void note(const VeboTimer &timer, const QString &about, const QList<VeboTimer> &replaced = {});
    void note(const QString &about, int added, const QList<VeboTimer> &removed,
              const History::Changeable &changeable);
    DeedOutcome correct(VeboTimer timer, const DeedValue &wanted);
    DeedOutcome replace(const VeboTimer &before, const VeboTimer &after, const QString &told);
    void cancel(const QList<VeboTimer> &timers);
    QString notFound(const std::optional<QString> &label) const;
    DeedOutcome confirmChange(const QString &text, const QString &symbol, Announce announce);

    SkillIO &io_;
    Clock &clock_;
    PetSignals &pet_;
    Notices &notices_;
    OutputVolume &volume_;
    Ringing ringing_;
    QList<VeboTimer> ringingTimers_; ///< or that rang last
    milliseconds rangAt_{};          ///< until then
    int withoutDay_ = 0;             ///< the last alarm, if nobody has named its day
    TimerService service_;
    TimerFinder finder_;
    Question question_; ///< whether a night's "tomorrow" is the day after
};

} // namespace vebo
