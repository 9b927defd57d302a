#include "assistant/turns/brain_context.h"

#include "assistant/services.h"
#include "base/text.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/music.h"
#include "language/words.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

std::optional<QString> BrainContext::songFor(const QString &request) const {
    const auto playing = services_.model.music().nowPlaying();
    const bool isMeant = containsOneOf(TextNormalizer::normalize(request), V::talkOfMusic) ||
                         (OwnWords(request).onlyAsk() && Pointing(request).isAtTheClipboard());
    return playing && playing->playing && isMeant ? std::optional(playing->line()) : std::nullopt;
}

ContextSnapshot BrainContext::now(const QString &request) const {
    const BrainMemory &memory = services_.brains.memory();
    ContextSnapshot snapshot{.jobs = services_.agents.summaries(),
                             .focusAgent = memory.focusAgent,
                             .focusProject = memory.focusProject,
                             .now = services_.clock.now(),
                             .language = userLanguage(),
                             .playing = songFor(request),
                             .recent = services_.history.exchanges()};
    QList<VeboTimer> timers = services_.model.everyday().timers();
    for (VeboTimer &timer : timers)
        timer.label.reset();
    snapshot.timers = TimerTexts::left(timers, snapshot.now);
    const QList<AppWindow> windows = services_.desktop.windows->list();
    if (windows.isEmpty())
        return snapshot;
    snapshot.hasSelection = services_.desktop.text->isSelectionOf(windows.first().id);
    if (!windows.first().classes.isEmpty())
        snapshot.frontmostApp = windows.first().classes.last();
    return snapshot;
}

Situation BrainContext::situation(const QString &request) const {
    const ContextSnapshot snapshot = now(request);
    return {snapshot.renderLive(), snapshot.renderOpenly()};
}

} // namespace vebo
