#pragma once

#include <QDateTime>
#include <QPainter>
#include <QQuickPaintedItem>

#include "ui/kit/frame_clock.h"

namespace vebo {

/// A small picture that is drawn anew for each frame, from nothing but the time: two of a kind look
/// alike at every moment. Out of sight it stands still and costs nothing.
class MovingPicture : public QQuickPaintedItem {
    Q_OBJECT

public:
    MovingPicture()
        : clock_([this] { update(); }) {}

protected:
    /// `time` is in seconds.
    virtual void paint(QPainter &painter, double time) = 0;

private:
    void paint(QPainter *painter) final {
        painter->setRenderHint(QPainter::Antialiasing);
        paint(*painter, double(QDateTime::currentMSecsSinceEpoch()) / 1000);
    }
    void itemChange(ItemChange change, const ItemChangeData &data) override {
        if (change == ItemVisibleHasChanged || change == ItemSceneChange)
            clock_.setRunning(window() && isVisible());
        QQuickPaintedItem::itemChange(change, data);
    }

    FrameClock clock_;
};

} // namespace vebo
