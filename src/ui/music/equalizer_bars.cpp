/*
 * Draws bars whose lengths come from the wall clock, so there is no animation state to keep; a
 * timer merely asks for repaints while music plays and the item is visible.
 */
#include "ui/music/equalizer_bars.h"

#include <cmath>

#include <QDateTime>
#include <QPainter>

namespace vebo {

namespace {
constexpr int count = 4;
constexpr double barWidth = 2.5;
constexpr double spacing = 2;
} // namespace

EqualizerBars::EqualizerBars() {
    // Four bars with three gaps: 4 * 4.5 - 2 = 16 wide.
    setImplicitSize(count * (barWidth + spacing) - spacing, 16);
    frames_.setInterval(50);
    connect(&frames_, &QTimer::timeout, this, [this] { update(); });
    connect(this, &EqualizerBars::changed, this, &EqualizerBars::startOrStop);
    connect(this, &QQuickItem::visibleChanged, this, &EqualizerBars::startOrStop);
}

void EqualizerBars::startOrStop() {
    if (playing_ && isVisible())
        frames_.start();
    else
        frames_.stop();
    // Once the timer has stopped, this last repaint puts the bars at rest.
    update();
}

void EqualizerBars::paint(QPainter *painter) {
    const double time = double(QDateTime::currentMSecsSinceEpoch()) / 1000;
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(Qt::NoPen);
    painter->setBrush(color_);
    for (int bar = 0; bar < count; ++bar) {
        // The beat stays within -1 and 1, so a bar takes 0.24 to 1 of the height.
        const double beat =
            std::sin((4.1 + 0.9 * bar) * time + 2 * bar) * (0.6 + 0.4 * std::sin(1.3 * time + bar));
        const double length = playing_ ? height() * (0.62 + 0.38 * beat) : 4;
        const QRectF box(bar * (barWidth + spacing), (height() - length) / 2, barWidth, length);
        painter->drawRoundedRect(box, barWidth / 2, barWidth / 2);
    }
}

} // namespace vebo
