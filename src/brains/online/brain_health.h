#pragma once

#include "base/clock.h"
#include "brains/online/brain_status.h"
#include "brains/online/brain_target.h"
#include "brains/online/online_services.h"
#include "model/providers/cli_brain_spec.h"

namespace vebo {

/// Knows which brains can be asked, and looks again every hour.
class BrainHealth {
public:
    explicit BrainHealth(OnlineServices services)
        : services_(std::move(services)) {}

    std::function<void()> onChange = [] {};

    void start() { hourly_.start(refreshHourly()); }
    Task<> refresh();
    /// The part of a refresh that is due when keys have come or gone.
    void lookForKeys();
    /// The part that is due when a command-line brain may have been installed.
    Task<> lookForProgram(CLIBrainSpec program);

    const BrainStatuses &statuses() const { return statuses_; }
    BrainAvailability availability(bool localReady) const;

    /// For what comes to light between two looks.
    void setStatus(const BrainTarget &target, const BrainStatus &status);

private:
    Task<> refreshHourly();
    Task<> probe(Task<BrainStatus> status, BrainTarget program);
    Task<> listKeylessModels();

    OnlineServices services_;
    BrainStatuses statuses_;
    TaskSlot hourly_;
};

} // namespace vebo
