/*
 * Records what one program plays by tapping each of its playback streams and mixing the taps into
 * one signal. PulseServer's callback leads to look, which lists the recording streams and then the
 * playing ones, gathering them in recorders_ and players_. When the second list ends, addPlayer
 * drops and attaches taps to match it. Sound from any tap goes through mix to onBuffer.
 */
#include <map>

#include <pulse/introspect.h>
#include <QSet>

#include "base/content_of.h"
#include "platform/audio_capture.h"
#include "platform/linux/pulse/pulse_recording.h"
#include "platform/linux/pulse/pulse_server.h"
#include "platform/linux/pulse/stream_program.h"

namespace vebo {

namespace {

/// A stream that is further behind the others has nothing to say.
constexpr qsizetype longestWait = audioRate / 10;
constexpr milliseconds pauseBeforeRetry = 100ms;

// The name in this file stands in parentheses and may itself hold spaces or parentheses, so the
// text is cut after the last one. "4321 (a (b) c) S 1200 ..." leaves " S 1200 ...", whose part 2
// is the parent, 1200. Without such a part the result is 0, which ends the walk in belongs.
qint64 parentOf(qint64 process) {
    const QByteArray state = contentOf(QString("/proc/%1/stat").arg(process));
    return state.split(')').last().split(' ').value(2).toLongLong();
}

/// Records each stream that a program's processes play, and mixes them.
class SystemAudioCapture : public AudioCapture {
public:
    SystemAudioCapture(Clock &clock, QString program)
        : clock_(clock)
        , program_(std::move(program))
        , server_(clock, PA_SUBSCRIPTION_MASK_SINK_INPUT | PA_SUBSCRIPTION_MASK_SOURCE_OUTPUT,
                  [this] { look(); }) {}
    // The recordings use the context of server_, which as the last member is destroyed before
    // taps_; so they are ended here first.
    ~SystemAudioCapture() override { stop(); }

    void start() override {
        isWanted_ = true;
        if (server_.isConnected())
            look();
    }
    void stop() override {
        // Lists may still be under way; with this false, their end attaches nothing and a pending
        // retry does nothing.
        isWanted_ = false;
        taps_.clear();
    }
    bool hasMicrophone() const override { return true; }

private:
    struct Tap {
        std::optional<PulseRecording> recording;
        AudioBuffer unmixed;
    };

    /// First who records, then who plays.
    void look() {
        if (!isWanted_)
            return;
        if (!server_.isConnected()) {
            taps_.clear();
            // isLost_ lets onLost be called once for each loss, until a look finds the connection
            // again.
            if (!std::exchange(isLost_, true) && onLost)
                onLost();
            return;
        }
        isLost_ = false;
        // The order matters: the server answers requests in turn, so recorders_ is complete before
        // belongs judges the first player.
        server_.ask<&SystemAudioCapture::addRecorder>(this, pa_context_get_source_output_info_list);
        server_.ask<&SystemAudioCapture::addPlayer>(this, pa_context_get_sink_input_info_list);
    }

    // The dot keeps similar names apart: for the program "a.b", "a.b.helper" matches but "a.bc"
    // doesn't.
    bool isProgram(const StreamProgram &other) const {
        return other.id == program_ || other.id.startsWith(program_ + '.');
    }

    void addRecorder(const pa_source_output_info *stream) {
        if (!stream)
            return;
        if (const StreamProgram recorder(stream->proplist);
            isProgram(recorder) && recorder.process > 0)
            recorders_ += recorder.process;
    }

    /// A helper of the program has a name of its own; so has a browser that was opened from it.
    bool belongs(const StreamProgram &player) const {
        if (isProgram(player))
            return true;
        // An empty id is Vebo's own stream. A known program stands for itself, even if this
        // program has started it.
        if (player.id.isEmpty() || player.isKnown)
            return false;
        // Climbs from parent to parent until it meets a process that records. If 4400 plays, its
        // parent is 4300 and 4300 records, the player belongs. Reaching 1 or 0 means that no
        // ancestor does.
        qint64 process = player.process;
        while (process > 1 && !recorders_.contains(process))
            process = parentOf(process);
        return process > 1;
    }

    void addPlayer(const pa_sink_input_info *stream) {
        if (stream) {
            if (belongs(StreamProgram(stream->proplist)))
                players_ += stream->index;
            return;
        }
        // A null stream marks the end of the list. Both sets are emptied for the next look, while
        // taps whose player is still listed go on undisturbed.
        recorders_.clear();
        const QSet<uint32_t> players = std::exchange(players_, {});
        std::erase_if(taps_, [&](const auto &tap) { return !players.contains(tap.first); });
        for (const uint32_t player : players)
            if (isWanted_ && !taps_.contains(player))
                attach(player);
    }

    void attach(uint32_t player) {
        // hear keeps a reference to this tap. That works because std::map leaves its elements in
        // place when others come or go.
        Tap &tap = taps_[player];
        const auto hear = [this, &tap](const AudioBuffer &sound) {
            tap.unmixed += sound;
            mix();
        };
        // Mostly the player has moved to another output, such as a headset.
        const auto attachAgain = [this, player] {
            taps_.erase(player);
            // Looking again, rather than attaching directly, leaves out a player that has gone in
            // the meantime.
            retry_ = clock_.after(pauseBeforeRetry, [this] { look(); });
        };
        tap.recording.emplace(server_.context(), PulseRecording::Player{player},
                              PulseRecording::Callbacks{hear, attachAgain});
    }

    // Passes on as much as all taps have, unless one lags more than longestWait behind the
    // fullest. If that were 1600, taps holding 500 and 800 samples would give 500; taps holding 0
    // and 2000 would give 400, with the empty one adding nothing. It runs when a tap has heard
    // something, so taps_ isn't empty.
    void mix() {
        qsizetype least = std::numeric_limits<qsizetype>::max();
        qsizetype most = 0;
        for (const auto &[player, tap] : taps_) {
            least = std::min(least, tap.unmixed.size());
            most = std::max(most, tap.unmixed.size());
        }
        AudioBuffer sound(std::max(least, most - longestWait));
        for (auto &[player, tap] : taps_) {
            const qsizetype count = std::min(sound.size(), tap.unmixed.size());
            for (qsizetype i = 0; i < count; ++i)
                sound[i] += tap.unmixed[i];
            tap.unmixed.remove(0, count);
        }
        if (!sound.isEmpty() && onBuffer)
            onBuffer(sound);
    }

    Clock &clock_;
    QString program_;
    bool isWanted_ = false;
    bool isLost_ = false;
    QSet<qint64> recorders_; ///< its processes that use the microphone
    QSet<uint32_t> players_; ///< its streams, while they are being listed
    std::map<uint32_t, Tap> taps_;
    DelayedCall retry_;
    // Declared last, so that the members its callback uses exist before it does.
    PulseServer server_;
};

} // namespace

std::unique_ptr<AudioCapture> AudioCapture::ofProgram(Clock &clock, const QString &programID) {
    return std::make_unique<SystemAudioCapture>(clock, programID);
}

} // namespace vebo
