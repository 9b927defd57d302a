#pragma once

#include <functional>

#include <QList>

#include "model/values/vebo_timer.h"

namespace vebo {

/// The timers and alarms that are set, soonest first. "timers.json" in the data folder follows
/// every change.
class TimerBook {
public:
    /// Reads the file, and leaves out what makes no sense there.
    TimerBook();

    const QList<VeboTimer> &timers() const { return timers_; }

    /// False after a change that the file didn't take. The timers still ring in this run.
    bool isSaved() const { return isSaved_; }

    /// A new timer gets a number that no other has had since Vebo started; one that comes back
    /// keeps its own.
    VeboTimer add(VeboTimer timer);

    /// Takes out those that are meant.
    QList<VeboTimer> take(const std::function<bool(const VeboTimer &)> &isMeant);

    /// Somebody has corrected the calendar's time: what was set for
    /// "in 10 minutes" still have as long to go.
    void followClock(qint64 millisecondsForward);

private:
    void save();

    QList<VeboTimer> timers_;
    int lastID_ = 0;
    bool isSaved_ = true;
};

} // namespace vebo
