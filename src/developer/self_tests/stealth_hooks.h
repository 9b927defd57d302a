#pragma once

#include "base/clock.h"

namespace vebo {

struct Services;

/// Live answers without anybody who speaks.
class StealthHooks {
public:
    explicit StealthHooks(Services &services);

private:
    void enroll(const QString &file);
    void replay(const QString &file);

    Services &services_;
    DelayedCall replaying_, details_;
};

} // namespace vebo
