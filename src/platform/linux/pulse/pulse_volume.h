#pragma once

#include <pulse/volume.h>

#include "platform/linux/pulse/pulse_server.h"
#include "platform/output_volume.h"

namespace vebo {

/// The volume of the sound server's main output.
class PulseVolume : public OutputVolume {
public:
    explicit PulseVolume(Clock &clock);
    ~PulseVolume() override;

    std::optional<double> volume() override;
    bool setVolume(double volume) override;
    bool setMuted(bool muted) override;

private:
    void readVolume();

    std::optional<pa_cvolume> volume_; ///< of each channel
    int unconfirmed_ = 0;              ///< changes that the server's next answers may not know of
    PulseServer server_;
};

} // namespace vebo
