#include <pulse/introspect.h>
#include <pulse/stream.h>

#include "platform/audio_capture.h"
#include "platform/linux/pulse/pulse_server.h"

namespace vebo {

namespace {

constexpr pa_sample_spec format{PA_SAMPLE_FLOAT32NE, audioRate, 1};
constexpr uint32_t pieceSize = audioRate / 50 * sizeof(float);
constexpr milliseconds pauseBeforeRetry = 500ms;

/// Records from the sound server's main input, and goes on with another one when that changes.
class PulseCapture : public AudioCapture {
public:
    explicit PulseCapture(Clock &clock)
        : clock_(clock)
        , server_(clock, PA_SUBSCRIPTION_MASK_SOURCE | PA_SUBSCRIPTION_MASK_SERVER,
                  [this] { look(); }) {}
    ~PulseCapture() override { close(); }

    void start() override {
        if (!std::exchange(isWanted_, true))
            update();
    }
    void stop() override {
        isWanted_ = false;
        close();
    }
    bool hasMicrophone() const override { return microphone_ != ""; }

private:
    void look() {
        if (!server_.isConnected()) {
            found("");
            return;
        }
        PulseServer::forget(pa_context_get_source_info_by_name(
            server_.context(), "@DEFAULT_SOURCE@",
            [](pa_context *, const pa_source_info *source, int end, void *self) {
                // Where there is no microphone, what the loudspeakers play may take its place.
                const bool isMicrophone = source && source->monitor_of_sink == PA_INVALID_INDEX;
                if (source || end < 0)
                    static_cast<PulseCapture *>(self)->found(isMicrophone ? source->name : "");
            },
            this));
    }

    void found(const QByteArray &microphone) {
        const bool isOther = std::exchange(microphone_, microphone) != microphone;
        if (isOther)
            close();
        if (isOther || !microphone.isEmpty())
            update();
    }

    void update() {
        if (!isWanted_ || stream_ || !microphone_)
            return;
        if (!microphone_->isEmpty())
            open();
        else if (onLost)
            onLost();
    }

    void open() {
        stream_ = pa_stream_new(server_.context(), "Vebo", &format, nullptr);
        pa_stream_set_state_callback(
            stream_,
            [](pa_stream *stream, void *self) {
                if (!PA_STREAM_IS_GOOD(pa_stream_get_state(stream)))
                    static_cast<PulseCapture *>(self)->streamFailed();
            },
            this);
        pa_stream_set_read_callback(
            stream_,
            [](pa_stream *, size_t, void *self) { static_cast<PulseCapture *>(self)->read(); },
            this);
        const pa_buffer_attr buffer{.maxlength = uint32_t(-1), .fragsize = pieceSize};
        pa_stream_connect_record(stream_, microphone_->constData(), &buffer,
                                 pa_stream_flags_t(PA_STREAM_ADJUST_LATENCY | PA_STREAM_DONT_MOVE));
    }

    void close() {
        if (!stream_)
            return;
        pa_stream_set_state_callback(stream_, nullptr, nullptr);
        pa_stream_set_read_callback(stream_, nullptr, nullptr);
        pa_stream_disconnect(stream_);
        pa_stream_unref(std::exchange(stream_, nullptr));
    }

    /// Mostly because the microphone was unplugged; then another one may take over.
    void streamFailed() {
        close();
        if (std::exchange(hasFailed_, true) && onLost)
            onLost();
        retry_ = clock_.after(pauseBeforeRetry, [this] { look(); });
    }

    void read() {
        while (stream_ && pa_stream_readable_size(stream_) > 0) {
            const void *data = nullptr;
            size_t size = 0;
            pa_stream_peek(stream_, &data, &size);
            const auto *const samples = static_cast<const float *>(data);
            const AudioBuffer sound(samples, samples + (data ? size / sizeof(float) : 0));
            pa_stream_drop(stream_);
            hasFailed_ = false;
            if (!sound.isEmpty() && onBuffer)
                onBuffer(sound);
        }
    }

    Clock &clock_;
    bool isWanted_ = false;
    std::optional<QByteArray> microphone_; ///< its name, empty when there is none
    pa_stream *stream_ = nullptr;
    bool hasFailed_ = false; ///< since the last sound
    DelayedCall retry_;
    PulseServer server_;
};

} // namespace

std::unique_ptr<AudioCapture> AudioCapture::ofSystem(Clock &clock) {
    return std::make_unique<PulseCapture>(clock);
}

} // namespace vebo
