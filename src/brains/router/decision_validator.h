#pragma once

#include <variant>

#include <QSet>

#include "base/text.h"
#include "model/deeds/agents.h"
#include "model/jobs/project.h"
#include "model/jobs/route_hints.h"

namespace vebo {

/// What Vebo knows about this machine when it decides who gets a request.
struct ValidationContext {
    QList<Project> projects;
    QSet<AITarget> installed;
    AITarget defaultAgent = AITarget::claude;
    std::optional<QString> focusProject; ///< the one worked on last
    Language language = Language::english;
};

/// Hands the request to an agent.
struct DelegateRoute {
    AITarget agent = AITarget::claude;
    std::optional<Project> project;         ///< never for the chat applications
    std::optional<QString> resumeSessionID; ///< absent: a new session
    QString task;                           ///< always the user's own words
    QString speech;                         ///< the confirmation to speak
};

/// Asks the user.
struct ClarifyRoute {
    QString question;
    bool asksForProject = false;
};

using Route = std::variant<DelegateRoute, ClarifyRoute>;

namespace DecisionValidator {

/// What can really be done: the agent is installed, the project and the session exist. What the
/// user said himself, the hints, counts before what a brain has decided.
Route validate(const deed::Delegate &decision, const RouteHints &hints,
               const ValidationContext &context);

/// The agent that a brain means by a name, in whatever way it writes it.
std::optional<AITarget> agent(const QString &name);

} // namespace DecisionValidator
} // namespace vebo
