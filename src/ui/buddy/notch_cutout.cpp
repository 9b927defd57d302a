/*
 * Erases a shape with square top and rounded bottom corners from what is painted beneath, and
 * repaints when its geometry changes.
 */
#include "ui/buddy/notch_cutout.h"

#include <QPainter>

#include "ui/kit/continuous_rectangle.h"
#include "ui/kit/painter_node.h"

namespace vebo {

NotchCutout::NotchCutout(QQuickItem *parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
}

QSGNode *NotchCutout::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    QPainterPath below;
    below.addRect(boundingRect());
    // The rectangle starts one height above the item and is clipped to it, so its rounded top
    // corners fall away: at 32 high it spans -32 to 32.
    const QPainterPath hole =
        continuousRectangle(boundingRect().adjusted(0, -height(), 0, 0), 9) & below;
    return PainterNode::show(*this, oldNode, boundingRect(), [hole](QPainter &painter) {
        painter.setCompositionMode(QPainter::CompositionMode_Clear);
        painter.fillPath(hole, Qt::black);
    });
}

void NotchCutout::geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    update();
}

} // namespace vebo
