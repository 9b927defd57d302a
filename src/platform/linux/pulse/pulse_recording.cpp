#include "platform/linux/pulse/pulse_recording.h"

namespace vebo {

static constexpr pa_sample_spec format{PA_SAMPLE_FLOAT32NE, audioRate, 1};
/// Waking up for each piece is nearly all that listening to a quiet room costs.
static constexpr uint32_t pieceSize = audioRate * 3 / 100 * sizeof(float);

PulseRecording::PulseRecording(pa_context *server, Callbacks callbacks)
    : stream_(pa_stream_new(server, "Vebo", &format, nullptr))
    , callbacks_(std::move(callbacks)) {}

PulseRecording::PulseRecording(pa_context *server, const Source &source, Callbacks callbacks)
    : PulseRecording(server, std::move(callbacks)) {
    connect(source.name.constData());
}

PulseRecording::PulseRecording(pa_context *server, Player player, Callbacks callbacks)
    : PulseRecording(server, std::move(callbacks)) {
    pa_stream_set_monitor_stream(stream_, player.stream);
    connect(nullptr); // the server knows best where the player is
}

PulseRecording::~PulseRecording() {
    pa_stream_set_state_callback(stream_, nullptr, nullptr);
    pa_stream_set_read_callback(stream_, nullptr, nullptr);
    if (pa_stream_get_state(stream_) != PA_STREAM_CREATING) {
        pa_stream_disconnect(stream_);
    } else { // it can't be ended before it is there, and would record for ever
        const auto end = [](pa_stream *stream, void *) {
            if (pa_stream_get_state(stream) == PA_STREAM_READY)
                pa_stream_disconnect(stream);
        };
        pa_stream_set_state_callback(stream_, end, nullptr);
    }
    pa_stream_unref(stream_);
}

void PulseRecording::connect(const char *source) {
    pa_stream_set_state_callback(
        stream_,
        [](pa_stream *stream, void *self) {
            if (PA_STREAM_IS_GOOD(pa_stream_get_state(stream)))
                return;
            const auto call = static_cast<PulseRecording *>(self)->callbacks_.onEnd;
            call();
        },
        this);
    pa_stream_set_read_callback(
        stream_,
        [](pa_stream *, size_t, void *self) { static_cast<PulseRecording *>(self)->read(); }, this);
    const pa_buffer_attr buffer{.maxlength = uint32_t(-1), .fragsize = pieceSize};
    pa_stream_connect_record(stream_, source, &buffer,
                             pa_stream_flags_t(PA_STREAM_ADJUST_LATENCY | PA_STREAM_DONT_MOVE));
}

void PulseRecording::read() {
    AudioBuffer sound;
    const void *data = nullptr;
    size_t size = 0;
    while (pa_stream_peek(stream_, &data, &size) == 0 && size > 0) {
        const auto *const samples = static_cast<const float *>(data);
        sound.append(AudioBuffer(samples, samples + (data ? size / sizeof(float) : 0)));
        pa_stream_drop(stream_);
    }
    if (const auto call = callbacks_.onBuffer; !sound.isEmpty())
        call(sound);
}

} // namespace vebo
