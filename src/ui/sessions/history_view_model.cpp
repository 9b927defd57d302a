#include "ui/sessions/history_view_model.h"

#include "base/enumeration.h"
#include "base/stable_sort.h"
#include "language/agent_names.h"

namespace vebo {

namespace {

SessionRowContent rowOf(const SessionSummary &session, bool showsProject) {
    return {.agent = agentEntry(session.target).symbol,
            .title = session.title.isEmpty()
                         ? localized("Sessione senza titolo", "Untitled session")
                         : session.title,
            .project = showsProject ? projectLabel(session.cwd) : QString(),
            .updatedAt = session.updatedAt};
}

} // namespace

QList<ProjectChipContent> historyProjects(const AppModel &model) {
    constexpr qsizetype most = 12;
    QList<ProjectChipContent> chips{
        {.text = localized("Tutti", "All"), .isChosen = !model.jobs().historyProject()}};
    for (const Project &project : model.jobs().projects()) {
        if (!project.sessions.isEmpty() && chips.size() <= most)
            chips += {.path = project.path,
                      .text = project.name,
                      .symbol = model.jobs().focusProject() == project.name ? "scope" : "",
                      .isChosen = model.jobs().historyProject() == project.path};
    }
    return chips;
}

QList<SessionSummary> historySessions(const AppModel &model) {
    const QList<Project> &projects = model.jobs().projects();
    const auto chosen = std::ranges::find(projects, model.jobs().historyProject(), &Project::path);
    QList<SessionSummary> sessions;
    for (const Project &project : chosen != projects.end() ? QList{*chosen} : projects)
        sessions += project.sessions;
    stableSort(sessions, [](const SessionSummary &session) {
        return -session.updatedAt.toMSecsSinceEpoch();
    });
    return sessions;
}

void HistoryViewModel::refresh() {
    const QList<SessionSummary> sessions = historySessions(model());
    setProjects(toList(historyProjects(model())));
    setSessions(
        toList(sessions, [showsProject = !model().jobs().historyProject()](const auto &session) {
            return rowOf(session, showsProject);
        }));
    setEmptyText(
        sessions.isEmpty()
            ? localized("Nessuna sessione di %1 qui. Di' «%2 nel progetto …» per iniziarne una. "
                        "La mia ultima risposta è nella pagina iniziale.",
                        "No %1 sessions here. Say “%2 in project …” to start one. My latest "
                        "answer is on the home page.")
                  .arg(
                      enumeration(displayNames(AgentKind::coding), userLanguage(), {" o ", " or "}),
                      displayName(firstCodingAgent))
            : QString());
}

void HistoryViewModel::tapSession(int row) {
    const QList<SessionSummary> sessions = historySessions(model());
    if (auto *actions = model().actions<SessionActions>(); actions && row < sessions.size())
        actions->openConversation(sessions[row]);
}

} // namespace vebo
