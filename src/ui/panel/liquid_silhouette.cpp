#include "ui/panel/liquid_silhouette.h"

#include <QPainter>

#include "ui/kit/painter_node.h"

namespace vebo {

using namespace std::chrono_literals;

LiquidSilhouette::LiquidSilhouette(QQuickItem *parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
    rest_.setSingleShot(true);
    rest_.setInterval(150ms);
    connect(&rest_, &QTimer::timeout, this, [this] {
        reach_ = {};
        update();
    });
}

void LiquidSilhouette::setLayout(const NotchLayout &layout) {
    if (layout == layout_)
        return;
    layout_ = layout;
    rest_.start();
    update();
}

void LiquidSilhouette::geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    update();
}

QSGNode *LiquidSilhouette::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    const QPainterPath outline = outline_.trace(layout_).translated(width() / 2, 0);
    // GNOME's compositor for X11 loses changes within the area of those just before: a shrinking
    // shape would leave its former edges on the screen. So all of that area is drawn until it
    // rests.
    reach_ |= outline.controlPointRect();
    Q_EMIT outlineChanged(outline);
    return PainterNode::show(*this, oldNode, reach_, [outline](QPainter &painter) {
        painter.fillPath(outline, Qt::black);
    });
}

} // namespace vebo
