/*
 * Shapes each paragraph into a piece with a text layout of its own, gives the pieces their places,
 * and then draws them and finds what lies at a point. After `layOut`, `paragraphs_` and `pieces_`
 * have the same order and length, and the other methods use one index for both. Sizes come from
 * `shape` and places from `stack` or `arrangeTable`, which need those sizes first. `placeAt` turns
 * a point into a `TextPlace`, from which a word, a link or a selected stretch follows.
 */
#include "ui/markdown/flow_layout.h"

#include <algorithm>
#include <cmath>

#include <QPainter>
#include <QTextBoundaryFinder>

#include "ui/kit/colors.h"
#include "ui/symbols/symbol_picture.h"

namespace vebo {

static constexpr double ruleRoom = 2; ///< above and below a line across
static constexpr double columnGap = 14;
static constexpr double rowGap = 5;
static const QColor selectionColor(10, 132, 255, 130);

static void drawMarker(QPainter &painter, const FlowMarker &marker, double baseline) {
    if (marker.symbol.isEmpty()) {
        painter.setFont(marker.font);
        painter.setPen(marker.color);
        painter.drawText(QPointF(marker.left, baseline), marker.text);
        return;
    }
    const QImage picture = symbolPicture(
        marker.symbol, {double(marker.font.pixelSize()), marker.font.weight(), marker.color},
        painter.device()->devicePixelRatio());
    // Centres the symbol on the capital letters: with the baseline at 20, capitals 10 high and a
    // picture 14 high, the middle is 15 and the top 8. The picture's height must be the device
    // independent one, as its pixels are denser on a sharp screen.
    const double middle = baseline - QFontMetricsF(marker.font).capHeight() / 2;
    const double height = picture.deviceIndependentSize().height();
    painter.drawImage(QPointF(marker.left, std::round(middle - height / 2)), picture);
}

void FlowLayout::layOut(const FlowParagraphs &paragraphs, std::optional<double> width,
                        int columns) {
    // Counts the pieces at the start that can be kept. Their wraps depend on the width, so another
    // width keeps none. Going from paragraphs A, B, C to A, B, D keeps two and shapes D alone. The
    // comparison needs the old paragraphs and has to come before they are replaced.
    size_t same = 0;
    if (width == width_) {
        const auto [mine, other] = std::ranges::mismatch(std::as_const(paragraphs_), paragraphs);
        same = size_t(mine - paragraphs_.cbegin());
    }
    width_ = width;
    paragraphs_ = paragraphs;
    // Drops the pieces from the first difference on, also when the new list is merely shorter.
    pieces_.resize(same);
    for (size_t index = same; index < size_t(paragraphs.size()); ++index)
        pieces_.push_back(shape(paragraphs[qsizetype(index)]));
    if (columns > 0)
        arrangeTable(size_t(columns));
    else
        stack(same);
}

FlowLayout::Piece FlowLayout::shape(const FlowParagraph &paragraph) const {
    // A line across has no text layout, so whoever uses `layout` must rule this kind out first. It
    // is 5 high: 1 for the line and 2 on either side.
    if (paragraph.kind == FlowParagraph::Kind::rule)
        return {nullptr, {}, {width_.value_or(0), 2 * ruleRoom + 1}};

    Piece piece{std::make_unique<QTextLayout>(paragraph.text, paragraph.font), {}, {}};
    QTextLayout &layout = *piece.layout;
    // Without a width the line is extremely long, and text that runs from right to left would be
    // moved to its far end. `AlignAbsolute` keeps it at the left.
    QTextOption option(width_ ? Qt::AlignLeft : Qt::AlignLeft | Qt::AlignAbsolute);
    option.setTextDirection(Qt::LayoutDirectionAuto);
    option.setWrapMode(width_ ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::NoWrap);
    option.setTabStopDistance(4 * QFontMetricsF(paragraph.font).horizontalAdvance(' '));
    layout.setTextOption(option);
    layout.setFormats(paragraph.formats);
    // Keeps the shaped text for later draws instead of working it out again for each.
    layout.setCacheEnabled(true);
    layout.beginLayout();
    double height = 0;
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        // The indent takes its share of the width, but a line stays at least 1 wide: a width of
        // 100 with an indent of 120 gives 1, not -20.
        line.setLineWidth(width_ ? std::max(*width_ - paragraph.left, 1.) : INT_MAX / 256);
        // The extra space goes between lines, so the first one gets none above it.
        if (height > 0)
            height += paragraph.betweenLines;
        line.setPosition({0, height});
        height += std::ceil(line.height());
        // Takes the width that the words really fill, so a short paragraph doesn't claim all the
        // room it was offered.
        piece.size.setWidth(std::max(piece.size.width(), std::ceil(line.naturalTextWidth())));
    }
    layout.endLayout();
    piece.size.setHeight(height);
    return piece;
}

// Places the pieces from `first` on below the one before them, which must already have its place.
// If that ends at 40 and the next paragraph wants 8 above it, the next starts at 48.
void FlowLayout::stack(size_t first) {
    double bottom = first == 0 ? 0 : pieces_[first - 1].bottom();
    for (size_t index = first; index < pieces_.size(); ++index) {
        const FlowParagraph &paragraph = paragraphs_[qsizetype(index)];
        pieces_[index].place = {paragraph.left, bottom + paragraph.above};
        bottom = pieces_[index].bottom();
    }
    // The kept pieces count here too, as the widest may be among them.
    double width = 0;
    for (const Piece &piece : pieces_)
        width = std::max(width, piece.place.x() + piece.size.width());
    size_ = {width, bottom};
}

// The cells come row by row, so with 3 columns pieces 3 to 5 form the second row. Each row has to
// be complete, since the loop below reads a cell for every column. A column is as wide as its
// widest cell.
void FlowLayout::arrangeTable(size_t columns) {
    std::vector<double> widths(columns);
    for (size_t index = 0; index < pieces_.size(); ++index)
        widths[index % columns] = std::max(widths[index % columns], pieces_[index].size.width());
    double top = 0;
    for (size_t row = 0; row < pieces_.size(); row += columns) {
        double left = 0;
        double height = 0;
        for (size_t column = 0; column < columns; ++column) {
            pieces_[row + column].place = {left, top};
            height = std::max(height, pieces_[row + column].size.height());
            left += widths[column] + columnGap;
        }
        // The last row leaves the final size here, without the gap after its last column: columns
        // of 50 and 30 bring `left` to 108, and the table is 94 wide.
        size_ = {left - columnGap, top + height};
        top += height + rowGap;
        // With a header 20 high, the line is at 25 and the next row starts at 30.5.
        if (row == 0) { // a line divides the header from the rest
            headerBottom_ = top;
            top += 0.5 + rowGap;
        }
    }
}

void FlowLayout::draw(QPainter &painter, TextPlace from, TextPlace to) const {
    const QRectF visible = painter.clipBoundingRect();
    for (qsizetype index = 0; index < paragraphs_.size(); ++index) {
        const Piece &piece = pieces_[size_t(index)];
        // Pieces wholly outside the clip are skipped, which keeps a long text cheap to draw.
        if (piece.bottom() < visible.top() || piece.place.y() > visible.bottom())
            continue;
        QList<QTextLayout::FormatRange> selection;
        if (const auto [start, end] = part(index, from, to); start < end) {
            QTextCharFormat chosen;
            chosen.setBackground(selectionColor);
            selection += QTextLayout::FormatRange{start, end - start, chosen};
        }
        drawPiece(painter, index, selection);
    }
    if (headerBottom_ > 0)
        painter.fillRect(QRectF(0, headerBottom_, size_.width(), 0.5), Colors::white(0.12));
}

void FlowLayout::drawPiece(QPainter &painter, qsizetype index,
                           const QList<QTextLayout::FormatRange> &selection) const {
    const Piece &piece = pieces_[size_t(index)];
    const FlowParagraph &paragraph = paragraphs_[index];
    if (paragraph.kind == FlowParagraph::Kind::rule) {
        painter.fillRect(QRectF(0, piece.place.y() + ruleRoom, piece.size.width(), 1),
                         paragraph.color);
        return;
    }
    // A quote has a bar along its full height in place of a marker, and takes just the colour from
    // `marker`.
    if (paragraph.kind == FlowParagraph::Kind::quote) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(paragraph.marker.color);
        painter.drawRoundedRect(QRectF(0, piece.place.y(), 2, piece.size.height()), 1, 1);
    } else if (piece.layout->lineCount() > 0) {
        // The marker shares the baseline of the first line, which is why a layout without lines
        // gets none.
        drawMarker(painter, paragraph.marker,
                   piece.place.y() + std::round(piece.layout->lineAt(0).ascent()));
    }
    painter.setPen(paragraph.color);
    piece.layout->draw(&painter, piece.place, selection, painter.clipBoundingRect());
}

/// How much of a paragraph lies between two places.
std::pair<int, int> FlowLayout::part(qsizetype paragraph, TextPlace from, TextPlace to) const {
    // From {1, 4} to {3, 2}, this gives paragraph 1 from sign 4 on, all of paragraph 2 and the
    // first two signs of paragraph 3. `from` must not come after `to`. Signs beyond the end of the
    // text are cut to its length.
    if (paragraph < from.paragraph || paragraph > to.paragraph)
        return {0, 0};
    const int length = int(paragraphs_[paragraph].text.size());
    return {paragraph == from.paragraph ? std::min(from.sign, length) : 0,
            paragraph == to.paragraph ? std::min(to.sign, length) : length};
}

TextPlace FlowLayout::placeAt(QPointF point) const {
    // Pairs compare by their first value, so height decides before the side: next to a table cell,
    // that row wins over a nearer cell above or below. Inside a piece both values are 0.
    const auto distance = [point](const Piece &piece) {
        const QPointF corner = piece.place + QPointF(piece.size.width(), piece.size.height());
        const double down = std::max({piece.place.y() - point.y(), point.y() - corner.y(), 0.});
        const double aside = std::max({piece.place.x() - point.x(), point.x() - corner.x(), 0.});
        return std::pair(down, aside);
    };
    const auto nearest = std::ranges::min_element(pieces_, {}, distance);
    if (nearest == pieces_.end())
        return {};
    TextPlace place{nearest - pieces_.begin(), 0};
    const QPointF inside = point - nearest->place;
    const int lines = nearest->layout ? nearest->layout->lineCount() : 0;
    for (int index = 0; index < lines; ++index) {
        const QTextLine line = nearest->layout->lineAt(index);
        // Takes the first line that ends below the point. So a point above the text belongs to the
        // first line, one in a gap to the line after it, and one below the text to the last.
        if (inside.y() < line.y() + line.height() || index == lines - 1) {
            place.sign = line.xToCursor(inside.x());
            break;
        }
    }
    return place;
}

std::pair<TextPlace, TextPlace> FlowLayout::wordAt(TextPlace place) const {
    if (place.paragraph >= paragraphs_.size())
        return {place, place};
    const QString &text = paragraphs_[place.paragraph].text;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Word, text);
    // Goes one sign ahead before looking back, or a place at the start of a word would find what
    // is before it. In "one two", place 4 moves to 5, back to 4 and on to 7, which is "two".
    finder.setPosition(std::min(place.sign + 1, int(text.size())));
    const int start = int(std::max<qsizetype>(finder.toPreviousBoundary(), 0));
    const int end = int(finder.toNextBoundary());
    return {{place.paragraph, start}, {place.paragraph, end < 0 ? int(text.size()) : end}};
}

TextLink FlowLayout::linkAt(QPointF point) const {
    const TextPlace place = placeAt(point);
    if (place.paragraph >= paragraphs_.size())
        return {};
    const Piece &piece = pieces_[size_t(place.paragraph)];
    // `placeAt` gives the nearest text however far away the point is, so empty room beside a
    // paragraph has to be ruled out here.
    if (!QRectF(piece.place, piece.size).contains(point))
        return {};
    const FlowParagraph &paragraph = paragraphs_[place.paragraph];
    QString address;
    int start = 0, end = -1;
    // Joins neighbouring formats with the same address into one link. If 0 to 4 is plain and 4 to
    // 8 bold, the link is 0 to 8. This needs the formats in the order of the text. The first link
    // around the place ends the search.
    for (const auto &[from, length, format] : paragraph.formats) {
        if (!format.isAnchor())
            continue;
        const bool goesOn = from == end && format.anchorHref() == address; // in bold, say
        if (!goesOn && start <= place.sign && place.sign <= end)
            break;
        if (!goesOn)
            start = from;
        address = format.anchorHref();
        end = from + length;
    }
    // Checks the last link too, which no later one has tested. Without links `end` is still -1, so
    // any place fails. The end itself counts, as a point on the right half of the last sign gives
    // the place after it.
    if (place.sign < start || place.sign > end)
        return {};
    return {address, paragraph.text.sliced(start, end - start)};
}

QString FlowLayout::text(TextPlace from, TextPlace to) const {
    QStringList parts;
    // `to` may name a paragraph past the last one, and then the last is taken whole.
    const qsizetype last = std::min(to.paragraph, paragraphs_.size() - 1);
    for (qsizetype paragraph = from.paragraph; paragraph <= last; ++paragraph) {
        const auto [start, end] = part(paragraph, from, to);
        parts += paragraphs_[paragraph].text.sliced(start, end - start);
    }
    return parts.join('\n').replace(QChar::LineSeparator, '\n');
}

} // namespace vebo
