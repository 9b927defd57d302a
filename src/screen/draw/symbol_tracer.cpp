/*
 * Draws a symbol's silhouette into a picture and turns the borders of its ink into polygons of few
 * points. trace() lets BorderWalk follow the edges between pixels, maps each closed border to the
 * unit square, and has simplified() thin it out there, so the tolerance is a share of the picture
 * and not a number of pixels. strokes() puts render() in front of that.
 */
#include "screen/draw/symbol_tracer.h"

#include <span>

#include <QLineF>
#include <QPainter>

#include "model/values/layered_shape.h"
#include "screen/draw/silhouettes.h"

namespace vebo::SymbolTracer {

namespace {

constexpr int pictureSide = 512;
// Leaves a margin of (512 - 440) / 2 = 36 pixels at either end of the longer side.
constexpr double inkSide = 440;
constexpr double tolerance = 0.003; // of the picture's side

QImage render(const LayeredShape &shape) {
    QImage picture(pictureSide, pictureSide, QImage::Format_Alpha8);
    picture.fill(Qt::transparent);
    const QRectF ink = shape.ink(1);
    const double scale = inkSide / std::max(ink.width(), ink.height());
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(pictureSide / 2.0, pictureSide / 2.0);
    painter.scale(scale, scale);
    painter.translate(-ink.center());
    shape.paint(painter, 1);
    return picture;
}

/// Walks along the edges between pixels, with the ink on its right.
class BorderWalk {
public:
    explicit BorderWalk(const QImage &picture)
        : alpha_(picture.convertToFormat(QImage::Format_Alpha8))
        , isWalked_(size_t(alpha_.width()) * size_t(alpha_.height())) {}

    /// Every border has some pixel's left edge, and the scan meets an outer one first.
    QList<QPolygonF> borders() {
        QList<QPolygonF> all;
        for (int y = 0; y < alpha_.height(); ++y) {
            const uchar *const row = alpha_.constScanLine(y);
            for (int x = 0; x < alpha_.width(); ++x)
                if (row[x] >= half && (x == 0 || row[x - 1] < half) && !isWalked_[indexOf({x, y})])
                    all += walkFrom({x, y});
        }
        return all;
    }

private:
    static constexpr uchar half = 128;
    static constexpr QPoint up{0, -1};

    size_t indexOf(QPoint pixel) const { return size_t(pixel.y() * alpha_.width() + pixel.x()); }
    bool isInk(QPoint pixel) const {
        return alpha_.valid(pixel) && alpha_.constScanLine(pixel.y())[pixel.x()] >= half;
    }

    /// The middles of the edges, of which the last is the first again.
    QPolygonF walkFrom(QPoint start) {
        QPolygonF border;
        QPoint pixel = start, heading = up;
        do {
            const QPoint left(heading.y(), -heading.x());
            // Marks left edges alone, since borders() looks for no others when it seeks a start.
            if (heading == up)
                isWalked_[indexOf(pixel)] = true;
            // For pixel (3, 5) with the heading up, left is (-1, 0) and the point is (3, 5.5), the
            // middle of its left edge.
            border << pixel + QPointF(left.x() + 1, left.y() + 1) / 2;
            // The diagonal pixel is tried first, which joins pixels that touch by a corner. With
            // no ink ahead the walk turns right on the same pixel.
            if (isInk(pixel + heading + left)) {
                pixel += heading + left;
                heading = left;
            } else if (isInk(pixel + heading)) {
                pixel += heading;
            } else {
                heading = -left;
            }
        } while (pixel != start || heading != up);
        return border << QPointF(border.first());
    }

    QImage alpha_;
    std::vector<bool> isWalked_;
};

double distance(QPointF point, const QLineF &line) {
    const QPointF along = line.p2() - line.p1();
    // Clamping measures to the segment and not to the endless line. A closed border begins with
    // equal ends, where the distance is that to the point.
    const double share = along.isNull() ? 0
                                        : QPointF::dotProduct(point - line.p1(), along) /
                                              QPointF::dotProduct(along, along);
    return QLineF(point, line.pointAt(std::clamp(share, 0.0, 1.0))).length();
}

/// The points that matter, as Douglas and Peucker find them, without the last one.
QPolygonF simplified(std::span<const QPointF> points) {
    const QLineF chord(points.front(), points.back());
    const auto furthest =
        std::ranges::max_element(points, {}, [&](QPointF point) { return distance(point, chord); });
    if (distance(*furthest, chord) <= tolerance)
        return QList{points.front()};
    // The furthest point is further off than the tolerance and so neither end, which makes both
    // parts shorter. It stands in both, but the first part leaves out its last point.
    return simplified({points.begin(), furthest + 1}) + simplified({furthest, points.end()});
}

} // namespace

QList<QPolygonF> strokes(const QString &symbol) {
    const std::string_view shape = silhouette(symbol.toStdString());
    return shape.empty() ? QList<QPolygonF>() : trace(render(LayeredShape(shape)));
}

QList<QPolygonF> trace(const QImage &picture) {
    const auto toUnitSquare = QTransform::fromScale(1.0 / picture.width(), 1.0 / picture.height());
    QList<QPolygonF> all;
    for (const QPolygonF &border : BorderWalk(picture).borders()) {
        const QPolygonF points = toUnitSquare.map(border);
        // A lone pixel of 512 is 0.002 wide, under the tolerance, and shrinks to one point; what
        // has fewer than three is no outline.
        if (const QPolygonF stroke = simplified({points.constData(), size_t(points.size())});
            stroke.size() > 2)
            all += stroke;
    }
    return all;
}

} // namespace vebo::SymbolTracer
