#include "platform/linux/pulse/pulse_server.h"

#include <pulse/glib-mainloop.h>

namespace vebo {

PulseServer::PulseServer(Clock &clock, int changes, std::function<void()> changed)
    : clock_(clock)
    , changes_(changes)
    , changed_(std::move(changed))
    , loop_(pa_glib_mainloop_new(nullptr)) {
    connect();
}

PulseServer::~PulseServer() {
    disconnect();
    pa_glib_mainloop_free(loop_);
}

bool PulseServer::isConnected() const {
    return pa_context_get_state(context_) == PA_CONTEXT_READY;
}

void PulseServer::forget(pa_operation *request) {
    if (request)
        pa_operation_unref(request);
}

void PulseServer::connect() {
    context_ = pa_context_new(pa_glib_mainloop_get_api(loop_), "Vebo");
    pa_context_set_state_callback(
        context_,
        [](pa_context *, void *self) { static_cast<PulseServer *>(self)->stateChanged(); }, this);
    pa_context_set_subscribe_callback(
        context_,
        [](pa_context *, pa_subscription_event_type_t, uint32_t, void *self) {
            static_cast<PulseServer *>(self)->changed_();
        },
        this);
    pa_context_connect(context_, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr);
}

void PulseServer::disconnect() {
    pa_context_set_state_callback(context_, nullptr, nullptr);
    pa_context_disconnect(context_);
    pa_context_unref(context_);
}

void PulseServer::stateChanged() {
    const pa_context_state_t state = pa_context_get_state(context_);
    if (state == PA_CONTEXT_READY) {
        forget(pa_context_subscribe(context_, pa_subscription_mask_t(changes_), nullptr, nullptr));
        changed_();
    } else if (!PA_CONTEXT_IS_GOOD(state)) {
        reconnection_ = clock_.after(5s, [this] {
            disconnect();
            connect();
        });
        changed_();
    }
}

} // namespace vebo
