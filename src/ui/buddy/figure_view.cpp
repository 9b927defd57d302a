/*
 * Shows the first pieces of a figure, as many as `drawn` asks for, with one textured node per
 * tile. From frame to frame the node adds just the pieces that are new; when those already shown
 * are no longer the beginning of the list, it is thrown away and built afresh.
 */
#include "ui/buddy/figure_view.h"

#include <QQuickWindow>
#include <QSGImageNode>

#include "ui/buddy/figure_tiles.h"

namespace vebo {

namespace {

/// It has a child for each tile.
class FigureNode : public QSGNode {
public:
    FigureNode(QQuickWindow &window, const Figure::Look &look)
        : window_(window)
        , tiles_(look, window.effectiveDevicePixelRatio()) {}

    // Tiles can take pieces in but not out, so growing works only if all that is shown comes
    // first, unchanged.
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
        // The node owns its texture, so setting a new one frees the old.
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

FigureView::FigureView() {
    setFlag(ItemHasContents);
    connect(this, &FigureView::changed, this, &QQuickItem::update);
}

QSGNode *FigureView::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    // At 0.25, a ring of 48 pieces shows its first 12.
    const auto pieces = figure().pieces.mid(0, qRound(drawn() * double(figure().pieces.size())));
    auto *node = static_cast<FigureNode *>(oldNode);
    // Deleting a node also takes it out of the scene and deletes its children. With no pieces
    // left, null is returned.
    if (node && !node->canGrowTo(pieces))
        delete std::exchange(node, nullptr);
    if (!node && !pieces.isEmpty())
        node = new FigureNode(*window(), figure().look);
    if (node)
        node->growTo(pieces);
    return node;
}

} // namespace vebo
