#pragma once

#include <QString>

#include "base/task.h"

/// How a checkout moves from commit to commit.
namespace vebo::Git {

/// How often it has moved so far.
Task<int> moves(QString folder);

/// A snapshot's base that holds also what was merged or pulled in the latest moves, so that it
/// doesn't count as made since. What conflicts with the base is left out.
Task<QString> baseWithMerges(QString base, int latestMoves, QString folder);

} // namespace vebo::Git
