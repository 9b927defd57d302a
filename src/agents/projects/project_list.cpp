/*
 * Searches the disk for projects in a thread and puts them into the model's job state, and
 * remembers which agents' programs are installed. refresh() starts read() and returns at once,
 * while other callers can await read() themselves.
 */
#include "agents/projects/project_list.h"

#include <QDir>

#include "agents/projects/workspace_scanner.h"
#include "agents/sessions/session_store.h"
#include "base/worker.h"
#include "model/state/jobs_state.h"
#include "system/process/cli_environment.h"

namespace vebo {

namespace {

QList<Project> findProjects() {
    const QString home = QDir::homePath();
    return ProjectRegistry::build(SessionStore::find(home),
                                  WorkspaceScanner::scan(WorkspaceScanner::defaultRoots()), 200,
                                  home);
}

} // namespace

Task<> ProjectList::findAgents(QList<AITarget> supported) {
    QSet<AITarget> found;
    for (const AITarget agent : supported)
        if (isCLI(agent) && !(co_await CLIEnvironment::find(agentEntry(agent).program)).isEmpty())
            found.insert(agent);
    // Set only after the last search has ended, so installed() shows no half-filled set.
    installed_ = found;
}

void ProjectList::refresh() {
    reading_.start(read());
}

Task<> ProjectList::read() {
    model_.jobs().setProjects(co_await inThread(findProjects));
}

} // namespace vebo
