/*
 * Turns what a brain has decided into a route: an agent to hand the request to, or a question for
 * the user. route() settles the agent first and then, for coding agents only, the project.
 * delegation() adds the session and the sentence to speak. Nothing is stored between requests; the
 * result depends only on the decision, the hints and the context.
 */
#include "brains/router/decision_validator.h"

#include "base/enum_names.h"
#include "language/agent_names.h"
#include "language/coding_signal.h"
#include "language/project_names.h"
#include "language/text_normalizer.h"

namespace vebo::DecisionValidator {

namespace {

/// One request on its way to a route.
class Validation {
public:
    Validation(const deed::Delegate &decision, const RouteHints &hints,
               const ValidationContext &context)
        : decision_(decision)
        , hints_(hints)
        , context_(context) {}

    Route route() const {
        // A chat application that the user named is kept even when it isn't installed; any other
        // choice may be replaced by an installed agent.
        AITarget agent = isNamedChat() ? wantedAgent() : installed(wantedAgent());
        // A coding agent came out, but nothing in the request calls for one. The default agent
        // takes over if it is an installed chat application; otherwise the user is asked.
        if (isCLI(agent) && !isAgentWork()) {
            agent = context_.defaultAgent;
            if (isCLI(agent) || !context_.installed.contains(agent))
                return ClarifyRoute{
                    Text{"È un lavoro per un agente di codice? Dimmi «Claude Code, …» e il "
                         "progetto.",
                         "Is this a job for a coding agent? Say “Claude Code, …” and the project."}
                        .in(context_.language)};
        }
        if (!isCLI(agent))
            return delegation(agent, std::nullopt);

        const QString named = hints_.project.value_or(decision_.project.trimmed());
        // A project that was named but not found leads to a question, never to the focus project,
        // where the work would land in the wrong place. The same holds for a hint that is empty.
        if (!named.isEmpty() || hints_.project) {
            if (const auto project = find(named))
                return delegation(agent, project);
            return askForProject({"Non trovo il progetto «%1». In quale progetto?",
                                  "I can't find the project “%1”. Which project?"},
                                 named);
        }
        // The focus may be a project that no longer exists; then the search goes on below.
        if (context_.focusProject)
            if (const auto project = find(*context_.focusProject))
                return delegation(agent, project);
        if (context_.projects.size() == 1)
            return delegation(agent, context_.projects.first());
        return askForProject({"In quale progetto?", "Which project?"});
    }

private:
    /// The user wants to hear that application and no other agent, also where it isn't installed.
    /// Brains decide for ChatGPT only when he has named it.
    bool isNamedChat() const {
        const AITarget wanted = wantedAgent();
        // Comparing with the decision itself matters when ChatGPT is only the default agent: for
        // an unknown name wantedAgent() returns it too, but nobody has named it.
        return hints_.agent ? !isCLI(wanted)
                            : wanted == AITarget::chatgpt && agent(decision_.agent) == wanted;
    }

    AITarget wantedAgent() const {
        if (hints_.agent)
            return *hints_.agent;
        const auto decided = agent(decision_.agent);
        if (!decided)
            return context_.defaultAgent;
        // Chat applications can't work in a project.
        return !isCLI(*decided) && find(decision_.project) ? firstCodingAgent : *decided;
    }

    /// Or who steps in for it: first an agent of its kind, as only those for code see the project.
    AITarget installed(AITarget wanted) const {
        // In order of preference; duplicates do no harm, as the first match is taken. If a coding
        // agent is missing, the default is a chat application and another coding agent is
        // installed, that other one wins, because kind counts before place in the list.
        QList<AITarget> others{wanted, context_.defaultAgent};
        for (const AITarget other : enumValues<AITarget>)
            others.append(other);
        others.removeIf([&](AITarget one) { return !context_.installed.contains(one); });
        const auto alike = std::ranges::find(others, isCLI(wanted), isCLI);
        if (alike != others.end())
            return *alike;
        // Work in a project isn't passed to a chat application. The wanted agent is then returned
        // although it isn't installed, as it is when nobody is installed at all.
        const bool needsProject = isCLI(wanted) && isWorkInProject();
        return others.isEmpty() || needsProject ? wanted : others.first();
    }

    bool isWorkInProject() const {
        return hints_.project || find(decision_.project) ||
               CodingSignal::isCoding(hints_.utterance);
    }

    /// Nobody gets a general question answered by a coding agent that he didn't ask for.
    bool isAgentWork() const {
        return hints_.agent || hints_.project || hints_.resumeLatest || hints_.newSession ||
               CodingSignal::isCoding(hints_.utterance);
    }

    std::optional<Project> find(const QString &name) const {
        // The index refers to the list of names, which must keep the order of the projects.
        const auto best = ProjectNames::best(name, textsOf(context_.projects, &Project::name), 0.8);
        return best ? std::optional(context_.projects[*best]) : std::nullopt;
    }

    std::optional<QString> session(const Project &project, AITarget agent) const {
        const QList<SessionSummary> sessions = project.sessionsOf(agent);
        // A wish for a new session counts before one to resume the latest.
        if (hints_.newSession || sessions.isEmpty())
            return std::nullopt;
        // Relies on sessionsOf() giving the newest session first.
        const QString latest = sessions.first().id;
        if (hints_.resumeLatest)
            return latest;
        const QString wanted = decision_.session.trimmed().toLower();
        // The empty text must be caught here: each identifier starts with it, so the loop below
        // would resume the first session.
        if (QStringList{"", "new", "nuova", "none"}.contains(wanted))
            return std::nullopt;
        for (const SessionSummary &one : sessions)
            if (one.id.startsWith(wanted, Qt::CaseInsensitive))
                return one.id;
        return latest; // "continue", or one that doesn't exist
    }

    Route delegation(AITarget agent, const std::optional<Project> &project) const {
        const QString name = displayName(agent);
        const Language language = context_.language;
        // The agent gets the user's words, not a version by the brain. The sentence to speak is
        // made here, too, so that it names the agent and project really chosen.
        DelegateRoute route{.agent = agent, .project = project, .task = hints_.utterance};
        if (project) {
            route.resumeSessionID = session(*project, agent);
            // Both values go in with one call, so a project name that contains "%2" isn't filled
            // in again.
            route.speech = Text{"Lo chiedo a %1 su %2.", "Asking %1 in %2."}.in(language).arg(
                name, project->name);
        } else {
            route.speech = Text{"Lo chiedo a %1.", "Asking %1."}.in(language).arg(name);
        }
        return route;
    }

    ClarifyRoute askForProject(const Text &label, const QString &name = {}) const {
        // Unlike arg(), replace() also suits the question that has no place for a name.
        return {label.in(context_.language).replace("%1", name), true};
    }

    // Only references: a Validation must not outlive the arguments of validate(), which uses it
    // within one statement.
    const deed::Delegate &decision_;
    const RouteHints &hints_;
    const ValidationContext &context_;
};

} // namespace

Route validate(const deed::Delegate &decision, const RouteHints &hints,
               const ValidationContext &context) {
    return Validation(decision, hints, context).route();
}

// Compares compacted forms, of the stored name first and then of the spoken ones. If two agents
// share a form, the earlier in the enumeration is taken.
std::optional<AITarget> agent(const QString &name) {
    const auto isMeant = [wanted = TextNormalizer::compact(name)](const QString &known) {
        return TextNormalizer::compact(known) == wanted;
    };
    for (const AITarget agent : enumValues<AITarget>) {
        if (isMeant(enumName(agent)))
            return agent;
        // A string_view needn't end with a null character, so its size is passed along.
        for (const std::string_view spoken : agentEntry(agent).spoken)
            if (isMeant(QString::fromUtf8(spoken.data(), qsizetype(spoken.size()))))
                return agent;
    }
    return std::nullopt;
}

} // namespace vebo::DecisionValidator
