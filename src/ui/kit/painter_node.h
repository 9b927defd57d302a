#pragma once

#include <functional>

#include <QQuickWindow>
#include <QSGRenderNode>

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
    static QSGNode *show(const QQuickItem &item, QSGNode *node, const QRectF &area, Paint paint);

private:
    explicit PainterNode(QQuickWindow *window)
        : window_(window) {}

    QRectF rect() const final { return area_; }
    void render(const RenderState *state) final;
    RenderingFlags flags() const final { return BoundedRectRendering; }

    QQuickWindow *window_;
    QRectF area_;
    Paint paint_;
};

} // namespace vebo
