#include "voice/lowered_output.h"

#include <QFile>

#include "base/vebo_files.h"

namespace vebo {

static QString path() {
    return VeboFiles::path("lowered-output.json");
}

LoweredOutput::LoweredOutput(Clock &clock, OutputVolume &outputs)
    : clock_(clock)
    , outputs_(outputs) {
    if (const auto left = VeboFiles::load(path()))
        puttingBack_.start(putBack({(*left)["output"].toString(), (*left)["volume"].toDouble(),
                                    (*left)["lowered"].toDouble()}));
}

void LoweredOutput::begin(double users, double lowered) {
    lowered_ = {outputs_.mainOutput(), users, lowered};
    (void)VeboFiles::save(
        QJsonDocument(
            QJsonObject{{"output", lowered_->output}, {"volume", users}, {"lowered", lowered}}),
        path());
}

void LoweredOutput::end() {
    const std::optional<Lowered> lowered = std::exchange(lowered_, std::nullopt);
    if (lowered && !outputs_.volumeOf(lowered->output))
        puttingBack_.start(putBack(*lowered));
    else
        QFile::remove(path());
}

Task<> LoweredOutput::putBack(Lowered lowered) {
    std::optional<double> volume;
    while (!(volume = outputs_.volumeOf(lowered.output)))
        co_await clock_.pause(2s);
    constexpr double rounding = 0.01;
    if (std::abs(*volume - lowered.now) < rounding) // else the user has changed it
        outputs_.setVolumeOf(lowered.output, lowered.users);
    if (!lowered_)
        QFile::remove(path());
}

} // namespace vebo
