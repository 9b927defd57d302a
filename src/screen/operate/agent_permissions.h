#pragma once

#include <QHash>

#include "screen/perceive/running_apps.h"

namespace vebo {

/// In which programs the user lets Vebo act: for one run, or for good, which the settings keep.
class AgentPermissions {
public:
    enum class Grant { once, always, notNow };
    enum class Status { allowed, denied, unknown };

    Status status(const RunningApp &app) const;
    /// A program that has neither a desktop entry nor a window's class can't be known again: for
    /// it, always means once.
    void grant(const RunningApp &app, Grant grant);

private:
    QHash<QString, bool> thisTask_;
};

} // namespace vebo
