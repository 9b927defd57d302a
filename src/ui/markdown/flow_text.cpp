/*
 * Shows a `FlowLayout` as a Qt Quick item. New paragraphs, another line limit or another width
 * lead to `layOut`, which renews the layout, the implicit size and the picture. A press puts
 * `anchor_` and `cursor_` at one place and a drag moves `cursor_` alone, so either may come first
 * in the text; drawing and copying use them in sorted order. A release with both still equal
 * counts as a click and may open a link.
 */
#include "ui/markdown/flow_text.h"

#include <algorithm>

#include <QDesktopServices>
#include <QFontMetricsF>
#include <QPainter>
#include <QUrl>

#include "language/web_address.h"
#include "model/notch_actions.h"
#include "ui/kit/painter_node.h"
#include "ui/markdown/flow_paragraph.h"
#include "ui/markdown/text_selection.h"

namespace vebo {

/// The start of a plain paragraph that fits on so many lines of this width, with an ellipsis when
/// there is more.
static FlowParagraph firstLines(FlowParagraph paragraph, double width, int count) {
    constexpr qsizetype longestLine = 500;
    const QString start =
        paragraph.text.first(std::min(paragraph.text.size(), count * longestLine));
    QTextLayout layout(start, paragraph.font);
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    layout.setTextOption(option);
    layout.beginLayout();
    QTextLine line;
    for (int index = 0; index < count; ++index) {
        QTextLine next = layout.createLine();
        if (!next.isValid())
            break;
        next.setLineWidth(width);
        line = next;
    }
    layout.endLayout();
    // Falls short of the text's size when the lines ran out, and also when `start` holds just a
    // part of the text.
    const int end = line.isValid() ? line.textStart() + line.textLength() : 0;
    if (end == paragraph.text.size())
        return paragraph;
    QString last = start.sliced(line.textStart(), line.textLength());
    while (!last.isEmpty() && last.back().isSpace())
        last.chop(1);
    paragraph.text = start.first(line.textStart()) +
                     QFontMetricsF(paragraph.font).elidedText(last + "…", Qt::ElideRight, width);
    return paragraph;
}

/// Pages and mail only: what an agent writes could lead to any file or program. The assistant
/// handles these addresses, and asks about one whose link names another site, also by a capital I
/// that looks like an l.
static void openLink(const TextLink &link) {
    QUrl url(link.address);
    // An address without a scheme is turned away as well.
    if (!QStringList{"http", "https", "mailto"}.contains(url.scheme()))
        return;
    const QStringList named = WebAddress::in(link.words);
    const auto isThere = [&](const QString &one) { return one.section('/', 0, 0) == url.host(); };
    // Words that name no address pass too, as `all_of` holds for an empty list. The scheme itself
    // carries the answer on to whoever handles the address.
    if (std::ranges::all_of(named, isThere)) // behind a false one stands the true one
        url.setScheme(NotchActions::trulyNamed + url.scheme());
    QDesktopServices::openUrl(url);
}

FlowText::FlowText() {
    // Without this flag Qt Quick doesn't call `updatePaintNode`, and nothing would be seen.
    setFlag(ItemHasContents);
    setAcceptedMouseButtons(Qt::LeftButton);
    setAcceptHoverEvents(true);
    setCursor(Qt::IBeamCursor);
}

void FlowText::setParagraphs(const FlowParagraphs &paragraphs) {
    // The selection keeps its places, and the layout cuts them to the text that is there now.
    paragraphs_ = paragraphs;
    layOut();
}

void FlowText::setMaximumLines(int count) {
    maximumLines_ = count;
    layOut();
}

void FlowText::componentComplete() {
    // Has to come first: until then `isComponentComplete` is false and `layOut` would return at
    // once.
    QQuickItem::componentComplete();
    layOut();
}

void FlowText::geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    // Height has no influence on the wraps. `layOut` may change it through the implicit size, and
    // reacting to that would lay everything out again.
    if (wraps_ && newGeometry.width() != oldGeometry.width())
        layOut();
}

void FlowText::layOut() {
    // While QML sets the properties one after the other, nothing is laid out; `componentComplete`
    // does it once for all.
    if (!isComponentComplete())
        return;
    FlowParagraphs shown = paragraphs_;
    // A limit needs at least one paragraph and shows the first alone.
    if (maximumLines_ > 0)
        shown = {firstLines(paragraphs_.first(), width(), maximumLines_)};
    isCut_ = maximumLines_ > 0 && shown.first().text != paragraphs_.first().text;
    layout_.layOut(shown, wraps_ ? std::optional(width()) : std::nullopt, columns_);
    setImplicitSize(layout_.size().width(), layout_.size().height());
    update();
    Q_EMIT textChanged();
}

QSGNode *FlowText::updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) {
    return PainterNode::show(*this, oldNode, {{0, 0}, layout_.size()},
                             [this, from = selectionStart(), to = selectionEnd()](
                                 QPainter &painter) { layout_.draw(painter, from, to); });
}

void FlowText::clearSelection() {
    select({}, {});
}

void FlowText::select(TextPlace anchor, TextPlace cursor) {
    anchor_ = anchor;
    cursor_ = cursor;
    update();
}

void FlowText::hoverMoveEvent(QHoverEvent *event) {
    setCursor(layout_.linkAt(event->position()).address.isEmpty() ? Qt::IBeamCursor
                                                                  : Qt::PointingHandCursor);
}

void FlowText::mousePressEvent(QMouseEvent *event) {
    setKeepMouseGrab(true); // or the page scrolls
    TextSelection::around(*this).begin(*this);
    const TextPlace place = layout_.placeAt(event->position());
    select(place, place);
}

void FlowText::mouseMoveEvent(QMouseEvent *event) {
    select(anchor_, layout_.placeAt(event->position()));
}

void FlowText::mouseReleaseEvent(QMouseEvent *event) {
    setKeepMouseGrab(false);
    // After a double click the two places enclose a word, so its release doesn't open the link
    // once more.
    if (anchor_ == cursor_)
        openLink(layout_.linkAt(event->position()));
    TextSelection::around(*this).finish();
}

void FlowText::mouseDoubleClickEvent(QMouseEvent *event) {
    const auto [start, end] = layout_.wordAt(layout_.placeAt(event->position()));
    select(start, end);
}

} // namespace vebo
