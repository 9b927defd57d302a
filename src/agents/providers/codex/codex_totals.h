#pragma once

#include <QHash>

#include "model/jobs/ai_event.h"

namespace vebo {

/// Codex tells what a thread has used in all its turns. These are the totals last heard of, by the
/// threads' ids.
using CodexTotals = QHash<QString, JobUsage>;

inline JobUsage usedSince(const JobUsage &before, const JobUsage &total) {
    return {std::max<qint64>(total.inputTokens - before.inputTokens, 0),
            std::max<qint64>(total.outputTokens - before.outputTokens, 0)};
}

} // namespace vebo
