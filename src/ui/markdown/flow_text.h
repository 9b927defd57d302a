#pragma once

#include <QQuickItem>

#include "ui/markdown/flow_layout.h"

namespace vebo {

/// Text in paragraphs that can be selected, as high as it needs to be. It draws only what is seen.
class FlowText : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::FlowParagraphs paragraphs READ paragraphs WRITE setParagraphs)
    Q_PROPERTY(QString text READ text NOTIFY textChanged) ///< as it is to be seen
    /// Whether lines end with the item's width.
    Q_PROPERTY(bool wraps MEMBER wraps_)
    /// The most lines that a single plain paragraph shows; 0 for all.
    Q_PROPERTY(int maximumLines MEMBER maximumLines_ WRITE setMaximumLines)
    Q_PROPERTY(bool isCut MEMBER isCut_ NOTIFY textChanged) ///< by `maximumLines`
    /// How many columns a table has, whose cells are the paragraphs; 0 for text.
    Q_PROPERTY(int columns MEMBER columns_)

public:
    FlowText();

    const FlowParagraphs &paragraphs() const { return paragraphs_; }
    void setParagraphs(const FlowParagraphs &paragraphs);
    void setMaximumLines(int count);

    QString text() const { return layout_.text({}, {paragraphs_.size(), 0}); }
    QString selectedText() const { return layout_.text(selectionStart(), selectionEnd()); }
    void clearSelection();

    Q_SIGNAL void textChanged();

private:
    TextPlace selectionStart() const { return std::min(anchor_, cursor_); }
    TextPlace selectionEnd() const { return std::max(anchor_, cursor_); }
    void layOut();
    void select(TextPlace anchor, TextPlace cursor);

    void componentComplete() override;
    void geometryChange(const QRectF &newGeometry, const QRectF &oldGeometry) override;
    QSGNode *updatePaintNode(QSGNode *oldNode, UpdatePaintNodeData *) override;
    void hoverMoveEvent(QHoverEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;

    FlowParagraphs paragraphs_;
    bool wraps_ = true;
    int maximumLines_ = 0;
    bool isCut_ = false;
    int columns_ = 0;
    FlowLayout layout_;
    TextPlace anchor_;
    TextPlace cursor_;
};

} // namespace vebo
