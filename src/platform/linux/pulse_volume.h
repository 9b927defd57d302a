#pragma once

#include <pulse/context.h>
#include <pulse/volume.h>

#include "base/clock.h"
#include "platform/output_volume.h"

struct pa_glib_mainloop;

namespace vebo {

/// The volume of the sound server's main output, followed over one lasting connection.
class PulseVolume : public OutputVolume {
public:
    explicit PulseVolume(Clock &clock);
    PulseVolume(const PulseVolume &) = delete;
    PulseVolume &operator=(const PulseVolume &) = delete;
    ~PulseVolume() override;

    std::optional<double> volume() override;
    bool setVolume(double volume) override;
    bool setMuted(bool muted) override;

private:
    void connect();
    void disconnect();
    void connectionChanged();
    void readVolume();

    Clock &clock_;
    pa_glib_mainloop *loop_;
    pa_context *server_ = nullptr;
    std::optional<pa_cvolume> volume_; ///< of each channel
    Alarm reconnection_;
};

} // namespace vebo
