#include "platform/linux/pulse/pulse_volume.h"

#include <pulse/introspect.h>
#include <pulse/mainloop.h>

namespace vebo {

namespace {

/// Waits until it is done, for a second at most.
void setAtOnce(const pa_cvolume &volume) {
    pa_mainloop *const loop = pa_mainloop_new();
    pa_context *const server = pa_context_new(pa_mainloop_get_api(loop), "Vebo");
    pa_context_connect(server, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr);
    pa_operation *request = nullptr;
    const SystemClock clock;
    const milliseconds end = clock.uptime() + 1s;
    while (clock.uptime() < end && PA_CONTEXT_IS_GOOD(pa_context_get_state(server)) &&
           !(request && pa_operation_get_state(request) == PA_OPERATION_DONE)) {
        if (!request && pa_context_get_state(server) == PA_CONTEXT_READY)
            request = pa_context_set_sink_volume_by_name(server, PulseServer::mainOutput, &volume,
                                                         nullptr, nullptr);
        pa_mainloop_prepare(loop, 100'000);
        pa_mainloop_poll(loop);
        pa_mainloop_dispatch(loop);
    }
    PulseServer::forget(request);
    pa_context_disconnect(server);
    pa_context_unref(server);
    pa_mainloop_free(loop);
}

} // namespace

PulseVolume::PulseVolume(Clock &clock)
    : server_(clock, PA_SUBSCRIPTION_MASK_SINK | PA_SUBSCRIPTION_MASK_SERVER,
              [this] { readVolume(); }) {}

PulseVolume::~PulseVolume() {
    // When the program ends, its event loop doesn't send the last request any more.
    if (volume_ && pa_context_is_pending(server_.context()))
        setAtOnce(*volume_);
}

void PulseVolume::readVolume() {
    if (!server_.isConnected()) {
        volume_.reset();
        unconfirmed_ = 0;
        return;
    }
    PulseServer::forget(pa_context_get_sink_info_by_name(
        server_.context(), PulseServer::mainOutput,
        [](pa_context *, const pa_sink_info *sink, int, void *self) {
            const auto volume = static_cast<PulseVolume *>(self);
            if (sink && !volume->unconfirmed_)
                volume->volume_ = sink->volume;
        },
        this));
}

std::optional<double> PulseVolume::volume() {
    if (!volume_)
        return std::nullopt;
    return double(pa_cvolume_max(&*volume_)) / PA_VOLUME_NORM;
}

bool PulseVolume::setVolume(double volume) {
    if (!volume_)
        return false;
    pa_cvolume_scale(&*volume_, pa_volume_t(std::clamp(volume, 0.0, 1.5) * PA_VOLUME_NORM + 0.5));
    PulseServer::forget(pa_context_set_sink_volume_by_name(
        server_.context(), PulseServer::mainOutput, &*volume_,
        [](pa_context *, int, void *self) { --static_cast<PulseVolume *>(self)->unconfirmed_; },
        this));
    ++unconfirmed_;
    return true;
}

bool PulseVolume::setMuted(bool muted) {
    if (!volume_)
        return false;
    PulseServer::forget(pa_context_set_sink_mute_by_name(server_.context(), PulseServer::mainOutput,
                                                         muted, nullptr, nullptr));
    return true;
}

} // namespace vebo
