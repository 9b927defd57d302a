#include "ui/panel/liquid_silhouette.h"

#include <QPainter>
#include <QQuickWindow>
#include <QSGRenderNode>

#include "ui/kit/after_painter.h"

namespace vebo {

namespace {

/// Fills an outline straight into the window: a painted item would have to repaint all of its
/// rectangle for each frame, with everything that lies on it.
class SilhouetteNode : public QSGRenderNode {
public:
    explicit SilhouetteNode(QQuickWindow *window)
        : window_(window) {}

    void setOutline(const QPainterPath &outline) {
        outline_ = outline;
        markDirty(DirtyMaterial);
    }

    void render(const RenderState *state) override {
        auto *painter = static_cast<QPainter *>(window_->rendererInterface()->getResource(
            window_, QSGRendererInterface::PainterResource));
        if (!painter)
            return;
        painter->save();
        painter->setClipRegion(*state->clipRegion()); // in the window's coordinates
        painter->setTransform(matrix()->toTransform());
        painter->setOpacity(inheritedOpacity());
        painter->setRenderHint(QPainter::Antialiasing);
        painter->fillPath(outline_, Qt::black);
        painter->restore();
        afterPainter();
    }

    RenderingFlags flags() const override { return BoundedRectRendering; }
    QRectF rect() const override { return outline_.controlPointRect(); }

private:
    QQuickWindow *window_;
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
