#pragma once

#include <map>

#include "agents/jobs/job.h"
#include "base/task_queue.h"

namespace vebo {

/// Has the jobs done, each by its agent, one after the other where they would get into each other's
/// way. Destroying it ends all agents.
class JobManager : public QObject {
    Q_OBJECT

public:
    using Providers = std::map<AITarget, AIProvider>;

    JobManager(Providers providers, PetSignals &pet);

    /// The agents that can be given a job.
    QList<AITarget> agents() const;

    /// Awaited before a job's agent starts.
    std::function<Task<Result<>>(JobPointer)> onStart = [](auto) { return ready(Result<>()); };
    /// Awaited after a job's agent has ended, and before another one starts on the same files.
    std::function<Task<>(JobPointer)> onEnd = [](JobPointer) -> Task<> { co_return; };
    /// After the job's run has taken it in. Of requests that come while another one waits, each is
    /// told only once the one before it is answered.
    std::function<void(const JobPointer &, const AIEvent &)> onEvent = [](const auto &...) {};
    /// The list of jobs, or the state of one, has changed.
    std::function<void()> onChange = [] {};

    /// What the user has allowed later is done by another job.
    std::function<void(const Job &before, const Job &next)> onRetry = [](const auto &...) {};

    /// Gives a job that is already there when its agent can go on with this.
    JobPointer submit(JobRequest request);

    /// The answer to this very request; false when it is no longer open.
    bool answerPermission(const JobPointer &job, const QString &requestID,
                          const PermissionReply &reply);
    /// Tells the agent in its next turn that it may do what the user has refused. False when it
    /// can't be told any more.
    bool allowLater(const JobPointer &job, const PermissionRequest &refused);

    /// For a job that has ended, this takes back the offer to try again.
    void cancel(const JobPointer &job);
    void cancelAll(const std::function<bool(const Job &)> &isMeant);

    /// Waits until the agent of a job that has ended is gone, and `onEnd` is through.
    Task<> woundUp(JobPointer job);
    /// The job has ended, but its agent or `onEnd` is still at work.
    bool isWindingUp(const Job &job) const;

    /// The active ones and some that have ended, oldest first.
    const QList<JobPointer> &jobs() const { return jobs_; }
    /// Whether it works or waits to. One that has answered doesn't, though it may be active.
    bool isAtWork(const Job &job) const { return isActive(job.state) && !job.hasAnswered; }
    int nextID() const { return nextID_; } ///< that the next job gets

    /// The last six jobs, oldest first.
    QList<JobSummary> summaries() const;

private:
    struct Work {
        TaskSlot start;
        std::shared_ptr<AIRun> run;
        QList<PermissionRequest> laterRequests;
        TaskQueue afterEnd; ///< `end` stands first in it
        TaskSlot end;
    };

    JobPointer handOver(const JobRequest &request);
    QString keyFor(const Job &job) const;
    bool isHeld(const QString &key) const;
    void startNext(const QString &key);
    Task<> launch(JobPointer job);
    void take(const JobPointer &job, const AIEvent &event);
    void finish(const JobPointer &job, bool failed);
    Task<> windUp(JobPointer job);
    void retry(const Job &job, const QString &rule, const QString &prompt);
    void trim();

    Providers providers_;
    PetSignals &pet_;
    QList<JobPointer> jobs_;
    int nextID_ = 1;
    std::map<int, Work> work_; ///< by the jobs' ids
};

} // namespace vebo
