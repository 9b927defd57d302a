#pragma once

#include "model/audio_meter.h"
#include "ui/kit/moving_picture.h"

namespace vebo {

/// Five white bars that rise and fall about one line: as loud as the microphone hears something, or
/// without a meter by themselves, for Vebo's own voice.
class Waveform : public MovingPicture {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::AudioMeter *meter MEMBER meter_)

public:
    Waveform();

private:
    double barHeight(int bar, double time) const;
    void paint(QPainter &painter, double time) override;

    AudioMeter *meter_ = nullptr;
};

} // namespace vebo
