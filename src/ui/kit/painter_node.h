#pragma once

#include <QQuickWindow>
#include <QSGRenderNode>

class QPainter;

namespace vebo {

/// Paints straight into the window, only where that changes. A painted item would keep a picture
/// of all of its rectangle and repaint everything that lies on it.
class PainterNode : public QSGRenderNode {
public:
    explicit PainterNode(QQuickWindow *window)
        : window_(window) {}

protected:
    /// In the item's coordinates. What the painter clips need not be painted.
    virtual void paint(QPainter &painter) = 0;

private:
    void render(const RenderState *state) final;
    RenderingFlags flags() const final { return BoundedRectRendering; }

    QQuickWindow *window_;
};

} // namespace vebo
