/*
 * Draws a named symbol in the middle of a Qt Quick item; each change of a property measures it
 * anew and asks for a repaint.
 */
#include "ui/symbols/symbol.h"

#include <QPainter>
#include <QQuickWindow>

namespace vebo {

Symbol::Symbol(QQuickItem *parent)
    : QQuickPaintedItem(parent) {
    connect(this, &Symbol::changed, this, [this] {
        const QSize size =
            name_.isEmpty() ? QSize() : symbolSize(name_, {fontSize_, weight_, color_});
        setImplicitSize(size.width(), size.height());
        update();
    });
}

void Symbol::paint(QPainter *painter) {
    if (name_.isEmpty())
        return;
    const QImage picture =
        symbolPicture(name_, {fontSize_, weight_, color_}, window()->effectiveDevicePixelRatio());
    // Measured in points, not pixels, because the item's width and height are in points too.
    const QSizeF size = picture.deviceIndependentSize();
    painter->drawImage(QPointF((width() - size.width()) / 2, (height() - size.height()) / 2),
                       picture);
}

} // namespace vebo
