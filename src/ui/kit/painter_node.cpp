/*
 * Hands a painting function from the item's update over to the render pass, where it draws with
 * the window's own QPainter.
 */
#include "ui/kit/painter_node.h"

#include <QPainter>
#include <QQuickItem>

#include "ui/kit/after_painter.h"

namespace vebo {

QSGNode *PainterNode::show(const QQuickItem &item, QSGNode *node, const QRectF &area, Paint paint) {
    // The cast is unchecked, so a node passed in must have come from here.
    auto *shown = node ? static_cast<PainterNode *>(node) : new PainterNode(item.window());
    shown->area_ = area;
    shown->paint_ = std::move(paint);
    shown->markDirty(DirtyMaterial);
    return shown;
}

void PainterNode::render(const RenderState *state) {
    auto *painter = static_cast<QPainter *>(
        window_->rendererInterface()->getResource(window_, QSGRendererInterface::PainterResource));
    // Only Qt Quick's software renderer has a painter to give; with another one nothing is drawn.
    if (!painter)
        return;
    painter->save();
    // Set before the transform, because QPainter reads a clip in the coordinates then in force.
    painter->setClipRegion(*state->clipRegion()); // in the window's coordinates
    painter->setTransform(matrix()->toTransform());
    painter->setOpacity(inheritedOpacity());
    painter->setRenderHint(QPainter::Antialiasing);
    paint_(*painter);
    painter->restore();
    afterPainter();
}

} // namespace vebo
