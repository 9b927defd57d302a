/*
 * Keeps a copy of the main output's volume in volume_, over an asynchronous connection that runs
 * on GLib's main loop. Once connected it subscribes to changes, and each change reads the volume
 * anew. When the connection fails, volume_ is emptied and connect runs again 5 seconds later.
 * While volume_ is empty, volume has no value and the setters give false.
 */
#include "platform/linux/pulse_volume.h"

#include <pulse/glib-mainloop.h>
#include <pulse/introspect.h>
#include <pulse/subscribe.h>

namespace vebo {

namespace {

constexpr const char *mainOutput = "@DEFAULT_SINK@";

// Giving up the reference doesn't cancel the request; it only frees the caller's hold on it. A
// request that failed at once is null.
void forget(pa_operation *operation) {
    if (operation)
        pa_operation_unref(operation);
}

} // namespace

PulseVolume::PulseVolume(Clock &clock)
    : clock_(clock)
    , loop_(pa_glib_mainloop_new(nullptr)) {
    connect();
}

PulseVolume::~PulseVolume() {
    disconnect();
    // The context uses this loop, so it has to go first.
    pa_glib_mainloop_free(loop_);
}

void PulseVolume::connect() {
    disconnect();
    server_ = pa_context_new(pa_glib_mainloop_get_api(loop_), "Vebo");
    pa_context_set_state_callback(
        server_,
        [](pa_context *, void *self) { static_cast<PulseVolume *>(self)->connectionChanged(); },
        this);
    pa_context_set_subscribe_callback(
        server_,
        [](pa_context *, pa_subscription_event_type_t, uint32_t, void *self) {
            static_cast<PulseVolume *>(self)->readVolume();
        },
        this);
    pa_context_connect(server_, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr);
}

void PulseVolume::disconnect() {
    if (!server_)
        return;
    // Disconnecting changes the state too; with the callback still set, connectionChanged would
    // plan another connection.
    pa_context_set_state_callback(server_, nullptr, nullptr);
    pa_context_disconnect(server_);
    pa_context_unref(std::exchange(server_, nullptr));
}

void PulseVolume::connectionChanged() {
    const pa_context_state_t state = pa_context_get_state(server_);
    if (state == PA_CONTEXT_READY) {
        // The server's own changes count as well, since they include the choice of another default
        // output.
        constexpr int changes = PA_SUBSCRIPTION_MASK_SINK | PA_SUBSCRIPTION_MASK_SERVER;
        forget(pa_context_subscribe(server_, pa_subscription_mask_t(changes), nullptr, nullptr));
        readVolume();
    } else if (!PA_CONTEXT_IS_GOOD(state)) {
        volume_.reset();
        reconnection_ = clock_.after(5s, [this] { connect(); });
    }
}

void PulseVolume::readVolume() {
    forget(pa_context_get_sink_info_by_name(
        server_, mainOutput,
        [](pa_context *, const pa_sink_info *sink, int, void *self) {
            // The list ends with a null sink, which leaves volume_ as it was.
            if (sink)
                static_cast<PulseVolume *>(self)->volume_ = sink->volume;
        },
        this));
}

std::optional<double> PulseVolume::volume() {
    if (!volume_)
        return std::nullopt;
    // The loudest channel stands for the whole output; PA_VOLUME_NORM is 1.0.
    return double(pa_cvolume_max(&*volume_)) / PA_VOLUME_NORM;
}

bool PulseVolume::setVolume(double volume) {
    if (!volume_)
        return false;
    // Scaling sets the loudest channel and keeps the balance: at 0.5, channels of 1.0 and 0.5
    // become 0.5 and 0.25. Adding 0.5 rounds to the nearest step. The copy changes at once, so
    // volume needn't wait for the server.
    pa_cvolume_scale(&*volume_, pa_volume_t(std::clamp(volume, 0.0, 1.5) * PA_VOLUME_NORM + 0.5));
    forget(pa_context_set_sink_volume_by_name(server_, mainOutput, &*volume_, nullptr, nullptr));
    return true;
}

bool PulseVolume::setMuted(bool muted) {
    if (!volume_)
        return false;
    forget(pa_context_set_sink_mute_by_name(server_, mainOutput, muted, nullptr, nullptr));
    return true;
}

} // namespace vebo
