#include "ui/panel/liquid_silhouette.h"

#include <QPainter>

#include "ui/kit/painter_node.h"

namespace vebo {

namespace {

class SilhouetteNode : public PainterNode {
public:
    using PainterNode::PainterNode;

    void setOutline(const QPainterPath &outline) {
        outline_ = outline;
        markDirty(DirtyMaterial);
    }

private:
    void paint(QPainter &painter) override { painter.fillPath(outline_, Qt::black); }
    QRectF rect() const override { return outline_.controlPointRect(); }

    QPainterPath outline_;
};

} // namespace

LiquidSilhouette::LiquidSilhouette(QQuickItem *parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
}

void LiquidSilhouette::setLayout(const NotchLayout &layout) {
    if (layout == layout_)
        return;
    layout_ = layout;
    update();
}

void LiquidSilhouette::geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    update();
}

QSGNode *LiquidSilhouette::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    auto *node = static_cast<SilhouetteNode *>(oldNode);
    if (!node)
        node = new SilhouetteNode(window());
    const QPainterPath outline = outline_.trace(layout_).translated(width() / 2, 0);
    node->setOutline(outline);
    Q_EMIT outlineChanged(outline);
    return node;
}

} // namespace vebo
