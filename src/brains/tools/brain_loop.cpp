#include "brains/tools/brain_loop.h"

#include <algorithm>

namespace vebo::BrainLoop {

bool needsFollowUp(const QList<ToolOutcome> &outcomes, int round) {
    return round <= 2 && std::ranges::any_of(outcomes, &ToolOutcome::isObservation);
}

QStringList followUpTools(const QList<BrainAction> &actions) {
    QStringList tools{"files", "calculate"};
    if (actions.contains(BrainAction(LookSource::selection)) ||
        actions.contains(BrainAction(LookSource::clipboard)))
        tools.prepend("write_text");
    return tools;
}

QString fallbackSpeech(const QList<ToolOutcome> &outcomes) {
    QStringList sentences;
    for (const ToolOutcome &outcome : outcomes)
        if (outcome.fallback && !outcome.fallback->isEmpty())
            sentences.append(*outcome.fallback);
    return sentences.join(' ');
}

} // namespace vebo::BrainLoop
