#pragma once

#include "model/audio_meter.h"
#include "ui/kit/wave_bars.h"

namespace vebo {

/// How loud the microphone is. The bars ripple a little even in silence.
class Waveform : public WaveBars {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::AudioMeter *meter MEMBER meter_ REQUIRED)
    /// How strongly each of the five bars follows the level.
    Q_PROPERTY(QList<double> weights MEMBER weights_)

public:
    using WaveBars::WaveBars;

    static double barHeight(int bar, double time, double level, double weight);

private:
    double barHeight(int bar, double time) const override;

    AudioMeter *meter_ = nullptr;
    QList<double> weights_{0.55, 0.85, 1.0, 0.8, 0.5};
};

} // namespace vebo
