#pragma once

#include "agents/jobs/job_records.h"
#include "agents/jobs/job_reports.h"
#include "agents/jobs/resumable_sessions.h"
#include "agents/projects/project_list.h"
#include "agents/projects/usage_ledger.h"
#include "assistant/jobs/job_stopper.h"
#include "assistant/jobs/jobs_page.h"
#include "base/task.h"
#include "brains/router/decision_validator.h"
#include "language/ai_target.h"
#include "language/intent.h"
#include "model/jobs/ai_event.h"
#include "model/jobs/job_summary.h"
#include "model/jobs/route_hints.h"
#include "model/skill_io.h"

namespace vebo {

class Announcer;
class AppModel;
class Approvals;
class Brains;
class PetSignals;
struct ChatTools;

/// Coding jobs as the conversation meets them: they are handed out, ask, are stopped and report.
class CodingJobs : public QObject {
public:
    CodingJobs(SkillIO &io, Announcer &announcer, Approvals &approvals, Brains &brains,
               PetSignals &pet, std::shared_ptr<ChatTools> chats);

    std::function<void(const JobPointer &job)> onOrder;
    /// A coding job has ended, and its changes are known.
    std::function<void(const JobPointer &job)> onWorkDone;

    /// Looks for agents and projects, and says which jobs have ended with the last Vebo.
    void start();
    QSet<AITarget> installed() const;
    /// It was looked for, and isn't there.
    bool isMissing(AITarget agent) const;
    /// Finds out which projects there are now, and whether this agent is: both may be newer than
    /// what Vebo knows.
    Task<> lookAround(std::optional<AITarget> agent);
    void refreshProjects() { projects_.refresh(); }

    bool isAtWork(AITarget agent) const { return !placesOf(agent).isEmpty(); }
    /// Where an agent works for which no project is named: in the only one where it is at work,
    /// else in the one talked about last.
    std::optional<QString> usualProject(std::optional<AITarget> agent) const;
    /// Where work may go on: that of the agent, or without one what has ended with the last Vebo.
    QStringList placesToGoOn(std::optional<AITarget> agent) const;

    /// Hands the request to an agent. With `Announce::yes` Vebo says so.
    void submit(const DelegateRoute &route, const RouteHints &hints, Announce announce);
    /// Hands out several jobs at once.
    DeedOutcome orchestrate(const deed::Orchestrate &plan, const RouteHints &hints,
                            Announce announce);
    /// The next job of a chat application opens a new conversation.
    void startNewChat(AITarget application) { newChats_.insert(application); }
    /// What the latest jobs have talked about with their agents.
    ResumableSessions &sessions() { return sessions_; }
    /// That of the job spoken of last, else the latest in the project spoken of.
    std::optional<ResumableSession> sessionMeant() const;
    void continueSession(const ResumableSession &session, const QString &task);
    /// With all jobs that have ended with the last Vebo, or those in these projects or of that
    /// agent; false when there are none.
    bool continueInterrupted(const QStringList &projects, const std::optional<AITarget> &agent,
                             const QString &words);

    Approvals &approvals() { return approvals_; }

    void focusJob(int id);
    JobStopper &stopper() { return stopper_; }

    JobReports &reports() { return reports_; }
    /// The latest jobs, after those that have ended with the last Vebo.
    QList<JobSummary> summaries() const;
    /// What the agents have used.
    QString usage() const;

    JobManager &manager() { return jobs_; }
    JobBoard &board() { return board_; }
    JobWorktrees &worktrees() { return worktrees_; }
    JobRecords &records() { return records_; }
    Orchestrator &orchestrator() { return orchestrator_; }

    static QString tellsToContinue(AITarget agent, const Project &project);
    /// "claudeCode · orto"
    static QString describe(const DelegateRoute &route);

private:
    Task<> submitLater(DelegateRoute route, RouteHints hints, Announce announce);
    void goOnWithWork(JobRequest &request) const;
    QStringList placesOf(AITarget agent) const;
    void tellWhatEnded();
    void take(const JobPointer &job, const AIEvent &event);
    Task<Result<>> beginWork(JobPointer job);
    Task<> endWork(JobPointer job);
    void ask(const JobPointer &job);
    void jobsChanged();
    void rememberSession(const Job &job);

    std::shared_ptr<ChatTools> chats_;
    AppModel &model_;
    History &history_;
    Announcer &announcer_;
    Approvals &approvals_;
    Brains &brains_;
    ProjectList projects_;
    ResumableSessions sessions_;
    UsageLedger usage_;
    QSet<AITarget> newChats_;

    JobManager jobs_;
    JobRecords records_;
    JobBoard board_;
    JobReports reports_;
    JobWorktrees worktrees_;
    Orchestrator orchestrator_;
    JobStopper stopper_;

    JobsPage page_;

    TaskGroup tasks_;
};

} // namespace vebo
