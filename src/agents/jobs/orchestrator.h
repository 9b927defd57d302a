#pragma once

#include <optional>

#include <QList>
#include <QString>

#include "agents/jobs/job.h"
#include "base/clock.h"
#include "base/text.h"
#include "model/deeds/agents.h"
#include "model/deeds/deed_outcome.h"
#include "model/skill_io.h"

namespace vebo {

/// Jobs that were asked for at once, and what has become of them.
struct JobGroup {
    struct Result {
        bool isFailure = false;
        QString text; ///< what the job says, or the reason of its failure
        bool operator==(const Result &) const = default;
    };
    struct Entry {
        QString project;
        QString task;
        std::optional<Result> result{};
        bool operator==(const Entry &) const = default;
    };

    QList<Entry> entries;
    bool notifyEach = true; ///< the user hears of each job, too

    /// A cancelled job has no result, and is left out. False when no entry waits for this one.
    bool record(const std::optional<QString> &project, const QString &task,
                const std::optional<Result> &result);
    bool awaits(const std::optional<QString> &project, const QString &task) const;
    bool isComplete() const;

    /// "All done: 2 jobs. shop: done. orto: problem, no network."
    QString summary(Language language) const;
};

/// Starts several jobs from one request, and sums them up when the last one has ended.
class Orchestrator {
public:
    using Submit = std::function<void(AITarget agent, const Project &project, const QString &task)>;

    explicit Orchestrator(SkillIO &io)
        : io_(io) {}

    /// Gets a group's summary some seconds before it is spoken, for a user who is elsewhere.
    std::function<void(const QString &summary)> onSummary;

    /// Gives each task to the agent that is named for it, else to the first one that can work.
    DeedOutcome orchestrate(const deed::Orchestrate &plan, const QList<AITarget> &able,
                            const Submit &submit, Announce announce);

    /// The user wants to hear of this job only in its group's summary.
    bool isQuiet(const JobRequest &job) const;

    /// A job has ended; without a result it was cancelled, and leaves its group.
    void recordGroup(const JobRequest &job, const std::optional<JobGroup::Result> &result);
    /// All jobs were stopped: no summary is due any more.
    void cancelAll();

private:
    Task<> tell(QString summary);

    SkillIO &io_;
    QList<JobGroup> groups_; ///< that still wait for a result, oldest first
    TaskGroup telling_;
};

} // namespace vebo
