/*
 * Keeps one line for each action with what came of it, and renders the latest of them as a
 * numbered list.
 */
#include "screen/operate/agent_history.h"

#include "base/text.h"

namespace vebo {

QString StepOutcome::describe() const {
    switch (kind) {
    case Kind::changed:
        return localized("lo schermo è cambiato", "the screen changed");
    case Kind::blocked:
        return localized("bloccato: ", "blocked: ") + reason;
    case Kind::failed:
        return localized("non riuscito: ", "failed: ") + reason;
    case Kind::outdated:
        return localized("non fatto: ", "not done: ") + reason;
    case Kind::unchanged:
        return localized("nessun cambiamento visibile", "no visible change");
    }
    // Each kind returns above, so a new one needs its own case, or control would arrive here.
    Q_UNREACHABLE();
}

void AgentHistory::add(const QString &action, const StepOutcome &outcome) {
    lines_ += action + " → " + outcome.describe();
}

QString AgentHistory::render() const {
    QStringList last;
    // Only the last twelve, under their numbers in the whole history: with 15 lines the index
    // starts at 3, and the list runs from "4." to "15.". With twelve or fewer it starts at 0.
    for (int index = std::max(size() - 12, 0); index < size(); ++index)
        last += QString::number(index + 1) + ". " + lines_[index];
    return last.isEmpty() ? localized("nessuna", "none") : last.join('\n');
}

} // namespace vebo
