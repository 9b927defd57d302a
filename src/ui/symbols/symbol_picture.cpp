/*
 * Turns the layered shape of a symbol into a picture of one colour. Measuring and drawing go
 * through the same shape, stroke weight and `sizeOf`, so the room a layout reserves matches the
 * picture it gets.
 */
#include "ui/symbols/symbol_picture.h"

#include <cmath>

#include "model/values/layered_shape.h"
#include "ui/symbols/symbol_shapes.h"

namespace vebo {

static constexpr double field = LayeredShape::field;
static constexpr double unitsPerFontSize = 17;

static LayeredShape shapeOf(const QString &name) {
    const QByteArray latin = name.toLatin1();
    const std::string_view shape = symbolShape({latin.data(), size_t(latin.size())});
    return LayeredShape(shape.empty() ? "f O12 12 3" : shape);
}

/// The width of a stroke in units of the field. Small sizes get a little more, as in text.
static double strokeWeight(const SymbolStyle &style) {
    // Normal weight (400) gives 1.65 and bold (700) gives 2.55. At size 10 the normal stroke grows
    // to about 1.75.
    const double weight =
        1.65 + (style.weight - QFont::Normal) * 0.9 / (QFont::Bold - QFont::Normal);
    return weight * (style.size < 11 ? 1.06 : 1);
}

static QSize sizeOf(const QRectF &ink, const SymbolStyle &style) {
    const double scale = style.size / unitsPerFontSize;
    // An overhang of up to 0.2 points doesn't cost another whole point: a width of 12.1 stays 12,
    // while 12.3 becomes 13. The height is that of the whole field, so symbols of one size are
    // equally high.
    return {int(std::ceil(ink.width() * scale - 0.2)), int(std::ceil(field * scale))};
}

QSize symbolSize(const QString &name, const SymbolStyle &style) {
    return sizeOf(shapeOf(name).ink(strokeWeight(style)), style);
}

QImage symbolPicture(const QString &name, const SymbolStyle &style, double pixelRatio) {
    const LayeredShape shape = shapeOf(name);
    const double weight = strokeWeight(style);
    const QRectF ink = shape.ink(weight);
    const QSize size = sizeOf(ink, style);

    QImage picture((QSizeF(size) * pixelRatio).toSize(), QImage::Format_ARGB32_Premultiplied);
    picture.setDevicePixelRatio(pixelRatio);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(size.width() / 2.0, size.height() / 2.0);
    painter.scale(style.size / unitsPerFontSize, style.size / unitsPerFontSize);
    painter.translate(-ink.center().x(), -field / 2);
    shape.paint(painter, weight);
    painter.resetTransform();
    // Keeps the opacity of what was painted and replaces its colour, so faint layers stay faint.
    // The rectangle is in points, hence the transform is reset first.
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(QRect({}, size), style.color);
    return picture;
}

void drawSymbol(QPainter &painter, const QString &name, const SymbolStyle &style, QPointF middle) {
    const QImage picture = symbolPicture(name, style, painter.deviceTransform().m11());
    QRectF place({}, picture.deviceIndependentSize());
    place.moveCenter(middle);
    painter.drawImage(place.topLeft(), picture);
}

} // namespace vebo
