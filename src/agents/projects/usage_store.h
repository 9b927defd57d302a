#pragma once

#include <functional>

#include "agents/projects/usage_ledger.h"
#include "base/clock.h"

namespace vebo {

/// Keeps the agents' usage in a file of its own.
class UsageStore {
public:
    /// One that makes no sense is set aside, and the ledger starts empty.
    UsageStore(const QString &path, Clock &clock);

    const UsageLedger &ledger() const { return ledger_; }

    void countJob();
    void record(const JobUsage &usage);
    void update(const UsageLimit &limit);

    /// Called after each change.
    std::function<void()> onChange;

private:
    void changed();

    QString path_;
    Clock &clock_;
    UsageLedger ledger_;
};

} // namespace vebo
