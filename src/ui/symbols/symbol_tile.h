#pragma once

#include <QPainter>
#include <QQuickPaintedItem>

#include "ui/kit/continuous_rectangle.h"

namespace vebo {

/// The rounded tile of one colour, a little lighter above, on which a row's symbol stands.
class SymbolTile : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_)

public:
    void paint(QPainter *painter) override {
        QLinearGradient light(0, 0, 0, height());
        light.setColorAt(0, color_.lighter(118));
        light.setColorAt(1, color_);
        painter->setRenderHint(QPainter::Antialiasing);
        painter->fillPath(continuousRectangle(boundingRect(), 7), light);
    }

private:
    QColor color_;
};

} // namespace vebo
