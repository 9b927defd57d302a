#pragma once

#include "base/error.h"
#include "base/task.h"

namespace vebo {

struct BatteryState {
    int percent = 0;
    bool isCharging = false;
};

/// Parts of the computer. Error::Code::notFound: it has no such part.
class Devices {
public:
    virtual ~Devices() = default;

    virtual Task<Result<BatteryState>> battery() = 0;
    virtual Task<Result<>> setWifi(bool on) = 0;
    virtual Task<Result<>> setBluetooth(bool on) = 0;
    /// Gives the brightness of the screen after the step, both in percent.
    virtual Task<Result<int>> stepBrightness(int step) = 0;
};

} // namespace vebo
