#pragma once

#include <optional>

#include <QColor>
#include <QPolygonF>
#include <QTransform>

namespace vebo {

/// One shape of a drawing, in the coordinates of its view box.
struct ArtShape {
    enum class Kind { rectangle, ellipse, path };

    Kind kind = Kind::path;
    QRectF box = {};       ///< that just holds it, without its stroke
    QPolygonF points = {}; ///< of a path
    bool closed = false;
    std::optional<QColor> fill = {};
    std::optional<QColor> stroke = {};
    double strokeWidth = 1;
};

/// An SVG document as plain shapes, with nothing left to inherit or to transform.
struct SVGArt {
    QRectF viewBox;
    QList<ArtShape> shapes; ///< from the back to the front

    /// Fits the view box into the top left corner of a square.
    QTransform into(double side) const {
        const double scale = side / std::max({viewBox.width(), viewBox.height(), 1.0});
        return QTransform::fromScale(scale, scale).translate(-viewBox.x(), -viewBox.y());
    }
    /// Whether nothing of it would be seen.
    bool isBlank() const {
        return std::ranges::none_of(shapes, [this](const ArtShape &shape) {
            const double edge = shape.stroke ? shape.strokeWidth / 2 : 0;
            const QRectF seen =
                into(ArtWork::side).mapRect(shape.box.adjusted(-edge, -edge, edge, edge) & viewBox);
            return seen.width() * seen.height() >= 1;
        });
    }
};

/// A finished drawing.
struct ArtWork {
    static constexpr double side = 420; ///< in points, as it is pasted

    QString subject; ///< as it was asked for
    QString svg;     ///< a document that holds nothing but shapes
    SVGArt art;
};

} // namespace vebo
