#include "ui/symbols/symbol.h"

#include <QPainter>
#include <QQuickWindow>

namespace vebo {

Symbol::Symbol(QQuickItem *parent)
    : QQuickPaintedItem(parent) {}

void Symbol::setName(const QString &name) {
    if (name == name_)
        return;
    name_ = name;
    redraw();
}

void Symbol::setFontSize(double size) {
    SymbolStyle style = style_;
    style.size = size;
    restyle(style);
}

void Symbol::setWeight(int weight) {
    SymbolStyle style = style_;
    style.weight = weight;
    restyle(style);
}

void Symbol::setColor(const QColor &color) {
    SymbolStyle style = style_;
    style.color = color;
    restyle(style);
}

void Symbol::restyle(const SymbolStyle &style) {
    if (style == style_)
        return;
    style_ = style;
    redraw();
}

void Symbol::redraw() {
    const QSize size = name_.isEmpty() ? QSize() : symbolSize(name_, style_);
    setImplicitSize(size.width(), size.height());
    update();
    Q_EMIT changed();
}

void Symbol::paint(QPainter *painter) {
    if (name_.isEmpty())
        return;
    const QImage picture = symbolPicture(name_, style_, window()->effectiveDevicePixelRatio());
    const QSizeF size = picture.deviceIndependentSize();
    painter->drawImage(QPointF((width() - size.width()) / 2, (height() - size.height()) / 2),
                       picture);
}

} // namespace vebo
