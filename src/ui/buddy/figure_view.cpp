#include "ui/buddy/figure_view.h"

#include <cmath>
#include <map>

#include <QImage>
#include <QQuickWindow>
#include <QSGImageNode>
#include <QTransform>

#include "ui/buddy/figure.h"

namespace vebo {

namespace {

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

constexpr double tileSide = 96;
constexpr double firstTile = -32; // so that a small figure at the origin lies in one
constexpr double deepest = -1;    // distances are from a line's edge, and negative inside it
constexpr int farthest = 255;

int tileOf(double coordinate) {
    return int(std::floor((coordinate - firstTile) / tileSide));
}

FigureTiles::FigureTiles(const Figure::Look &look, double pixelRatio)
    : reach_(2.5 * look.glowRadius)
    , side_(int(std::ceil(tileSide * pixelRatio))) {
    for (int index = 0; index < farthest; ++index) {
        const double distance = deepest + (reach_ - deepest) * index / farthest;
        const auto within = [&](double edge) {
            return std::clamp((edge - distance) * pixelRatio + 0.5, 0.0, 1.0);
        };
        const double glow =
            0.25 * look.glow * std::exp(-std::pow(distance / look.glowRadius, 2) / 2);
        const double edge = 0.7 * within(1.4);
        const double line = look.opacity * within(0);
        const double white = line + (1 - line) * (1 - edge) * glow;
        const double cover = 1 - (1 - line) * (1 - edge) * (1 - glow);
        const int grey = int(255 * white / cover);
        palette_ += qRgba(grey, grey, grey, int(255 * cover));
    }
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
    const double ratio = side_ / tileSide;
    const QTransform toPixels =
        QTransform::fromScale(ratio, ratio).translate(-tile.area.x(), -tile.area.y());
    const QRect pixels = toPixels.mapRect(reached).toAlignedRect() & tile.picture.rect();
    const QLineF line = toPixels.map(piece.line).translated(-0.5, -0.5); // to the pixels' middles
    const double dx = line.dx();
    const double dy = line.dy();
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
            const double index = (distance - deepest) * steps;
            if (index < indices[column])
                indices[column] = index > 0 ? uchar(index) : 0;
        }
    }
    tile.hasChanged = true;
}

/// It has a child for each tile.
class FigureNode : public QSGNode {
public:
    FigureNode(QQuickWindow &window, const Figure::Look &look)
        : window_(window)
        , tiles_(look, window.effectiveDevicePixelRatio()) {}

    bool canGrowTo(const QList<Figure::Piece> &pieces) const {
        return pieces.mid(0, shown_.size()) == shown_;
    }

    void growTo(const QList<Figure::Piece> &pieces) {
        for (const Figure::Piece &piece : pieces.sliced(shown_.size()))
            tiles_.add(piece);
        shown_ = pieces;
        for (auto &[place, tile] : tiles_.tiles())
            if (std::exchange(tile.hasChanged, false))
                show(place, tile);
    }

private:
    void show(FigureTiles::Place place, const FigureTiles::Tile &tile) {
        QSGImageNode *&child = children_[place];
        if (!child) {
            child = window_.createImageNode();
            child->setOwnsTexture(true);
            child->setFiltering(QSGTexture::Linear);
            child->setRect(tile.area);
        }
        child->setTexture(window_.createTextureFromImage(
            tile.picture.convertToFormat(QImage::Format_ARGB32_Premultiplied)));
        if (!child->parent())
            appendChildNode(child);
    }

    QQuickWindow &window_;
    FigureTiles tiles_;
    QList<Figure::Piece> shown_;
    std::map<FigureTiles::Place, QSGImageNode *> children_;
};

} // namespace

FigureView::FigureView(QQuickItem *parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
    connect(this, &FigureView::changed, this, &QQuickItem::update);
}

QSGNode *FigureView::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    const auto pieces = figure().pieces.mid(0, qRound(drawn() * double(figure().pieces.size())));
    auto *node = static_cast<FigureNode *>(oldNode);
    if (node && !node->canGrowTo(pieces))
        delete std::exchange(node, nullptr);
    if (!node && !pieces.isEmpty())
        node = new FigureNode(*window(), figure().look);
    if (node)
        node->growTo(pieces);
    return node;
}

} // namespace vebo
