#include "platform/audio_use.h"

#include <pulse/introspect.h>
#include <QSet>

#include "platform/linux/pulse/pulse_server.h"
#include "platform/linux/pulse/stream_program.h"
#include "platform/linux/xdg/linux_applications.h"

namespace vebo {

namespace {

/// For those of which the system says no more than that they come over USB or Bluetooth
bool soundsWorn(const QString &name) {
    static constexpr std::array words{"airpods",    "headphone", "headset",      "cuffie",
                                      "auricolari", "earbuds",   "buds",         "beats",
                                      "wh-",        "wf-",       "quietcomfort", "qc ",
                                      "jabra",      "momentum",  "powerbeats"};
    return std::ranges::any_of(words, [&](const char *word) {
        return name.contains(QLatin1StringView(word), Qt::CaseInsensitive);
    });
}

bool areHeadphones(const pa_sink_info &sink) {
    const QString form = property(sink.proplist, PA_PROP_DEVICE_FORM_FACTOR);
    const QString bus = property(sink.proplist, PA_PROP_DEVICE_BUS);
    const int port = sink.active_port ? sink.active_port->type : PA_DEVICE_PORT_TYPE_UNKNOWN;
    return form == "headphone" || form == "headset" || port == PA_DEVICE_PORT_TYPE_HEADPHONES ||
           port == PA_DEVICE_PORT_TYPE_HEADSET ||
           ((bus == "usb" || bus == "bluetooth") &&
            soundsWorn(QString::fromUtf8(sink.description)));
}

/// Clicks of the desktop, and what is read out to those who don't see it.
bool isDesktopSound(const pa_proplist *stream) {
    const QString role = property(stream, PA_PROP_MEDIA_ROLE);
    return role == "event" || role == "a11y" ||
           property(stream, PA_PROP_APPLICATION_PROCESS_BINARY).startsWith("sd_");
}

/// Whether the stream only moves a needle, as in a volume control.
bool isMeter(const pa_source_output_info &stream) {
    return qstrcmp(stream.resample_method, "peaks") == 0 ||
           property(stream.proplist, "resample.peaks") == "true";
}

class PulseAudioUse : public AudioUse {
public:
    explicit PulseAudioUse(Clock &clock)
        : server_(clock,
                  PA_SUBSCRIPTION_MASK_SINK | PA_SUBSCRIPTION_MASK_SOURCE |
                      PA_SUBSCRIPTION_MASK_SINK_INPUT | PA_SUBSCRIPTION_MASK_SOURCE_OUTPUT |
                      PA_SUBSCRIPTION_MASK_SERVER,
                  [this] { read(); }) {}

    QStringList microphoneUsers() const override { return now_.microphoneUsers; }
    QStringList players() const override { return now_.players; }
    bool usesHeadphones() const override { return now_.usesHeadphones; }

private:
    struct Picture {
        bool usesHeadphones = false;
        uint32_t mainSink = PA_INVALID_INDEX;
        QSet<uint32_t> monitors; ///< sources that give what an output plays
        QStringList microphoneUsers, players;
    };

    /// The last answer completes the picture.
    void read() {
        if (!server_.isConnected()) {
            now_ = next_ = {};
            return;
        }
        using Self = PulseAudioUse;
        server_.ask<&Self::addMainOutput>(this, pa_context_get_sink_info_by_name,
                                          PulseServer::mainOutput);
        server_.ask<&Self::addSource>(this, pa_context_get_source_info_list);
        server_.ask<&Self::addPlayer>(this, pa_context_get_sink_input_info_list);
        server_.ask<&Self::addRecorder>(this, pa_context_get_source_output_info_list);
    }

    void addMainOutput(const pa_sink_info *sink) {
        if (!sink)
            return;
        next_.mainSink = sink->index;
        next_.usesHeadphones = areHeadphones(*sink);
    }

    void addSource(const pa_source_info *source) {
        if (source && source->monitor_of_sink != PA_INVALID_INDEX)
            next_.monitors += source->index;
    }

    void addPlayer(const pa_sink_input_info *stream) {
        if (stream && !stream->corked && stream->client != PA_INVALID_INDEX &&
            stream->sink == next_.mainSink && !isDesktopSound(stream->proplist))
            add(next_.players, StreamProgram(stream->proplist).id);
    }

    void addRecorder(const pa_source_output_info *stream) {
        if (!stream)
            now_ = std::exchange(next_, {});
        else if (!stream->corked && stream->client != PA_INVALID_INDEX &&
                 !next_.monitors.contains(stream->source) && !isMeter(*stream) &&
                 isApplication(stream->proplist))
            add(next_.microphoneUsers, StreamProgram(stream->proplist).id);
    }

    /// Tools and noise filters record too, some of them all day. Until a program has been looked
    /// up it counts as one of those.
    bool isApplication(const pa_proplist *stream) {
        const auto [process, file, id, isKnown] = StreamProgram(stream);
        if (id.isEmpty() || property(stream, PA_PROP_MEDIA_ROLE) == "filter")
            return false;
        if (isKnown)
            return true;
        if (!isInMenu_.contains(id)) {
            isInMenu_[id] = false;
            lookUps_.start(lookUp(id, file));
        }
        return isInMenu_[id];
    }

    Task<> lookUp(QString id, QString file) {
        if (!co_await hasDesktopEntry(file, id))
            co_return;
        isInMenu_[id] = true;
        read();
    }

    static void add(QStringList &programs, const QString &program) {
        const auto place = std::ranges::lower_bound(programs, program);
        if (!program.isEmpty() && (place == programs.end() || *place != program))
            programs.insert(place, program);
    }

    Picture now_, next_;
    QHash<QString, bool> isInMenu_;
    PulseServer server_;
    TaskGroup lookUps_;
};

} // namespace

std::unique_ptr<AudioUse> AudioUse::ofSystem(Clock &clock) {
    return std::make_unique<PulseAudioUse>(clock);
}

} // namespace vebo
