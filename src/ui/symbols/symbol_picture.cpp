#include "ui/symbols/symbol_picture.h"

#include <charconv>
#include <cmath>
#include <vector>

#include <QPainter>
#include <QPainterPath>

#include "ui/symbols/symbol_shapes.h"

namespace vebo {

namespace {

constexpr double field = 24;
constexpr double unitsPerFontSize = 17;
constexpr double softCorner = 1.3;
constexpr double roomBesideCut = 1.5;

struct Layer {
    QPainterPath path;
    char kind = 'f';
    double factor = 1;

    bool cuts() const { return kind == 'k' || kind == 'h' || kind == 'g'; }
    bool fills() const { return kind == 'f' || kind == 'h' || kind == 'p'; }
    double strokeWidth(double weight) const {
        switch (kind) {
        case 's':
        case 'k':
            return weight * factor;
        case 'g':
            return weight * factor + 2 * roomBesideCut;
        case 't':
            return factor;
        case 'p':
            return softCorner;
        default:
            return 0;
        }
    }
};

/// Reads the notation described at symbolShape.
class ShapeReader {
public:
    explicit ShapeReader(std::string_view text)
        : rest_(text) {}

    std::vector<Layer> layers() {
        std::vector<Layer> layers;
        while (skipSpaces(), !rest_.empty()) {
            const char letter = rest_.front();
            rest_.remove_prefix(1);
            if (std::islower(letter)) {
                layers.push_back({.kind = letter});
                layers.back().path.setFillRule(Qt::WindingFill);
                if (!rest_.empty() && std::isdigit(rest_.front()))
                    layers.back().factor = number();
            } else {
                draw(layers.back().path, letter);
            }
        }
        return layers;
    }

private:
    void skipSpaces() {
        while (!rest_.empty() && rest_.front() == ' ')
            rest_.remove_prefix(1);
    }
    double number() {
        skipSpaces();
        double value = 0;
        const auto end = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value).ptr;
        rest_.remove_prefix(size_t(end - rest_.data()));
        return value;
    }
    QPointF point() {
        const double x = number();
        return {x, number()};
    }
    void draw(QPainterPath &path, char command) {
        switch (command) {
        case 'M':
            path.moveTo(point());
            return;
        case 'L':
            path.lineTo(point());
            return;
        case 'Q': {
            const QPointF control = point();
            path.quadTo(control, point());
            return;
        }
        case 'C': {
            const QPointF first = point(), second = point();
            path.cubicTo(first, second, point());
            return;
        }
        case 'O': {
            const QPointF centre = point();
            const double radius = number();
            path.addEllipse(centre, radius, radius);
            return;
        }
        case 'E': {
            const QPointF centre = point(), radii = point();
            path.addEllipse(centre, radii.x(), radii.y());
            return;
        }
        case 'R': {
            const QPointF corner = point(), extent = point();
            const double radius = number();
            path.addRoundedRect({corner, QSizeF(extent.x(), extent.y())}, radius, radius);
            return;
        }
        case 'A':
        case 'B': {
            const QPointF centre = point();
            const double radius = number(), from = number(), sweep = number();
            const QRectF circle(centre - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
            if (command == 'B')
                path.arcMoveTo(circle, -from);
            path.arcTo(circle, -from, -sweep);
            return;
        }
        default:
            path.closeSubpath();
            return; // Z
        }
    }

    std::string_view rest_;
};

std::vector<Layer> layersOf(const QString &name) {
    const QByteArray latin = name.toLatin1();
    const std::string_view shape = symbolShape({latin.data(), size_t(latin.size())});
    return ShapeReader(shape.empty() ? "f O12 12 3" : shape).layers();
}

/// The width of a stroke in units of the field. Small sizes get a little more, as in text.
double strokeWeight(const SymbolStyle &style) {
    const double weight =
        1.65 + (style.weight - QFont::Normal) * 0.9 / (QFont::Bold - QFont::Normal);
    return weight * (style.size < 11 ? 1.06 : 1);
}

QRectF inkOf(const std::vector<Layer> &layers, double weight) {
    QRectF ink;
    for (const Layer &layer : layers) {
        if (layer.cuts())
            continue;
        const double reach = layer.strokeWidth(weight) / 2;
        ink |= layer.path.boundingRect().adjusted(-reach, -reach, reach, reach);
    }
    return ink;
}

QSize sizeOf(const QRectF &ink, const SymbolStyle &style) {
    const double scale = style.size / unitsPerFontSize;
    return {int(std::ceil(ink.width() * scale - 0.2)), int(std::ceil(field * scale))};
}

} // namespace

QSize symbolSize(const QString &name, const SymbolStyle &style) {
    return sizeOf(inkOf(layersOf(name), strokeWeight(style)), style);
}

QImage symbolPicture(const QString &name, const SymbolStyle &style, double pixelRatio) {
    const std::vector<Layer> layers = layersOf(name);
    const double weight = strokeWeight(style);
    const QRectF ink = inkOf(layers, weight);
    const QSize size = sizeOf(ink, style);

    QImage picture((QSizeF(size) * pixelRatio).toSize(), QImage::Format_ARGB32_Premultiplied);
    picture.setDevicePixelRatio(pixelRatio);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(size.width() / 2.0, size.height() / 2.0);
    painter.scale(style.size / unitsPerFontSize, style.size / unitsPerFontSize);
    painter.translate(-ink.center().x(), -field / 2);
    for (const Layer &layer : layers) {
        painter.setCompositionMode(layer.cuts() ? QPainter::CompositionMode_DestinationOut
                                                : QPainter::CompositionMode_SourceOver);
        const double width = layer.strokeWidth(weight);
        painter.setPen(width > 0
                           ? QPen(Qt::white, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin)
                           : QPen(Qt::NoPen));
        painter.setBrush(layer.fills() ? QBrush(Qt::white) : QBrush(Qt::NoBrush));
        painter.drawPath(layer.path);
    }
    painter.resetTransform();
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(QRect({}, size), style.color);
    return picture;
}

} // namespace vebo
