/*
 * Gathers what the brains are told from the models, the agents, the memory and the clock; live
 * adds the application in front before it renders the text.
 */
#include "assistant/situation.h"

#include "model/settings.h"

namespace vebo {

ContextSnapshot Situation::snapshot() const {
    const BrainMemory &memory = brains_.system.memory();
    return {.projects = model_.projects(),
            .jobs = agents_.summaries(),
            .focusAgent = memory.focusAgent,
            .focusProject = memory.focusProject,
            .memory = memory.exchanges,
            .now = clock_.now(),
            .italian = Settings::shared().isItalian()};
}

QString Situation::live() const {
    ContextSnapshot snapshot = this->snapshot();
    const QList<AppWindow> windows = desktop_.windows->list();
    // Without a window, or with a first one that has no classes, frontmostApp keeps its default.
    if (!windows.isEmpty() && !windows.first().classes.isEmpty())
        snapshot.frontmostApp = windows.first().classes.last();
    return snapshot.renderLive();
}

} // namespace vebo
