/*
 * Takes the calls of tools out of an answer, then returns the trimmed rest if one of four patterns
 * finds something in it that is better seen than heard, a web address included.
 */
#include "brains/written_answer.h"

#include <QRegularExpression>

#include "brains/tools/written_calls.h"

namespace vebo::WrittenAnswer {

QString of(const QString &answer) {
    static const QRegularExpression table(R"(^[ \t]*\|?[ \t]*:?-{2,}:?[ \t]*\|)",
                                          QRegularExpression::MultilineOption);
    // One item is no list: a second must follow, though blank lines may lie between. A line that
    // merely starts with “1.” stays speech.
    static const QRegularExpression list(
        R"(^[ \t]*([-*+•]|\d+[.)])[ \t]+\S.*\n\s*([-*+•]|\d+[.)])[ \t]+\S)",
        QRegularExpression::MultilineOption);
    static const QRegularExpression fence("```|^[ \\t]*~~~", QRegularExpression::MultilineOption);
    static const QRegularExpression address(R"(\bhttps?://\w)");
    const QString text = WrittenCalls::of(answer).words.trimmed();
    const bool isToBeRead = text.contains(fence) || text.contains(table) || text.contains(list) ||
                            text.contains(address);
    return isToBeRead ? text : QString();
}

} // namespace vebo::WrittenAnswer
