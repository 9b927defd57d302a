/*
 * Builds the history page from the jobs state: chips to choose a project, and the sessions that
 * the choice leaves. refresh() works out both lists anew, and the view model keeps no choice of
 * its own: a tap asks SessionActions to open the history for a path, and the choice is read back
 * from historyProject().
 */
#include "ui/sessions/history_view_model.h"

#include "base/enumeration.h"
#include "base/stable_sort.h"
#include "language/agent_names.h"
#include "model/jobs/session_actions.h"

namespace vebo {

QList<SessionSummary> historySessions(const AppModel &model) {
    const QList<Project> &projects = model.jobs().projects();
    // Without a choice, or with a path that is not among the projects, nothing is found and the
    // sessions of all projects are taken.
    const auto chosen = std::ranges::find(projects, model.jobs().historyProject(), &Project::path);
    QList<SessionSummary> sessions;
    for (const Project &project : chosen != projects.end() ? QList{*chosen} : projects)
        sessions += project.sessions;
    // The negated time puts the newest first; sessions of the same millisecond keep the order in
    // which they were gathered.
    stableSort(sessions, [](const SessionSummary &session) {
        return -session.updatedAt.toMSecsSinceEpoch();
    });
    return sessions;
}

QList<Row> HistoryViewModel::projectRows() const {
    constexpr qsizetype most = 12;
    const std::optional<QString> &chosen = model().jobs().historyProject();
    const auto chip = [&](const std::optional<QString> &path, const QString &text, bool isFocused) {
        return Row{
            .name = path.value_or(QString()),
            .shows = {{"text", text},
                      {"symbol", isFocused ? "scope" : ""},
                      {"isChosen", chosen == path}},
            .actions = {{"tap", [this, path](auto) { ask(&SessionActions::openHistory, path); }}}};
    };
    // The unset path stands for all projects. It equals an unset historyProject(), which marks
    // this chip as chosen.
    QList<Row> rows{chip({}, localized("Tutti", "All"), false)};
    // rows already holds the chip for all, so <= lets 12 projects in, 13 chips in total. Projects
    // without sessions take up none of these places.
    for (const Project &project : model().jobs().projects())
        if (!project.sessions.isEmpty() && rows.size() <= most)
            rows += chip(project.path, project.name, model().jobs().focusProject() == project.name);
    return rows;
}

QList<Row> HistoryViewModel::sessionRows() const {
    const bool showsProject = !model().jobs().historyProject();
    QList<Row> rows;
    for (const SessionSummary &session : historySessions(model())) {
        const QString title = session.title.isEmpty()
                                  ? localized("Sessione senza titolo", "Untitled session")
                                  : session.title;
        const auto open = [this, session](auto) {
            ask(&SessionActions::openConversation, session);
        };
        // The target is part of the name, so that equal ids of two agents still give different
        // names.
        rows += {.name = enumName(session.target) + session.id,
                 .shows = {{"agent", agentEntry(session.target).symbol},
                           {"title", title},
                           {"project", showsProject ? projectLabel(session.cwd) : QString()},
                           {"updatedAt", session.updatedAt}},
                 .actions = {{"tap", open}}};
    }
    return rows;
}

void HistoryViewModel::refresh() {
    projects_->assign(projectRows());
    sessions_->assign(sessionRows());
    // Decided after assign(), so that the count is that of the new rows.
    setEmptyText(
        sessions_->rowCount() == 0
            ? localized("Nessuna sessione di %1 qui. Di' «%2 nel progetto …» per iniziarne una. "
                        "La mia ultima risposta è nella pagina iniziale.",
                        "No %1 sessions here. Say “%2 in project …” to start one. My latest "
                        "answer is on the home page.")
                  .arg(
                      enumeration(displayNames(AgentKind::coding), userLanguage(), {" o ", " or "}),
                      displayName(firstCodingAgent))
            : QString());
}

} // namespace vebo
