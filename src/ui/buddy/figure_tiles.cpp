/*
 * Draws pieces into tiles of palette indices that stand for distances. Each new piece visits the
 * tiles that its glow can reach and lowers a pixel's index where it is nearer than what came
 * before, so overlapping pieces do not add up and their order does not matter. The palette, made
 * once from the look, turns indices into colours, and `hasChanged` marks the tiles that were
 * visited.
 */
#include "ui/buddy/figure_tiles.h"

#include <cmath>

#include <QTransform>

namespace vebo {

static constexpr double tileSide = 96;
static constexpr double firstTile = -32; // so that a small figure at the origin lies in one
static constexpr double deepest = -1;    // distances are from a line's edge, and negative inside it
static constexpr int farthest = 255;

// Tile 0 reaches from -32 to 64. Rounding down, not towards zero, puts -40 in tile -1.
static int tileOf(double coordinate) {
    return int(std::floor((coordinate - firstTile) / tileSide));
}

FigureTiles::FigureTiles(const Figure::Look &look, double pixelRatio)
    : reach_(2.5 * look.glowRadius)
    , side_(int(std::ceil(tileSide * pixelRatio))) {
    for (int index = 0; index < farthest; ++index) {
        const double distance = deepest + (reach_ - deepest) * index / farthest;
        const auto within = [&](double edge) {
            // Fades over one pixel around the edge, which smooths it.
            return std::clamp((edge - distance) * pixelRatio + 0.5, 0.0, 1.0);
        };
        const double glow =
            0.25 * look.glow * std::exp(-std::pow(distance / look.glowRadius, 2) / 2);
        const double edge = 0.7 * within(1.4);
        const double line = look.opacity * within(0);
        // From the top down: white line, black edge, white glow. Dividing by the cover below takes
        // the opacity out of the grey, since qRgba colours here are not premultiplied.
        const double white = line + (1 - line) * (1 - edge) * glow;
        const double cover = 1 - (1 - line) * (1 - edge) * (1 - glow);
        const int grey = int(255 * white / cover);
        palette_ += qRgba(grey, grey, grey, int(255 * cover));
    }
    // The last index is fully clear; new tiles are filled with it.
    palette_ += qRgba(0, 0, 0, 0);
}

void FigureTiles::add(const Figure::Piece &piece) {
    const double margin = piece.width / 2 + reach_;
    const QRectF reached = QRectF(piece.line.p1(), piece.line.p2())
                               .normalized()
                               .adjusted(-margin, -margin, margin, margin);
    for (int row = tileOf(reached.top()); row <= tileOf(reached.bottom()); ++row)
        for (int column = tileOf(reached.left()); column <= tileOf(reached.right()); ++column)
            add(piece, reached, tileAt({column, row}));
}

FigureTiles::Tile &FigureTiles::tileAt(Place place) {
    Tile &tile = tiles_[place];
    if (tile.picture.isNull()) {
        tile.area = {firstTile + place.first * tileSide, firstTile + place.second * tileSide,
                     tileSide, tileSide};
        tile.picture = QImage(side_, side_, QImage::Format_Indexed8);
        tile.picture.setColorTable(palette_);
        tile.picture.fill(farthest);
    }
    return tile;
}

void FigureTiles::add(const Figure::Piece &piece, const QRectF &reached, Tile &tile) const {
    // Not the pixel ratio itself, since a tile's side was rounded up to whole pixels: at 1.33 it
    // is 128, not 127.68.
    const double ratio = side_ / tileSide;
    const QTransform toPixels =
        QTransform::fromScale(ratio, ratio).translate(-tile.area.x(), -tile.area.y());
    const QRect pixels = toPixels.mapRect(reached).toAlignedRect() & tile.picture.rect();
    const QLineF line = toPixels.map(piece.line).translated(-0.5, -0.5); // to the pixels' middles
    const double dx = line.dx();
    const double dy = line.dy();
    // Keeps a dot, which is a line without length, from dividing by zero.
    const double squaredLength = std::max(dx * dx + dy * dy, 1e-9);
    const double steps = farthest / (reach_ - deepest);

    for (int row = pixels.top(); row <= pixels.bottom(); ++row) {
        uchar *indices = tile.picture.scanLine(row);
        const double y = row - line.y1();
        for (int column = pixels.left(); column <= pixels.right(); ++column) {
            const double x = column - line.x1();
            const double along = std::clamp((x * dx + y * dy) / squaredLength, 0.0, 1.0);
            const double distance =
                std::hypot(x - along * dx, y - along * dy) / ratio - piece.width / 2;
            // With a reach of 10, a pixel 2 points outside the line gets 3 * 255 / 11, cut to 69;
            // one deeper than 1 inside gets 0.
            const double index = (distance - deepest) * steps;
            if (index < indices[column])
                indices[column] = index > 0 ? uchar(index) : 0;
        }
    }
    tile.hasChanged = true;
}

} // namespace vebo
