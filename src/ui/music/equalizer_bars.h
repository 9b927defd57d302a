/*
 * An item for QML that draws moving bars. Changes of its properties or visibility lead to
 * startOrStop, which runs the timer; each tick asks for a repaint, and paint works out the lengths
 * from the current time alone.
 */
#pragma once

#include <cmath>

#include <QDateTime>
#include <QPainter>
#include <QQuickPaintedItem>
#include <QTimer>

namespace vebo {

/// Four bars that move while music plays. As that goes on for hours, they are drawn only 20 times a
/// second.
class EqualizerBars : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)
    Q_PROPERTY(bool playing MEMBER playing_ NOTIFY changed)

public:
    EqualizerBars() {
        setImplicitSize(count * (barWidth + spacing) - spacing, 16);
        frames_.setInterval(50);
        connect(&frames_, &QTimer::timeout, this, [this] { update(); });
        connect(this, &EqualizerBars::changed, this, &EqualizerBars::startOrStop);
        // A hidden item must stop its timer too, or it would go on waking the program.
        connect(this, &QQuickItem::visibleChanged, this, &EqualizerBars::startOrStop);
    }

    Q_SIGNAL void changed();

private:
    static constexpr int count = 4;
    static constexpr double barWidth = 2.5;
    static constexpr double spacing = 2;

    void startOrStop() {
        if (playing_ && isVisible())
            frames_.start();
        else
            frames_.stop();
        update();
    }
    void paint(QPainter *painter) override {
        const double time = double(QDateTime::currentMSecsSinceEpoch()) / 1000;
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setPen(Qt::NoPen);
        painter->setBrush(color_);
        for (int bar = 0; bar < count; ++bar) {
            // Speed and phase differ from bar to bar, so they do not move in step. The second
            // factor, from 0.2 to 1, makes the swing swell and fade.
            const double beat = std::sin((4.1 + 0.9 * bar) * time + 2 * bar) *
                                (0.6 + 0.4 * std::sin(1.3 * time + bar));
            const double length = playing_ ? height() * (0.62 + 0.38 * beat) : 4;
            // Bars are centered in height: a resting one of 4 in 16 starts at 6.
            const QRectF box(bar * (barWidth + spacing), (height() - length) / 2, barWidth, length);
            painter->drawRoundedRect(box, barWidth / 2, barWidth / 2);
        }
    }

    QColor color_ = Qt::white;
    bool playing_ = false;
    QTimer frames_;
};

} // namespace vebo
