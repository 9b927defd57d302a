#include <pulse/introspect.h>

#include "platform/audio_capture.h"
#include "platform/linux/pulse/echo_canceller.h"
#include "platform/linux/pulse/pulse_recording.h"
#include "platform/linux/pulse/pulse_server.h"

namespace vebo {

namespace {

constexpr milliseconds pauseBeforeRetry = 500ms;
constexpr auto subscribed = pa_subscription_mask_t(
    PA_SUBSCRIPTION_MASK_SOURCE | PA_SUBSCRIPTION_MASK_SERVER | PA_SUBSCRIPTION_MASK_SINK_INPUT);

/// What the loudspeakers play, to be taken out of what the microphone hears.
struct Echo {
    EchoCanceller canceller;
    PulseRecording played;

    Echo(pa_context *server, const char *monitor, std::function<void()> onEnd)
        : played(server, PulseRecording::Source{monitor},
                 {[this](const AudioBuffer &sound) { canceller.play(sound); }, std::move(onEnd)}) {}
};

/// Records from the sound server's main input, and goes on with another one when that changes.
class PulseCapture : public AudioCapture {
public:
    explicit PulseCapture(Clock &clock)
        : clock_(clock)
        , server_(clock, subscribed, [this] { look(); }) {}
    ~PulseCapture() override { stop(); }

    void start() override {
        if (!std::exchange(isWanted_, true))
            update();
    }
    void stop() override {
        isWanted_ = false;
        close();
    }
    bool hasMicrophone() const override { return microphone_ != ""; }
    bool isMuted() const override { return isMuted_; }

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
                auto *const capture = static_cast<PulseCapture *>(self);
                if (!source && end >= 0)
                    return;
                capture->isMuted_ = isMicrophone && source->mute;
                capture->found(isMicrophone ? source->name : "");
            },
            this));
        lookForPlayers();
    }

    void lookForPlayers() {
        server_.ask<&PulseCapture::notePlayer>(this, pa_context_get_sink_input_info_list);
    }

    void notePlayer(const pa_sink_input_info *player) {
        if (player)
            isPlaying_ |= !player->corked;
        else
            followEcho(std::exchange(isPlaying_, false));
    }

    void followEcho(bool isPlaying) {
        if (!isPlaying)
            forgetEcho();
        else if (stream_ && !echo_)
            server_.ask<&PulseCapture::takeOutEcho>(this, pa_context_get_sink_info_by_name,
                                                    PulseServer::mainOutput);
    }

    /// PipeWire takes "@DEFAULT_MONITOR@" for the microphone.
    void takeOutEcho(const pa_sink_info *output) {
        if (output && stream_ && !echo_)
            echo_.emplace(server_.context(), output->monitor_source_name, [this] { forgetEcho(); });
    }

    void forgetEcho() {
        const AudioBuffer rest = echo_ ? echo_->canceller.rest() : AudioBuffer();
        echo_.reset();
        tell(rest);
    }

    void tell(const AudioBuffer &sound) {
        if (onBuffer && !sound.isEmpty())
            onBuffer(sound);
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
        stream_.emplace(server_.context(), PulseRecording::Source{*microphone_},
                        PulseRecording::Callbacks{[this](const AudioBuffer &sound) { hear(sound); },
                                                  [this] { streamFailed(); }});
        lookForPlayers();
    }

    void close() {
        if (stream_ && isWanted_)
            onBreak();
        stream_.reset();
        echo_.reset();
    }

    /// Mostly because the microphone was unplugged; then another one may take over.
    void streamFailed() {
        close();
        if (std::exchange(hasFailed_, true) && onLost)
            onLost();
        retry_ = clock_.after(pauseBeforeRetry, [this] { look(); });
    }

    void hear(const AudioBuffer &sound) {
        hasFailed_ = false;
        tell(echo_ ? echo_->canceller.clean(sound) : sound);
    }

    Clock &clock_;
    bool isWanted_ = false;
    std::optional<QByteArray> microphone_; ///< its name, empty when there is none
    bool isMuted_ = false;
    std::optional<PulseRecording> stream_;
    bool isPlaying_ = false; ///< as far as the server has told
    std::optional<Echo> echo_;
    bool hasFailed_ = false; ///< since the last sound
    DelayedCall retry_;
    PulseServer server_;
};

} // namespace

std::unique_ptr<AudioCapture> AudioCapture::ofSystem(Clock &clock) {
    return std::make_unique<PulseCapture>(clock);
}

} // namespace vebo
