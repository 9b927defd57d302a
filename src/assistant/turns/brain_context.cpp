#include "assistant/turns/brain_context.h"

#include "assistant/brains/brains.h"
#include "assistant/jobs/coding_jobs.h"
#include "base/text.h"
#include "model/app_model.h"
#include "platform/desktop.h"

namespace vebo {

ContextSnapshot BrainContext::snapshot() const {
    const BrainMemory &memory = brains_.system.memory();
    return {.projects = model_.projects(),
            .jobs = agents_.summaries(),
            .focusAgent = memory.focusAgent,
            .focusProject = memory.focusProject,
            .memory = memory.exchanges,
            .now = clock_.now(),
            .language = userLanguage()};
}

QString BrainContext::live() const {
    ContextSnapshot snapshot = this->snapshot();
    const QList<AppWindow> windows = desktop_.windows->list();
    if (!windows.isEmpty() && !windows.first().classes.isEmpty())
        snapshot.frontmostApp = windows.first().classes.last();
    return snapshot.renderLive();
}

} // namespace vebo
