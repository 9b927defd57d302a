/*
 * Tells what a line of markdown is and takes out its parts; dedent alone works on several lines.
 * Nothing is kept between calls but the compiled patterns. Functions that take a trimmed line look
 * at its very first sign, so the caller must have removed the space before it.
 */
#include "ui/markdown/markdown_lines.h"

#include <QRegularExpression>

#include "base/text.h"

namespace vebo::Markdown {

static int widthOf(QChar space) {
    // Zero means that the sign isn't part of an indent, which ends the loops in leadingSpaces and
    // dedent.
    return space == '\t' ? 4 : space == ' ' ? 1 : 0;
}

int leadingSpaces(QStringView line) {
    int width = 0;
    for (const QChar sign : line) {
        if (widthOf(sign) == 0)
            break;
        width += widthOf(sign);
    }
    return width;
}

std::optional<Fence> fence(QStringView trimmedLine) {
    if (!trimmedLine.startsWith(u"```") && !trimmedLine.startsWith(u"~~~"))
        return std::nullopt;
    // Only the first word counts: "```cpp example" gives "cpp".
    const auto words = trimmedLine.sliced(3).trimmed().split(' ', Qt::SkipEmptyParts);
    return Fence{trimmedLine.first(3),
                 words.isEmpty() ? std::nullopt : std::optional(words.first().toString())};
}

QString dedent(const QList<QStringView> &lines) {
    int indent = INT_MAX;
    qsizetype length = 0;
    for (const QStringView line : lines) {
        length += line.size() + 1;
        if (!line.trimmed().isEmpty())
            indent = std::min(indent, leadingSpaces(line));
    }
    QString text;
    text.reserve(length);
    for (QStringView line : lines) {
        // Still INT_MAX when no line has text; then nothing is taken away.
        int room = indent == INT_MAX ? 0 : indent;
        // A tab wider than the room left stays whole: with an indent of 2, a line that begins with
        // a tab keeps it.
        while (!line.isEmpty() && widthOf(line.front()) > 0 && widthOf(line.front()) <= room) {
            room -= widthOf(line.front());
            line = line.sliced(1);
        }
        text += line;
        text += '\n';
    }
    text.chop(1);
    return text;
}

std::optional<Heading> heading(QStringView trimmedLine) {
    // A space must follow the signs unless they stand alone, so "#tag" is no heading. Closing
    // signs are dropped: "## Title ##" gives level 2 and "Title".
    static const QRegularExpression pattern(R"(^(#{1,6})(?: [\h#]*((?:.*[^#])?)#*)?$)");
    const auto match = pattern.match(trimmedLine.toString());
    if (!match.hasMatch())
        return std::nullopt;
    return Heading{int(match.capturedLength(1)), match.captured(2).trimmed()};
}

bool isRule(QStringView trimmedLine) {
    // The same sign at least three times, with or without spaces between: "- - -" fits, "-*-"
    // doesn't.
    static const QRegularExpression pattern(R"(^([-*_])(?: *\1){2,}$)");
    return pattern.match(trimmedLine.toString()).hasMatch();
}

bool isTableSeparator(QStringView line) {
    static const QRegularExpression pattern("^[|: ]*-[-|: ]*$");
    return pattern.match(line.trimmed().toString()).hasMatch();
}

QStringList cells(QStringView trimmedLine) {
    if (trimmedLine.startsWith('|'))
        trimmedLine = trimmedLine.sliced(1);
    if (trimmedLine.endsWith('|'))
        trimmedLine.chop(1);
    // Empty cells are kept, so that later ones stay in their columns: "|a||b|" gives three.
    return textsOf(trimmedLine.split('|'),
                   [](QStringView cell) { return cell.trimmed().toString(); });
}

std::optional<ItemLine> listItem(QStringView line) {
    // A space must follow the marker, and a number has at most three digits, so a line that begins
    // with "2024. " stays text. "3) x" is numbered "3.", like "3. x".
    static const QRegularExpression pattern(
        R"(^(?:[-*+]|(\p{N}{1,3})[.)]) (?:\[([ xX])\] )?(.*)$)");
    const auto match = pattern.match(line.trimmed().toString());
    if (!match.hasMatch())
        return std::nullopt;
    ItemLine found{leadingSpaces(line), {.text = match.captured(3).trimmed()}};
    if (match.hasCaptured(1))
        found.item.number = match.captured(1) + ".";
    if (match.hasCaptured(2))
        found.item.checked = match.captured(2) != " ";
    return found;
}

} // namespace vebo::Markdown
