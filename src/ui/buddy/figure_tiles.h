#pragma once

#include <map>

#include <QImage>

#include "ui/buddy/figure.h"

namespace vebo {

/// The picture of a figure that grows piece by piece. It is kept in tiles, so that a frame costs
/// only what is new in it, also when the figure spans the screen.
///
/// Each pixel holds how far it is from the nearest line, and a palette makes of that the line, its
/// glow and a dark edge, without which nobody would see it on a white page.
class FigureTiles {
public:
    struct Tile {
        QRectF area;
        QImage picture;
        bool hasChanged = false;
    };
    using Place = std::pair<int, int>;

    FigureTiles(const Figure::Look &look, double pixelRatio);

    void add(const Figure::Piece &piece);
    std::map<Place, Tile> &tiles() { return tiles_; }

private:
    Tile &tileAt(Place place);
    void add(const Figure::Piece &piece, const QRectF &reached, Tile &tile) const;

    double reach_; ///< of the glow
    int side_;     ///< of a tile, in pixels
    QList<QRgb> palette_;
    std::map<Place, Tile> tiles_;
};

} // namespace vebo
