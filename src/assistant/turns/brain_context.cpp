/*
 * Gathers what a brain is told along with a request: one snapshot of jobs, history, music, timers
 * and the program in front, rendered both live and openly, and beside it the texts that didn't
 * come from the user.
 */
#include "assistant/turns/brain_context.h"

#include "assistant/services.h"
#include "base/text.h"
#include "model/state/everyday_state.h"
#include "model/state/music_state.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

ContextSnapshot BrainContext::now() const {
    const BrainMemory &memory = services_.brains.memory();
    ContextSnapshot snapshot{.jobs = services_.agents.summaries(),
                             .focusAgent = memory.focusAgent,
                             .focusProject = memory.focusProject,
                             .now = services_.clock.now(),
                             .language = userLanguage(),
                             .recent = services_.history.exchanges()};
    if (const auto playing = services_.model.music().nowPlaying(); playing && playing->playing)
        snapshot.playing = playing->line();
    QList<VeboTimer> timers = services_.model.everyday().timers();
    snapshot.timers = TimerTexts::left(timers, snapshot.now);
    // The timers are rendered a second time without their labels, so that there is also a wording
    // that gives away none of the names. This works on the local list, after the labelled wording
    // was made.
    for (VeboTimer &timer : timers)
        timer.label.reset();
    snapshot.unnamedTimers = TimerTexts::left(timers, snapshot.now);
    if (const auto program = services_.perception.apps.front())
        snapshot.frontmostApp = program->name;
    const QList<AppWindow> windows = services_.desktop.windows->list();
    // The check for an empty list has to come first, as first() needs an element.
    snapshot.hasSelection =
        !windows.isEmpty() && services_.desktop.text->isSelectionOf(windows.first().id);
    return snapshot;
}

Situation BrainContext::situation(const RouteHints &hints) const {
    const ContextSnapshot snapshot = now();
    return {snapshot.renderLive(), snapshot.renderOpenly(), toldByOthers(hints)};
}

QString BrainContext::toldByOthers(const RouteHints &hints) const {
    QStringList texts = hints.pasted;
    if (const auto playing = services_.model.music().nowPlaying();
        playing && Exchange::isText(playing->line()))
        texts += playing->line();
    for (const JobSummary &job : services_.agents.summaries())
        texts += job.question;
    // Only exchanges marked as holding foreign text count here; what came of the others isn't
    // passed on as told by others.
    for (const Exchange &exchange : services_.history.exchanges())
        if (exchange.holdsForeignText)
            texts += exchange.did;
    texts += services_.memory.about(hints.said(), MemorySkill::By::others);
    return texts.join('\n');
}

} // namespace vebo
