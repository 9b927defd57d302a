#include "assistant/turns/brain_context.h"

#include "assistant/brains/brains.h"
#include "assistant/jobs/coding_jobs.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/history.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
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

ContextSnapshot BrainContext::now() const {
    ContextSnapshot snapshot = this->snapshot();
    snapshot.recent = history_.exchanges();
    if (const auto playing = model_.music().nowPlaying(); playing && playing->playing)
        snapshot.playing = playing->line();
    const QList<AppWindow> windows = desktop_.windows->list();
    if (windows.isEmpty())
        return snapshot;
    snapshot.hasSelection = desktop_.text->isSelectionOf(windows.first().id);
    if (!windows.first().classes.isEmpty())
        snapshot.frontmostApp = windows.first().classes.last();
    return snapshot;
}

Situation BrainContext::situation() const {
    const ContextSnapshot snapshot = now();
    return {snapshot.renderLive(), snapshot.renderOpenly()};
}

} // namespace vebo
