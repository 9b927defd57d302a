#pragma once

#include <expected>

#include "model/deeds/time.h"
#include "model/questions/which_question.h"
#include "model/skill_io.h"
#include "skills/timers/ringing.h"
#include "skills/timers/timer_service.h"

namespace vebo {

/// Which timers and alarms are meant: by the call, where that leaves it open by what the user has
/// said for it, and then by what was spoken of last. Or why there is none, which the user has been
/// told, or the question which one it is.
class TimerFinder {
public:
    using Timers = std::expected<QList<VeboTimer>, DeedOutcome>;

    TimerFinder(SkillIO &io, const TimerService &service, const Ringing &ringing,
                WhichQuestion &which)
        : io_(io)
        , service_(service)
        , ringing_(ringing)
        , which_(which) {}

    Timers meantBy(const deed::CancelTimer &wish, const QString &said) const;
    Timers meantBy(const deed::ChangeTimer &wish, const QString &said) const;
    Timers meantBy(const deed::ChangeAlarm &wish, const QString &said) const;
    /// Those that were found, as they are now.
    Timers there(const Found &found) const;

    /// What rings or has just rung, if no other was set since. While one runs, that is soon over.
    QList<VeboTimer> rung() const;
    /// It was spoken of last.
    void note(const VeboTimer &timer);

private:
    Timers called(const std::optional<QString> &name, std::optional<bool> areAlarms,
                  const QString &said) const;
    Timers one(const QList<VeboTimer> &timers, const QString &which) const;
    bool isLast(const VeboTimer &timer) const;

    SkillIO &io_;
    const TimerService &service_;
    const Ringing &ringing_;
    WhichQuestion &which_;
    int last_ = 0; ///< that was spoken of
    milliseconds spokenAt_{};
};

} // namespace vebo
