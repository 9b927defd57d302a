#pragma once

#include "base/clock.h"
#include "brains/online/brain_availability.h"
#include "brains/online/brain_status.h"
#include "model/values/brain_target.h"

namespace vebo {

class ProviderHttp;
class Settings;

/// The stored key of an online provider, or an empty text.
using StoredKey = std::function<QString(const QString &provider)>;

/// Knows which brains can be asked, and looks again every hour.
class BrainHealth {
public:
    BrainHealth(Settings &settings, StoredKey storedKey, ProviderHttp &http, Clock &clock);

    std::function<void()> onChange;

    void start();
    Task<> refresh();

    const BrainStatuses &statuses() const { return statuses_; }
    BrainAvailability availability(bool localReady) const;

    /// For what comes to light between two looks.
    void setStatus(const BrainTarget &target, const BrainStatus &status);

private:
    Task<> refreshHourly();
    Task<> findCommandLineBrains();
    void lookForKeys();
    Task<> listKeylessModels();
    void tellChange() const;

    Settings &settings_;
    StoredKey storedKey_;
    ProviderHttp &http_;
    Clock &clock_;
    BrainStatuses statuses_;
    TaskSlot hourly_;
};

} // namespace vebo
