#pragma once

#include "language/correction.h"
#include "model/deeds/time.h"
#include "model/history.h"
#include "skills/timers/timer_service.h"

namespace vebo {

/// Which timers and alarms the user means.
class TimerFinder {
public:
    TimerFinder(const TimerService &service, const History &history, Clock &clock)
        : service_(service)
        , history_(history)
        , clock_(clock) {}

    QList<VeboTimer> all(const deed::CancelTimer &meant) const;
    /// The nearest to its new time comes first: "ten minutes earlier".
    QList<VeboTimer> all(const deed::ChangeAlarm &change) const;
    /// Whether the user wants it at another time, by that which it has now: "an hour later".
    bool isOther(const deed::ChangeAlarm &change, const QString &said) const;
    /// Whether the user has named a day on which none of these alarms rings.
    bool isOther(const deed::CancelTimer &ended, const QString &said) const;
    /// The one with this label, or else those that people call so: "5 minutes", "tomorrow 7 am",
    /// "the timer and the alarm", "all but the first".
    QList<VeboTimer> called(const QString &name, QList<VeboTimer> timers) const;
    /// Whether a timer or an alarm has that label.
    bool isNamed(const QString &label) const;
    static Which::Other nameOf(const VeboTimer &timer);

    /// What a brain leaves open stands in the user's own words.
    void settle(deed::CancelTimer &meant, const QString &said) const;
    void settle(deed::Alarm &alarm, const QString &said) const;
    /// What a brain wants that cancels a timer and starts it anew.
    std::optional<deed::ChangeTimer> changeBy(const deed::CancelTimer &cancelled,
                                              const deed::Timer &started) const;
    std::optional<deed::ChangeAlarm> changeBy(const deed::CancelTimer &cancelled,
                                              const deed::Alarm &set) const;
    /// Seconds until it begins: "25 minutes of work and 5 of break", "… then five minutes"
    int waitBefore(const deed::Timer &timer) const;

    void noteSet(const VeboTimer &timer);
    /// What the history says of timers was added with that number.
    void noteEntry(int number) { noted_ = number; }

private:
    /// "Drops 14:00": which of those that share a label
    QList<VeboTimer> calledWithTime(const QString &name, QList<VeboTimer> timers) const;
    /// "7:00, 7:10", "the tea and the rice"; nothing where one of several isn't there
    QList<VeboTimer> each(const QList<QStringView> &names, const QList<VeboTimer> &timers) const;
    std::optional<VeboTimer> lastSet() const;

    const TimerService &service_;
    const History &history_;
    Clock &clock_;
    int noted_ = 0, lastSet_ = 0;
    milliseconds setAt_{};
};

} // namespace vebo
