#pragma once

#include <functional>
#include <memory>

#include "base/clock.h"
#include "model/jobs/run_view_model.h"

namespace vebo {

/// Somebody with a request for the user: a job of Vebo's, or a session in a terminal.
struct Asker {
    /// Its `permission` is the request. To take the request back, clear or replace that.
    std::shared_ptr<RunViewModel> run;
    QString name; ///< as Vebo says it
    /// Makes the run the one that the jobs page shows.
    std::function<void()> show;
    /// Hands the answer over and clears the run's request; false when nobody waits for it.
    std::function<bool(const QString &requestID, const PermissionReply &reply)> deliver;

    // Filled in when it arrives
    PermissionRequest request{};
    milliseconds arrivedAt{}; ///< of the clock's uptime
};

} // namespace vebo
