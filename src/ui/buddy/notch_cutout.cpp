#include "ui/buddy/notch_cutout.h"

#include <QPainter>

#include "ui/kit/continuous_rectangle.h"
#include "ui/kit/painter_node.h"

namespace vebo {

namespace {

class CutoutNode : public PainterNode {
public:
    CutoutNode(QQuickWindow *window, const QRectF &area)
        : PainterNode(window)
        , area_(area) {
        QPainterPath below;
        below.addRect(area);
        hole_ = continuousRectangle(area.adjusted(0, -area.height(), 0, 0), 9) & below;
    }

private:
    void paint(QPainter &painter) override {
        painter.setCompositionMode(QPainter::CompositionMode_Clear);
        painter.fillPath(hole_, Qt::black);
    }
    QRectF rect() const override { return area_; }

    QRectF area_;
    QPainterPath hole_;
};

} // namespace

NotchCutout::NotchCutout(QQuickItem *parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
}

QSGNode *NotchCutout::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    delete oldNode;
    return new CutoutNode(window(), boundingRect());
}

void NotchCutout::geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    update();
}

} // namespace vebo
