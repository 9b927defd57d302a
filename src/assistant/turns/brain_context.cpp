#include "assistant/turns/brain_context.h"

#include "agents/projects/project_registry.h"
#include "assistant/services.h"
#include "base/text.h"
#include "language/deed_wish.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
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
    for (VeboTimer &timer : timers)
        timer.label.reset();
    snapshot.unnamedTimers = TimerTexts::left(timers, snapshot.now);
    if (const auto program = services_.perception.apps.front())
        snapshot.frontmostApp = program->name;
    const QList<AppWindow> windows = services_.desktop.windows->list();
    snapshot.hasSelection =
        !windows.isEmpty() && services_.desktop.text->isSelectionOf(windows.first().id);
    return snapshot;
}

Situation BrainContext::situation() const {
    const ContextSnapshot snapshot = now();
    return {snapshot.renderLive(), snapshot.renderOpenly()};
}

QString BrainContext::toldByOthers(const RouteHints &hints) const {
    QStringList texts = hints.pasted;
    // What stands in the prompt, where others may have had it put
    QStringList names = ProjectRegistry::names(services_.model.jobs().projects());
    if (const auto playing = services_.model.music().nowPlaying())
        names += playing->line();
    for (const VeboTimer &timer : services_.model.everyday().timers())
        names += timer.label.value_or(QString());
    names.removeIf([](const QString &name) {
        constexpr qsizetype longestName = 8; // in words
        return name.count(' ') < longestName && !DeedWish::mayBeIn(name);
    });
    texts += names;
    for (const Exchange &exchange : services_.history.exchanges())
        if (exchange.holdsForeignText)
            texts += exchange.did;
    return texts.join('\n');
}

} // namespace vebo
