#pragma once

#include <optional>
#include <vector>

#include <QString>

#include "language/ai_target.h"
#include "model/jobs/job_chip.h"

namespace vebo {

/// Decides which jobs may run at the same time: those with the same key wait for each other, in
/// their order. It only keeps the books.
class JobQueue {
public:
    /// True when the job may start now.
    bool submit(int id, const QString &key);

    void setWaiting(int id, bool waiting);

    /// It holds nothing while only a command of its own still runs, such as a server. Gives the job
    /// that must start now.
    std::optional<int> setAnswered(int id, bool hasAnswered);
    /// Whether it works, or waits to.
    bool isAtWork(int id) const;

    /// Fails a job that has not started; false when there is no such job.
    bool dropQueued(int id);

    /// Ends a job. Gives the one that must start now.
    std::optional<int> finish(int id, bool failed);

    /// Absent for a job that was never submitted.
    std::optional<JobState> state(int id) const;

    /// Command-line agents wait for their session or, without one, for their folder; a chat
    /// application does one thing at a time.
    static QString key(AITarget agent, const std::optional<QString> &sessionID,
                       const std::optional<QString> &projectPath);

private:
    struct Entry {
        int id;
        QString key;
        JobState state;
        bool hasAnswered = false;

        bool holdsItsKey() const;
    };
    Entry *find(int id);
    bool isHeld(const QString &key) const;
    std::optional<int> startNext(const QString &key);

    std::vector<Entry> entries_; ///< in the order of their submission
};

} // namespace vebo
