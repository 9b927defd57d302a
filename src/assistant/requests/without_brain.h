#pragma once

#include "assistant/requests/missing_time.h"

namespace vebo {

struct Services;

/// What Vebo makes by itself of a request that was for a brain, while none answers.
class WithoutBrain {
public:
    WithoutBrain(Services &services, IntentDispatch &dispatch);

    /// False when it needs a brain.
    bool take(const QString &text);

private:
    Services &services_;
    IntentDispatch &dispatch_;
    MissingTime missingTime_;
};

} // namespace vebo
