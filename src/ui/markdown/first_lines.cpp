/*
 * Wraps the start of the text in a throwaway layout to find where the last allowed line begins,
 * then joins what stands before that line with a shortened form of it. Text that ends within the
 * lines comes back as it was.
 */
#include "ui/markdown/first_lines.h"

#include <QFontMetricsF>

namespace vebo {

FlowParagraph firstLines(FlowParagraph paragraph, double width, int count) {
    // Bounds the work on a long text: for 3 lines, at most 1500 signs are wrapped.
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
    const int end = line.isValid() ? line.textStart() + line.textLength() : 0;
    if (end == paragraph.text.size())
        return paragraph;
    QString last = start.sliced(line.textStart(), line.textLength());
    while (!last.isEmpty() && last.back().isSpace())
        last.chop(1);
    // The ellipsis is added before eliding, so it also shows when the last line would fit by
    // itself.
    paragraph.text = start.first(line.textStart()) +
                     QFontMetricsF(paragraph.font).elidedText(last + "…", Qt::ElideRight, width);
    return paragraph;
}

} // namespace vebo
