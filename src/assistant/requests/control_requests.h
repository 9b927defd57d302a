#pragma once

#include <QString>

#include "base/task.h"

namespace vebo {

class IntentDispatch;
struct Services;

/// Requests that name a control or a menu of the program in front, which is looked up: they are for
/// the screen guide.
class ControlRequests {
public:
    ControlRequests(Services &services, IntentDispatch &dispatch)
        : services_(services)
        , dispatch_(dispatch) {}

    /// True when the guide does it. Whatever can't be such a request costs no time.
    Task<bool> take(QString request);

private:
    Services &services_;
    IntentDispatch &dispatch_;
};

} // namespace vebo
