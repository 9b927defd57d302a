/*
 * Turns the diff lines of the jobs state into the page's list, each with its text, its colours and
 * a mark for headers; refresh() builds the whole list anew.
 */
#include "ui/pages/diff_view_model.h"

#include "base/case_table.h"
#include "ui/kit/colors.h"

namespace vebo {

namespace {

constexpr qsizetype longestLine = 2000; ///< the rest of a longer one says nothing to a reader

QColor faint(QColor color) {
    color.setAlphaF(0.08F);
    return color;
}

DiffLineContent contentOf(const DiffLine &line) {
    using enum DiffLine::Kind;
    static const CaseTable<DiffLine::Kind, std::pair<QColor, QColor>> colors({
        {header, {Colors::white(0.85), Qt::transparent}},
        {hunk, {Colors::white(0.45), Qt::transparent}},
        {added, {QColor(126, 226, 168), faint(Colors::green)}},
        {removed, {QColor(255, 138, 138), faint(Colors::red)}},
        {context, {Colors::white(0.6), Qt::transparent}},
    });
    const auto &[color, background] = colors[line.kind];
    // A line of 2001 characters keeps 2000 and gains the "…"; one of 2000 stays whole.
    const QString text =
        line.text.size() > longestLine ? line.text.first(longestLine) + "…" : line.text;
    // An empty line becomes a space, so the text is never empty.
    return {.text = text.isEmpty() ? " " : text,
            .color = color,
            .background = background,
            .isHeader = line.kind == header};
}

} // namespace

void DiffViewModel::refresh() {
    setLines(toList(model().jobs().diffLines(), contentOf));
}

} // namespace vebo
