#include "platform/sound.h"

#include <pulse/pulseaudio.h>

#include "platform/linux/pulse/pulse_server.h"

namespace vebo {

namespace {

/// A connection to the sound server with one stream, for one sound. It lives on the main thread's
/// event loop. The server, which speaks to PipeWire's clients as well, gets up to 10 seconds of
/// sound in advance, so that a busy event loop isn't heard.
class Playback {
public:
    explicit Playback(int samplesPerSecond)
        : format_{PA_SAMPLE_S16LE, uint32_t(samplesPerSecond), 1} {}
    Q_DISABLE_COPY(Playback)
    ~Playback() {
        if (stream_) {
            pa_stream_disconnect(stream_);
            pa_stream_unref(stream_);
        }
    }

    /// This and the following give false when there is no sound server, or not any more.
    Task<bool> open() {
        co_await news_.next();
        if (!server_.isConnected())
            co_return false;
        stream_ = pa_stream_new(server_.context(), "Vebo", &format_, nullptr);
        pa_stream_set_state_callback(stream_, [](pa_stream *, void *self) { wake(self); }, this);
        pa_stream_set_write_callback(
            stream_, [](pa_stream *, size_t, void *self) { wake(self); }, this);
        // The sound card is asked for the shortest delay that doesn't crackle.
        const auto bytes = [this](pa_usec_t time) {
            return uint32_t(pa_usec_to_bytes(time, &format_));
        };
        const pa_buffer_attr buffer{.maxlength = uint32_t(-1),
                                    .tlength = bytes(10 * PA_USEC_PER_SEC),
                                    .prebuf = bytes(20 * PA_USEC_PER_MSEC),
                                    .minreq = bytes(20 * PA_USEC_PER_MSEC)};
        pa_stream_connect_playback(stream_, nullptr, &buffer, PA_STREAM_EARLY_REQUESTS, nullptr,
                                   nullptr);
        while (pa_stream_get_state(stream_) == PA_STREAM_CREATING)
            co_await news_.next();
        co_return isOpen();
    }

    Task<bool> write(QByteArray bytes) {
        unwritten_ += bytes;
        while (isOpen() && unwritten_.size() > 1) { // half a sample waits for its other half
            const size_t count =
                qMin(size_t(unwritten_.size()) & ~size_t(1), pa_stream_writable_size(stream_));
            if (count == 0) {
                co_await news_.next();
                continue;
            }
            pa_stream_write(stream_, unwritten_.constData(), count, nullptr, 0, PA_SEEK_RELATIVE);
            unwritten_.remove(0, qsizetype(count));
        }
        co_return isOpen();
    }

    Task<bool> finish() {
        PulseServer::forget(pa_stream_drain(
            stream_,
            [](pa_stream *, int, void *self) {
                static_cast<Playback *>(self)->isHeard_ = true;
                wake(self);
            },
            this));
        while (isOpen() && !isHeard_)
            co_await news_.next();
        co_return isOpen();
    }

private:
    static void wake(void *self) { static_cast<Playback *>(self)->news_.push({}); }
    bool isOpen() const { return pa_stream_get_state(stream_) == PA_STREAM_READY; }

    pa_sample_spec format_;
    Channel<std::monostate> news_; ///< something of it has changed
    SystemClock clock_;
    PulseServer server_{clock_, PA_SUBSCRIPTION_MASK_NULL, [this] { wake(this); }};
    pa_stream *stream_ = nullptr;
    QByteArray unwritten_;
    bool isHeard_ = false;
};

} // namespace

Task<Result<>> playSound(Channel<QByteArray> samples, int samplesPerSecond) {
    const auto noSound = failure(Error::Code::unavailable, "no sound server");
    Playback playback(samplesPerSecond);
    if (!co_await playback.open())
        co_return noSound;
    while (auto piece = co_await samples.next())
        if (!co_await playback.write(*std::move(piece)))
            co_return noSound;
    if (!co_await playback.finish())
        co_return noSound;
    co_return Result<>();
}

} // namespace vebo
