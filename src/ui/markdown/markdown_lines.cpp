#include "ui/markdown/markdown_lines.h"

#include <algorithm>

namespace vebo::Markdown {

namespace {

bool isBlank(QChar sign) {
    return sign == ' ' || sign == '\t' || sign.category() == QChar::Separator_Space;
}

int widthOf(QChar space) {
    return space == '\t' ? 4 : space == ' ' ? 1 : 0;
}

/// "12" of "12. Text": up to three digits, which may be of any script.
qsizetype digitsAtStart(QStringView line) {
    qsizetype length = 0;
    for (int digits = 0; digits < 4 && length < line.size(); ++digits) {
        const bool isPair = line[length].isHighSurrogate() && length + 1 < line.size();
        const char32_t sign = isPair ? QChar::surrogateToUcs4(line[length], line[length + 1])
                                     : line[length].unicode();
        if (!QChar::isNumber(sign))
            return length;
        length += isPair ? 2 : 1;
    }
    return 0;
}

} // namespace

QStringView trimmed(QStringView line) {
    while (!line.isEmpty() && isBlank(line.front()))
        line = line.sliced(1);
    while (!line.isEmpty() && isBlank(line.back()))
        line.chop(1);
    return line;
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
    const auto words = trimmed(trimmedLine.sliced(3)).split(' ', Qt::SkipEmptyParts);
    return Fence{trimmedLine.first(3),
                 words.isEmpty() ? std::nullopt : std::optional(words.first().toString())};
}

QString dedent(const QList<QStringView> &lines) {
    int indent = INT_MAX;
    qsizetype length = 0;
    for (const QStringView line : lines) {
        length += line.size() + 1;
        if (!trimmed(line).isEmpty())
            indent = std::min(indent, leadingSpaces(line));
    }
    QString text;
    text.reserve(length);
    for (QStringView line : lines) {
        int room = indent == INT_MAX ? 0 : indent;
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
    const auto isHash = [](QChar sign) { return sign == '#'; };
    const qsizetype level = std::ranges::find_if_not(trimmedLine, isHash) - trimmedLine.begin();
    QStringView title = trimmedLine.sliced(level);
    if (level < 1 || level > 6 || (!title.isEmpty() && title.front() != ' '))
        return std::nullopt;
    title = trimmed(title);
    while (title.startsWith('#'))
        title = title.sliced(1);
    while (title.endsWith('#'))
        title.chop(1);
    return Heading{int(level), trimmed(title).toString()};
}

bool isRule(QStringView trimmedLine) {
    if (trimmedLine.isEmpty() || !QStringView(u"-*_").contains(trimmedLine.front()))
        return false;
    int count = 0;
    for (const QChar sign : trimmedLine) {
        if (sign == trimmedLine.front())
            ++count;
        else if (sign != ' ')
            return false;
    }
    return count >= 3;
}

bool isTableSeparator(QStringView line) {
    const QStringView text = trimmed(line);
    return text.contains('-') &&
           (text.contains('|') || text.startsWith(':') || text.startsWith('-')) &&
           std::ranges::all_of(text,
                               [](QChar sign) { return QStringView(u"|-: ").contains(sign); });
}

QStringList cells(QStringView trimmedLine) {
    if (trimmedLine.startsWith('|'))
        trimmedLine = trimmedLine.sliced(1);
    if (trimmedLine.endsWith('|'))
        trimmedLine.chop(1);
    QStringList cells;
    for (const QStringView cell : trimmedLine.split('|'))
        cells += trimmed(cell).toString();
    return cells;
}

std::optional<ItemLine> listItem(QStringView line) {
    const QStringView text = trimmed(line);
    ItemLine found{leadingSpaces(line), {}};
    QStringView body;
    if (text.size() >= 2 && QStringView(u"-*+").contains(text[0]) && text[1] == ' ') {
        body = text.sliced(2);
    } else {
        const qsizetype digits = digitsAtStart(text);
        if (digits == 0 || text.size() < digits + 2 || text[digits + 1] != ' ' ||
            (text[digits] != '.' && text[digits] != ')'))
            return std::nullopt;
        found.item.number = text.first(digits).toString() + ".";
        body = text.sliced(digits + 2);
    }
    if (body.startsWith(u"[ ] "))
        found.item.checked = false;
    else if (body.startsWith(u"[x] ") || body.startsWith(u"[X] "))
        found.item.checked = true;
    found.item.text = trimmed(found.item.checked ? body.sliced(4) : body).toString();
    return found;
}

} // namespace vebo::Markdown
