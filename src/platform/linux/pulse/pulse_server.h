#pragma once

#include <pulse/context.h>
#include <pulse/subscribe.h>

#include "base/clock.h"

struct pa_glib_mainloop;

namespace vebo {

/// A lasting connection to the sound server, which speaks to PipeWire's clients as well. Once lost,
/// it comes back by itself.
class PulseServer {
public:
    /// `changed` is called when one of these things has changed, and when the connection has come
    /// or gone.
    PulseServer(Clock &clock, int changes, std::function<void()> changed);
    Q_DISABLE_COPY(PulseServer)
    ~PulseServer();

    bool isConnected() const;
    pa_context *context() const { return context_; }

    /// The main output, for functions that take a name.
    static constexpr const char *mainOutput = "@DEFAULT_SINK@";

    /// For requests whose end nobody waits for.
    static void forget(pa_operation *request);

    /// Asks with a function such as pa_context_get_sink_info_list. `take` gets each entry of the
    /// answer, and null after the last. The server answers one question after the other.
    template <auto take, typename Asker, typename Question, typename... Which>
    void ask(Asker *asker, Question question, Which... which) {
        const auto pass = [](pa_context *, const auto *entry, int, void *self) {
            (static_cast<Asker *>(self)->*take)(entry);
        };
        forget(question(context_, which..., pass, asker));
    }

private:
    void connect();
    void disconnect();
    void stateChanged();

    Clock &clock_;
    int changes_;
    std::function<void()> changed_;
    pa_glib_mainloop *loop_;
    pa_context *context_ = nullptr;
    DelayedCall reconnection_;
};

} // namespace vebo
