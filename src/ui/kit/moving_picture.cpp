/*
 * Repaints once a frame while the item is visible in a window, handing the other `paint` the time
 * in seconds.
 */
#include "ui/kit/moving_picture.h"

#include <QDateTime>
#include <QPainter>

namespace vebo {

MovingPicture::MovingPicture(QQuickItem *parent)
    : QQuickPaintedItem(parent)
    , clock_([this] { update(); }) {}

void MovingPicture::paint(QPainter *painter) {
    painter->setRenderHint(QPainter::Antialiasing);
    // Wall-clock time, which runs on while the picture is hidden and its clock stopped.
    paint(*painter, double(QDateTime::currentMSecsSinceEpoch()) / 1000);
}

void MovingPicture::itemChange(ItemChange change, const ItemChangeData &data) {
    if (change == ItemVisibleHasChanged || change == ItemSceneChange) {
        if (window() && isVisible())
            clock_.start();
        else
            clock_.stop();
    }
    QQuickPaintedItem::itemChange(change, data);
}

} // namespace vebo
