#pragma once

#include "base/way_back.h"

namespace vebo {

struct BatteryState {
    int percent = 0;
    bool isCharging = false;
};

struct BrightnessChange {
    int before = 0, now = 0; ///< in percent
    WayBack back;
};

/// Parts of the computer. Error::Code::notFound: it has no such part.
class Devices {
public:
    /// A test has its own folder of screens.
    static std::unique_ptr<Devices> ofSystem(const QString &backlights = "/sys/class/backlight");

    virtual ~Devices() = default;

    virtual Task<Result<BatteryState>> battery() = 0;
    virtual Task<Result<WayBack>> setWifi(bool on) = 0;
    virtual Task<Result<WayBack>> setBluetooth(bool on) = 0;
    /// Of the screen, by so many percent.
    virtual Task<Result<BrightnessChange>> stepBrightness(int step) = 0;
};

} // namespace vebo
