#include "ui/kit/dot.h"

#include <QPainter>

namespace vebo {

void Dot::setColor(const QColor &color) {
    if (color == color_)
        return;
    color_ = color;
    update();
    Q_EMIT colorChanged();
}

void Dot::paint(QPainter *painter) {
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(Qt::NoPen);
    painter->setBrush(color_);
    painter->drawEllipse(boundingRect());
}

} // namespace vebo
