/*
 * Gives the blocks of a markdown text their fonts, colours, distances and markers. For each kind
 * of block, Styler sets up a look and hands it with the text to flow, which cuts long texts and
 * has inlineText turn the marks into formats. Tables go through cells instead, which calls
 * inlineText for each cell. Code and tables give no paragraphs here, so a caller must handle them
 * before it asks for any.
 */
#include "ui/markdown/markdown_style.h"

#include <QFontMetricsF>
#include <QRegularExpression>

#include "ui/kit/colors.h"
#include "ui/kit/type.h"
#include "ui/markdown/inline_markdown.h"
#include "ui/symbols/symbol_picture.h"

namespace vebo::MarkdownStyle {

namespace {

constexpr int longestPiece = 4000;
constexpr double indentPerLevel = 14;
constexpr double besideMarker = 6;
constexpr double betweenItems = 4;

QTextCharFormat formatOf(const Markdown::InlineRun &run, double size) {
    QTextCharFormat format;
    if (run.isCode) {
        // Only what this font sets itself goes into the format; the rest still comes from the font
        // of the paragraph.
        format.setFont(Type::font(size - 1, QFont::Normal, "monospaced"),
                       QTextCharFormat::FontPropertiesSpecifiedOnly);
        format.setForeground(QColor::fromRgbF(1, 0.74F, 0.58F));
        format.setBackground(Colors::white(0.08));
    }
    if (run.isEmphasized)
        format.setFontItalic(true);
    if (run.isStrong)
        format.setFontWeight(QFont::Bold);
    if (run.isStruck)
        format.setFontStrikeOut(true);
    // Comes after code, so that code within a link takes the link's colour but keeps its own
    // background.
    if (!run.link.isEmpty()) {
        format.setForeground(Colors::veboOrange);
        format.setFontUnderline(true);
        format.setAnchor(true);
        format.setAnchorHref(run.link);
    }
    return format;
}

/// One text as one paragraph, or as several when it is so long that laying it out would take time.
FlowParagraphs flow(QString markdown, double size, const FlowParagraph &look) {
    FlowParagraphs paragraphs;
    // Each round removes at least one sign, so this ends; an empty text gives no paragraphs.
    while (!markdown.isEmpty()) {
        qsizetype length = markdown.size();
        if (length > longestPiece) {
            // Cuts after the last space or break up to there, so words stay whole: with the last
            // one at 3990, the piece has 3991 signs. When neither is found, -1 + 1 gives 0.
            length = std::max(markdown.lastIndexOf(' ', longestPiece),
                              markdown.lastIndexOf('\n', longestPiece)) +
                     1;
            // No place to cut well, so it cuts at the limit, but not between the halves of a
            // surrogate pair.
            if (length == 0)
                length = longestPiece - markdown[longestPiece].isLowSurrogate();
        }
        FlowParagraph paragraph = inlineText(markdown.first(length), size);
        // inlineText knows only the text and its formats; what holds for the whole paragraph is
        // taken from the look.
        paragraph.kind = look.kind;
        paragraph.font = look.font;
        paragraph.color = look.color;
        paragraph.left = look.left;
        paragraph.betweenLines = look.betweenLines;
        // Room only above the first piece, so that the pieces still read as one text.
        if (paragraphs.isEmpty())
            paragraph.above = look.above;
        // A bullet or number stands once, at the first piece, but the bar of a quote has to run on
        // beside all of them.
        if (paragraphs.isEmpty() || look.kind == FlowParagraph::Kind::quote)
            paragraph.marker = look.marker;
        paragraphs += paragraph;
        markdown.remove(0, length);
    }
    return paragraphs;
}

FlowMarker markerOf(const Markdown::Item &item, double size) {
    FlowMarker marker{.left = indentPerLevel * item.depth};
    // A box goes before a number: an item that has both shows only the box.
    if (item.checked) {
        marker.symbol = *item.checked ? "checkmark.square.fill" : "square";
        marker.font = Type::font(size - 2);
        marker.color = *item.checked ? Colors::veboOrange : Colors::white(0.45);
    } else if (item.number) {
        marker.text = *item.number;
        marker.font = Type::font(size - 1, QFont::DemiBold);
        marker.color = Colors::white(0.5);
    } else {
        marker.text = item.depth == 0 ? "•" : "◦";
        marker.font = Type::font(size);
        marker.color = Colors::white(0.45);
    }
    return marker;
}

double widthOf(const FlowMarker &marker) {
    static const QRegularExpression digit("\\d"); // all count alike, so that the items line up
    // Measured with zeros for digits, "1." and "7." are equally wide, while "10." still gets more
    // room than "9.".
    if (marker.symbol.isEmpty())
        return QFontMetricsF(marker.font)
            .horizontalAdvance(QString(marker.text).replace(digit, "0"));
    return symbolSize(marker.symbol, {double(marker.font.pixelSize()), marker.font.weight()})
        .width();
}

struct Styler {
    double size;
    double above;

    FlowParagraphs operator()(const Markdown::Heading &heading) const {
        // At size 13 the first level asks for 16, the second for 14.5 and the others for 13.5.
        const double larger = heading.level == 1 ? 3 : heading.level == 2 ? 1.5 : 0.5;
        return flow(heading.text, size,
                    {.font = Type::font(size + larger, QFont::Bold),
                     .color = Colors::white(0.95),
                     .above = above + (heading.level <= 2 ? 4 : 2)});
    }
    FlowParagraphs operator()(const Markdown::Paragraph &paragraph) const {
        return flow(paragraph.text, size,
                    {.font = Type::font(size),
                     .color = Colors::white(0.9),
                     .above = above,
                     .betweenLines = 2});
    }
    FlowParagraphs operator()(const Markdown::List &list) const {
        FlowParagraphs paragraphs;
        for (const Markdown::Item &item : list.items) {
            // Made before the text, whose left edge depends on its width: at depth 1, a marker 8
            // wide puts the text at 14 + 8 + 6 = 28. The pieces of a long item share that edge.
            const FlowMarker marker = markerOf(item, size);
            const bool isDone = item.checked.value_or(false);
            FlowParagraphs lines = flow(item.text, size,
                                        {.font = Type::font(size),
                                         .color = Colors::white(isDone ? 0.5 : 0.9),
                                         .above = paragraphs.isEmpty() ? above : betweenItems,
                                         .left = marker.left + widthOf(marker) + besideMarker,
                                         .marker = marker});
            // Struck through in the font of each piece, so that it holds for the whole text,
            // whatever formats lie within.
            if (isDone) {
                for (FlowParagraph &line : lines)
                    line.font.setStrikeOut(true);
            }
            paragraphs += lines;
        }
        return paragraphs;
    }
    FlowParagraphs operator()(const Markdown::Quote &quote) const {
        QColor bar = Colors::veboOrange;
        bar.setAlphaF(0.7F);
        QFont font = Type::font(size);
        font.setItalic(true);
        return flow(quote.text, size,
                    {.kind = FlowParagraph::Kind::quote,
                     .font = font,
                     .color = Colors::white(0.7),
                     .above = above,
                     .left = 10,
                     .marker = {.color = bar}});
    }
    FlowParagraphs operator()(const Markdown::Rule &) const {
        return {{.kind = FlowParagraph::Kind::rule, .color = Colors::white(0.1), .above = above}};
    }
    // std::visit needs an answer for each kind of block, even for those that aren't drawn as text.
    FlowParagraphs operator()(const Markdown::Code &) const { return {}; }
    FlowParagraphs operator()(const Markdown::Table &) const { return {}; }
};

} // namespace

FlowParagraph inlineText(const QString &markdown, double size) {
    const Markdown::InlineText read = Markdown::parseInline(markdown);
    FlowParagraph paragraph;
    // A line separator breaks the line without ending the paragraph. It replaces one sign by one,
    // so the positions of the runs still fit.
    paragraph.text = QString(read.text).replace('\n', QChar::LineSeparator);
    for (const Markdown::InlineRun &run : read.runs)
        paragraph.formats += {int(run.start), int(run.length), formatOf(run, size)};
    return paragraph;
}

FlowParagraphs paragraphs(const Markdown::Block &block, double size, double above) {
    return std::visit(Styler{size, above}, block);
}

FlowParagraphs cells(const Markdown::Table &table, double size) {
    FlowParagraphs cells;
    const auto add = [&](QStringList row, int weight, double opacity) {
        // Fills up short rows, because the cells form one flat list: with three columns, the
        // second cell of the first row after the header must be at 3 + 1 = 4.
        row.resize(table.header.size());
        for (const QString &cell : row) {
            // Shortened and not split, since a second paragraph would shift all the cells after
            // it.
            cells += inlineText(cell.size() > longestPiece ? cell.first(longestPiece) + "…" : cell,
                                size - 1);
            cells.last().font = Type::font(size - 1, weight);
            cells.last().color = Colors::white(opacity);
        }
    };
    add(table.header, QFont::DemiBold, 0.95);
    for (const QStringList &row : table.rows)
        add(row, QFont::Normal, 0.8);
    return cells;
}

} // namespace vebo::MarkdownStyle
