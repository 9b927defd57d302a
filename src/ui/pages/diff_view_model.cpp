#include "ui/pages/diff_view_model.h"

#include "ui/kit/colors.h"

namespace vebo {

namespace {

constexpr qsizetype longestLine = 2000; ///< the rest of a longer one says nothing to a reader

QColor faint(QColor color) {
    color.setAlphaF(0.08F);
    return color;
}

} // namespace

DiffLineContent diffLineContent(const DiffLine &line) {
    DiffLineContent content{.text = line.text.isEmpty() ? " " : line.text};
    if (line.text.size() > longestLine)
        content.text = line.text.first(longestLine) + "…";
    switch (line.kind) {
    case DiffLine::Kind::header:
        content.color = Colors::white(0.85);
        content.isHeader = true;
        break;
    case DiffLine::Kind::hunk:
        content.color = Colors::white(0.45);
        break;
    case DiffLine::Kind::added:
        content.color = QColor(126, 226, 168);
        content.background = faint(Colors::green);
        break;
    case DiffLine::Kind::removed:
        content.color = QColor(255, 138, 138);
        content.background = faint(Colors::red);
        break;
    case DiffLine::Kind::context:
        content.color = Colors::white(0.6);
        break;
    }
    return content;
}

} // namespace vebo
