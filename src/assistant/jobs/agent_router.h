#pragma once

#include "base/task.h"
#include "base/task_queue.h"
#include "brains/router/decision_validator.h"
#include "language/rules/named_in_request.h"
#include "model/deeds/agents.h"
#include "model/deeds/deed_outcome.h"
#include "model/jobs/route_hints.h"
#include "model/questions/question.h"
#include "model/skill_io.h"

namespace vebo {

class Announcer;
class AppModel;
class CodingJobs;
class TextSkill;
struct TurnState;

/// Finds out which coding agent gets a request, and asks the user when that isn't clear.
class AgentRouter {
public:
    AgentRouter(SkillIO &io, TurnState &turn, Announcer &announcer, CodingJobs &agents,
                TextSkill &text);

    /// Goes on once it is known which projects there are, and whether the agent is installed; not
    /// after a "stop".
    void lookAround(const std::optional<AITarget> &agent, std::function<void()> next);

    /// With `Announce::yes` Vebo says who does it.
    Task<DeedOutcome> delegate(deed::Delegate work, RouteHints hints, Announce announce);
    /// Several jobs at once, in the projects and for the agents that there are by now.
    Task<DeedOutcome> orchestrate(deed::Orchestrate plan, RouteHints hints, Announce announce);
    /// Like `delegate`, when the agents and projects are known.
    DeedOutcome handOut(const deed::Delegate &work, RouteHints hints, Announce announce);

    /// No model has answered: a coding agent gets what is work for one. False when it is none, or
    /// there is no such agent.
    Task<bool> takeCoding(RouteHints hints);

    /// Hands the job out, or asks what isn't clear.
    DeedOutcome follow(const Route &route, const RouteHints &hints, Announce announce);

    /// "fix the tests in orto"
    rules::NamedProjects projectsIn(const QString &request) const;

    /// A job for which the screen is still being read, or a project looked for, is not started.
    void stop();

private:
    History::GoOn tryingAgain(const DelegateRoute &job, const RouteHints &hints);
    Task<> lookThen(std::optional<AITarget> agent, std::function<void()> next);
    Task<> start(DelegateRoute job, RouteHints hints);
    Task<> start(AITarget agent, RouteHints hints);
    std::optional<Task<>> moveTo(const QString &words, const DelegateRoute &job, RouteHints hints);
    void stopLast(const DelegateRoute &order);
    Task<> submitWithScreen(DelegateRoute job, RouteHints hints, Announce announce);
    QStringList settleProject(RouteHints &hints, QString decided) const;
    DeedOutcome ask(const QString &question, const deed::Delegate &work, const RouteHints &hints,
                    const QStringList &places = {});
    OpenMatter::Reception takeAnswer(const UserWords &words, const deed::Delegate &work,
                                     RouteHints hints, const QStringList &places);
    Route routeFor(const deed::Delegate &decision, const RouteHints &hints) const;
    std::optional<AITarget> lastAgentIn(const QString &project) const;
    QString agentFor(const deed::Delegate &work, const RouteHints &hints) const;
    QString whyNoProject(const Route &route, const QString &request, const QString &named) const;
    DeedOutcome tell(const QString &whatIsMissing);
    ValidationContext validationContext(const RouteHints &hints) const;

    AppModel &model_;
    History &history_;
    TurnState &turn_;
    Announcer &announcer_;
    CodingJobs &agents_;
    TextSkill &text_;
    Question question_;
    TaskQueue orders_; ///< so that they are handed out as they came
    TaskGroup preparing_;
    int stops_ = 0; ///< tells whoever still looks for a project
};

} // namespace vebo
