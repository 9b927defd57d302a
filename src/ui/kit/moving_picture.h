#pragma once

#include <QQuickPaintedItem>

#include "ui/kit/frame_clock.h"

namespace vebo {

/// A small picture that is drawn anew for each frame, from nothing but the time: two of a kind look
/// alike at every moment. Out of sight it stands still and costs nothing.
class MovingPicture : public QQuickPaintedItem {
    Q_OBJECT

public:
    explicit MovingPicture(QQuickItem *parent = nullptr);

protected:
    /// `time` is in seconds.
    virtual void paint(QPainter &painter, double time) = 0;

private:
    void paint(QPainter *painter) final;
    void itemChange(ItemChange change, const ItemChangeData &data) override;

    FrameClock clock_;
};

} // namespace vebo
