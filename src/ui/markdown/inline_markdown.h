#pragma once

#include <QList>
#include <QString>

namespace vebo::Markdown {

/// A stretch of text that looks different from what is around it.
struct InlineRun {
    qsizetype start = 0;
    qsizetype length = 0;
    bool isCode = false;
    bool isEmphasized = false;
    bool isStrong = false;
    bool isStruck = false;
    QString link; ///< where it leads; empty without a link

    bool operator==(const InlineRun &) const = default;
};

struct InlineText {
    QString text;          ///< without the marks
    QList<InlineRun> runs; ///< in order, without plain stretches
};

/// Reads the marks within a line or a few: `code`, *emphasis*, **strong**, ~~struck~~,
/// [links](address), <https://…> and \* escapes. A mark without a partner stays as it is, and so
/// do all spaces and line breaks.
InlineText parseInline(QStringView text);

} // namespace vebo::Markdown
