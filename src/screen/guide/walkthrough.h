#pragma once

#include <QStringList>

#include "base/task.h"

namespace vebo {

struct GuideTools;

/// Leads the user to a goal: shows one step, waits until they have taken it, and looks again.
class Walkthrough {
public:
    explicit Walkthrough(GuideTools &tools)
        : tools_(tools) {}

    void start(const QString &goal);
    /// Ends without a word, and leaves the buddy where it is.
    void stop();
    bool isRunning() const { return goal_.has_value(); }

    /// The user has taken the step.
    void advance();
    /// Looks anew for the step on show.
    void repeat();

private:
    Task<> stepAfterAPause();
    Task<> step();
    void end(const QString &sentence);

    GuideTools &tools_;
    std::optional<QString> goal_;
    QStringList steps_;                    ///< what was said for each so far
    QList<std::shared_ptr<void>> watches_; ///< for progress, while a step is on show
    TaskSlot work_;
};

} // namespace vebo
