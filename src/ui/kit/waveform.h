#pragma once

#include <cmath>

#include "model/state/voice_state.h"
#include "ui/kit/colors.h"
#include "ui/kit/moving_picture.h"

namespace vebo {

/// Five white bars that rise and fall about one line: as loud as the microphone hears something, or
/// without a meter by themselves, for Vebo's own voice.
class Waveform : public MovingPicture {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::AudioMeter *meter MEMBER meter_)

public:
    Waveform() { setImplicitSize(std::ceil(widest), 19); }

private:
    static constexpr std::array weights{0.55, 0.85, 1.0, 0.8, 0.5}; ///< how strongly each bar moves
    static constexpr double barWidth = 3;
    static constexpr double spacing = 2.5;
    static constexpr double widest = weights.size() * (barWidth + spacing) - spacing;

    double barHeight(int bar, double time) const {
        if (meter_) { // it ripples a little even in silence
            const double ripple = 0.6 + 0.4 * std::sin(9 * time + 1.3 * bar);
            return ripple * std::max(double(meter_->level()), 0.1) * weights[size_t(bar)] * 15 + 4;
        }
        // A slow wave times a fast one gives an irregular beat.
        const double beat = std::abs(std::sin(1.9 * time + bar) * std::sin(6.3 * time + 0.9 * bar));
        return (0.3 + 0.7 * beat) * 15 + 4;
    }
    void paint(QPainter &painter, double time) override {
        painter.setPen(Qt::NoPen);
        painter.setBrush(Colors::white(0.9));
        for (int bar = 0; bar < int(weights.size()); ++bar) {
            const double length = barHeight(bar, time);
            const QRectF box((width() - widest) / 2 + bar * (barWidth + spacing),
                             (height() - length) / 2, barWidth, length);
            painter.drawRoundedRect(box, barWidth / 2, barWidth / 2);
        }
    }

    AudioMeter *meter_ = nullptr;
};

} // namespace vebo
