#include "ui/kit/waveform.h"

#include <cmath>

#include <QPainter>

#include "ui/kit/colors.h"

namespace vebo {

namespace {
constexpr std::array weights{0.55, 0.85, 1.0, 0.8, 0.5}; ///< how strongly each bar moves
constexpr double barWidth = 3;
constexpr double spacing = 2.5;
constexpr double widest = weights.size() * (barWidth + spacing) - spacing;
} // namespace

Waveform::Waveform() {
    setImplicitSize(std::ceil(widest), 19);
}

double Waveform::barHeight(int bar, double time) const {
    if (meter_) { // it ripples a little even in silence
        const double ripple = 0.6 + 0.4 * std::sin(9 * time + 1.3 * bar);
        return ripple * std::max(double(meter_->level()), 0.1) * weights[size_t(bar)] * 15 + 4;
    }
    // A slow wave times a fast one gives an irregular beat.
    const double beat = std::abs(std::sin(1.9 * time + bar) * std::sin(6.3 * time + 0.9 * bar));
    return (0.3 + 0.7 * beat) * 15 + 4;
}

void Waveform::paint(QPainter &painter, double time) {
    painter.setPen(Qt::NoPen);
    painter.setBrush(Colors::white(0.9));
    for (int bar = 0; bar < int(weights.size()); ++bar) {
        const double length = barHeight(bar, time);
        const QRectF box((width() - widest) / 2 + bar * (barWidth + spacing),
                         (height() - length) / 2, barWidth, length);
        painter.drawRoundedRect(box, barWidth / 2, barWidth / 2);
    }
}

} // namespace vebo
