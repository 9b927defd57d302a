#pragma once

#include "brains/tools/brain_action.h"

/// A fixed set of requests that measures how well a brain picks its tools.
namespace vebo::BrainBenchmark {

struct Case {
    QString utterance;
    QString expected; ///< the tool that it calls for, or "speech"
};

QList<Case> cases();

bool passed(const Case &test, const QList<BrainAction> &actions, bool spoke);

} // namespace vebo::BrainBenchmark
