/*
 * Paints an antialiased ellipse without an outline that fills the item, and asks for a repaint
 * whenever `changed` is emitted.
 */
#include "ui/kit/dot.h"

#include <QPainter>

namespace vebo {

Dot::Dot(QQuickItem *parent)
    : QQuickPaintedItem(parent) {
    connect(this, &Dot::changed, this, [this] { update(); });
}

void Dot::paint(QPainter *painter) {
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(Qt::NoPen);
    painter->setBrush(color_);
    painter->drawEllipse(boundingRect());
}

} // namespace vebo
