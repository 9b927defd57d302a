#pragma once

#include "platform/devices.h"

namespace vebo {

/// The services that look after batteries, networks and screens.
class LinuxDevices : public Devices {
public:
    /// A test has its own folder of screens.
    explicit LinuxDevices(QString backlights = "/sys/class/backlight")
        : backlights_(std::move(backlights)) {}

    Task<Result<BatteryState>> battery() override;
    Task<Result<WayBack>> setWifi(bool on) override;
    Task<Result<WayBack>> setBluetooth(bool on) override;
    Task<Result<BrightnessChange>> stepBrightness(int step) override;

private:
    QString backlights_;
};

} // namespace vebo
