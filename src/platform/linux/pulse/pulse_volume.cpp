#include "platform/output_volume.h"

#include <pulse/context.h>
#include <pulse/introspect.h>
#include <pulse/mainloop.h>
#include <pulse/volume.h>
#include <QHash>
#include <QSet>

#include "platform/linux/pulse/pulse_server.h"

namespace vebo {

namespace {

/// Waits until it is done, for a second at most.
void setAtOnce(const QByteArray &output, const pa_cvolume &volume) {
    pa_mainloop *const loop = pa_mainloop_new();
    pa_context *const server = pa_context_new(pa_mainloop_get_api(loop), "Vebo");
    pa_context_connect(server, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr);
    pa_operation *request = nullptr;
    const SystemClock clock;
    const milliseconds end = clock.uptime() + 1s;
    while (clock.uptime() < end && PA_CONTEXT_IS_GOOD(pa_context_get_state(server)) &&
           !(request && pa_operation_get_state(request) == PA_OPERATION_DONE)) {
        if (!request && pa_context_get_state(server) == PA_CONTEXT_READY)
            request = pa_context_set_sink_volume_by_name(server, output.constData(), &volume,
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

/// The volumes of the sound server's outputs.
class PulseVolume : public OutputVolume {
public:
    explicit PulseVolume(Clock &clock)
        : server_(clock, PA_SUBSCRIPTION_MASK_SINK | PA_SUBSCRIPTION_MASK_SERVER,
                  [this] { readVolumes(); }) {}

    ~PulseVolume() override {
        // When the program ends, its event loop doesn't send the last request any more.
        if (volumes_.contains(lastSet_) && pa_context_is_pending(server_.context()))
            setAtOnce(lastSet_, volumes_[lastSet_]);
    }

    QString mainOutput() override { return QString::fromUtf8(main_); }
    std::optional<double> volumeOf(const QString &output) override {
        const auto volume = volumes_.constFind(output.toUtf8());
        if (volume == volumes_.cend())
            return std::nullopt;
        return double(pa_cvolume_max(&*volume)) / PA_VOLUME_NORM;
    }

    bool setVolumeOf(const QString &output, double level) override {
        const auto volume = volumes_.find(output.toUtf8());
        if (volume == volumes_.end())
            return false;
        lastSet_ = volume.key();
        pa_cvolume_scale(&*volume, pa_volume_t(std::clamp(level, 0.0, 1.5) * PA_VOLUME_NORM + 0.5));
        PulseServer::forget(pa_context_set_sink_volume_by_name(
            server_.context(), lastSet_.constData(), &*volume, confirm, this));
        ++unconfirmed_;
        return true;
    }

    bool setMuted(bool muted) override {
        if (main_.isEmpty())
            return false;
        if (muted)
            muted_ += main_;
        else
            muted_ -= main_;
        PulseServer::forget(pa_context_set_sink_mute_by_name(
            server_.context(), PulseServer::mainOutput, muted, confirm, this));
        ++unconfirmed_;
        return true;
    }

    bool isMuted() override { return muted_.contains(main_); }

private:
    void readVolumes() {
        if (!server_.isConnected()) {
            main_.clear();
            volumes_.clear();
            unconfirmed_ = 0;
            return;
        }
        PulseServer::forget(pa_context_get_server_info(
            server_.context(),
            [](pa_context *, const pa_server_info *server, void *self) {
                if (server)
                    static_cast<PulseVolume *>(self)->main_ = server->default_sink_name;
            },
            this));
        server_.ask<&PulseVolume::addOutput>(this, pa_context_get_sink_info_list);
    }

    void addOutput(const pa_sink_info *sink) {
        if (sink) {
            read_[sink->name] = sink->volume;
            if (sink->mute)
                readMuted_ += sink->name;
            return;
        }
        const auto read = std::exchange(read_, {});
        const auto muted = std::exchange(readMuted_, {});
        if (unconfirmed_)
            return;
        volumes_ = read;
        muted_ = muted;
    }

    /// An answer of the server's to a change.
    static void confirm(pa_context *, int, void *self) {
        --static_cast<PulseVolume *>(self)->unconfirmed_;
    }

    QByteArray main_;
    QHash<QByteArray, pa_cvolume> volumes_; ///< of each channel
    QHash<QByteArray, pa_cvolume> read_;    ///< while the server lists them
    QByteArray lastSet_;
    QSet<QByteArray> muted_, readMuted_;
    int unconfirmed_ = 0; ///< changes that the server's next answers may not know of
    PulseServer server_;
};

} // namespace

std::unique_ptr<OutputVolume> OutputVolume::ofSystem(Clock &clock) {
    return std::make_unique<PulseVolume>(clock);
}

} // namespace vebo
