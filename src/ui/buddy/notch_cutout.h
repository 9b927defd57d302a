#pragma once

#include <QPainter>
#include <QQuickItem>

#include "ui/kit/continuous_rectangle.h"
#include "ui/kit/painter_node.h"

namespace vebo {

/// Wipes out what lies beneath it in its window, in the shape of the closed notch: things seem to
/// pass behind that.
class NotchCutout : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    NotchCutout() { setFlag(ItemHasContents); }

protected:
    QSGNode *updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) override {
        QPainterPath below;
        below.addRect(boundingRect());
        const QPainterPath hole =
            continuousRectangle(boundingRect().adjusted(0, -height(), 0, 0), 9) & below;
        return PainterNode::show(*this, oldNode, boundingRect(), [hole](QPainter &painter) {
            painter.setCompositionMode(QPainter::CompositionMode_Clear);
            painter.fillPath(hole, Qt::black);
        });
    }
    void geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) override {
        QQuickItem::geometryChange(newGeometry, oldGeometry);
        update();
    }
};

} // namespace vebo
