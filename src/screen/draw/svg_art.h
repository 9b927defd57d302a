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
    QTransform into(double side) const;
    /// Whether nothing of it would be seen.
    bool isBlank() const;
};

/// A finished drawing.
struct ArtWork {
    static constexpr double side = 420; ///< in points, as it is pasted

    QString subject; ///< as it was asked for
    QString svg;     ///< a document that holds nothing but shapes
    SVGArt art;
};

} // namespace vebo
