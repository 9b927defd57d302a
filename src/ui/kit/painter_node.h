#pragma once

#include <functional>

#include <QPainter>
#include <QQuickItem>
#include <QQuickWindow>
#include <QSGRenderNode>

#include "ui/kit/after_painter.h"

class QPainter;
class QQuickItem;

namespace vebo {

/// Paints straight into the window, only where that changes. A painted item would keep a picture
/// of all of its rectangle and repaint everything that lies on it.
class PainterNode : public QSGRenderNode {
public:
    /// In the item's coordinates. What the painter clips need not be painted.
    using Paint = std::function<void(QPainter &painter)>;
    /// The item's node, which from now on paints this: the one that it has, or its first.
    static QSGNode *show(const QQuickItem &item, QSGNode *node, const QRectF &area, Paint paint) {
        auto *shown = node ? static_cast<PainterNode *>(node) : new PainterNode(item.window());
        shown->area_ = area;
        shown->paint_ = std::move(paint);
        shown->markDirty(DirtyMaterial);
        return shown;
    }

private:
    explicit PainterNode(QQuickWindow *window)
        : window_(window) {}

    QRectF rect() const final { return area_; }
    void render(const RenderState *state) final {
        auto *painter = static_cast<QPainter *>(window_->rendererInterface()->getResource(
            window_, QSGRendererInterface::PainterResource));
        if (!painter)
            return;
        painter->save();
        painter->setClipRegion(*state->clipRegion()); // in the window's coordinates
        painter->setTransform(matrix()->toTransform());
        painter->setOpacity(inheritedOpacity());
        painter->setRenderHint(QPainter::Antialiasing);
        paint_(*painter);
        painter->restore();
        afterPainter();
    }
    RenderingFlags flags() const final { return BoundedRectRendering; }

    QQuickWindow *window_;
    QRectF area_;
    Paint paint_;
};

} // namespace vebo
