#include "assistant/turns/brain_context.h"

#include "assistant/brains/brains.h"
#include "assistant/jobs/coding_jobs.h"
#include "assistant/voice/turn_state.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/state/jobs_state.h"
#include "platform/desktop.h"

namespace vebo {

ContextSnapshot BrainContext::snapshot() const {
    const BrainMemory &memory = brains_.system.memory();
    return {.projects = model_.jobs().projects(),
            .jobs = agents_.summaries(),
            .focusAgent = memory.focusAgent,
            .focusProject = memory.focusProject,
            .memory = memory.exchanges,
            .now = clock_.now(),
            .language = userLanguage()};
}

QString BrainContext::live() const {
    ContextSnapshot snapshot = this->snapshot();
    if (turn_.previous && clock_.uptime() - turn_.previous->at < 5min)
        snapshot.previousRequest = turn_.previous->text;
    const QList<AppWindow> windows = desktop_.windows->list();
    if (!windows.isEmpty() && !windows.first().classes.isEmpty())
        snapshot.frontmostApp = windows.first().classes.last();
    return snapshot.renderLive();
}

} // namespace vebo
