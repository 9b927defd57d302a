#pragma once

#include "ui/kit/wave_bars.h"

namespace vebo {

/// Bars that beat by themselves while the assistant speaks.
class SpeakingWave : public WaveBars {
    Q_OBJECT
    QML_ELEMENT

public:
    using WaveBars::WaveBars;

private:
    double barHeight(int bar, double time) const override;
};

} // namespace vebo
