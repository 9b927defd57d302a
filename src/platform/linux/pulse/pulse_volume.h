#pragma once

#include <pulse/context.h>
#include <pulse/volume.h>

#include <QHash>
#include <QSet>

#include "platform/linux/pulse/pulse_server.h"
#include "platform/output_volume.h"

namespace vebo {

/// The volumes of the sound server's outputs.
class PulseVolume : public OutputVolume {
public:
    explicit PulseVolume(Clock &clock);
    ~PulseVolume() override;

    QString mainOutput() override { return QString::fromUtf8(main_); }
    std::optional<double> volumeOf(const QString &output) override;
    bool setVolumeOf(const QString &output, double volume) override;
    bool setMuted(bool muted) override;
    bool isMuted() override { return muted_.contains(main_); }

private:
    void readVolumes();
    /// An answer of the server's to a change.
    static void confirm(pa_context *context, int success, void *self);

    QByteArray main_;
    QHash<QByteArray, pa_cvolume> volumes_; ///< of each channel
    QHash<QByteArray, pa_cvolume> read_;    ///< while the server lists them
    QByteArray lastSet_;
    QSet<QByteArray> muted_, readMuted_;
    int unconfirmed_ = 0; ///< changes that the server's next answers may not know of
    PulseServer server_;
};

} // namespace vebo
