/*
 * Draws a centred row of rounded bars and asks barHeight() for each height, so that a subclass
 * supplies only the movement.
 */
#include "ui/kit/wave_bars.h"

#include <QPainter>

#include "ui/kit/colors.h"

namespace vebo {

namespace {
constexpr double barWidth = 3;
constexpr double spacing = 2.5;
} // namespace

WaveBars::WaveBars(QQuickItem *parent)
    : MovingPicture(parent) {
    // Five bars with four gaps are 5 * 5.5 - 2.5 = 25 wide, as no gap follows the last.
    setImplicitSize(std::ceil(count * (barWidth + spacing) - spacing), 19);
}

void WaveBars::paint(QPainter &painter, double time) {
    painter.setPen(Qt::NoPen);
    painter.setBrush(Colors::white(0.9));
    // Centres those 25: in an item 31 wide the first bar starts at 3.
    const double left = (width() - count * (barWidth + spacing) + spacing) / 2;
    for (int bar = 0; bar < count; ++bar) {
        const double height = barHeight(bar, time);
        const QRectF box(left + bar * (barWidth + spacing), (this->height() - height) / 2, barWidth,
                         height);
        painter.drawRoundedRect(box, barWidth / 2, barWidth / 2);
    }
}

} // namespace vebo
