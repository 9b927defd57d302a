#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "ui/markdown/flow_paragraph.h"

class QPainter;

namespace vebo {

/// A place between two signs of a text in paragraphs.
struct TextPlace {
    qsizetype paragraph = 0;
    int sign = 0;

    auto operator<=>(const TextPlace &) const = default;
};

struct TextLink {
    QString address; ///< empty for none
    QString words;   ///< all that the reader sees of it
};

/// Paragraphs laid out below each other, or in the columns of a table.
class FlowLayout {
public:
    /// Without a width no line wraps. Paragraphs at the start that stay as they were are not laid
    /// out again.
    void layOut(const FlowParagraphs &paragraphs, std::optional<double> width, int columns = 0);

    QSizeF size() const { return size_; }

    void draw(QPainter &painter, TextPlace from, TextPlace to) const;

    TextPlace placeAt(QPointF point) const;
    /// The word there.
    std::pair<TextPlace, TextPlace> wordAt(TextPlace place) const;
    TextLink linkAt(QPointF point) const;
    QString text(TextPlace from, TextPlace to) const;

private:
    struct Piece {
        std::unique_ptr<QTextLayout> layout; ///< absent for a line across
        QPointF place;
        QSizeF size;

        double bottom() const { return place.y() + size.height(); }
    };

    Piece shape(const FlowParagraph &paragraph) const;
    void stack(size_t first);
    void arrangeTable(size_t columns);
    void drawPiece(QPainter &painter, qsizetype index,
                   const QList<QTextLayout::FormatRange> &selection) const;
    std::pair<int, int> part(qsizetype paragraph, TextPlace from, TextPlace to) const;

    FlowParagraphs paragraphs_;
    std::vector<Piece> pieces_;
    std::optional<double> width_;
    QSizeF size_;
    double headerBottom_ = 0; ///< of a table
};

} // namespace vebo
