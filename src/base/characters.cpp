/*
 * Counts and cuts text at grapheme boundaries, which Qt's boundary finder supplies, while
 * positions and sizes stay in UTF-16 units. The functions that shorten and capitalize rest on
 * firstCharacters().
 */
#include "base/characters.h"

#include <QRegularExpression>
#include <QTextBoundaryFinder>

namespace vebo {

QStringList characters(const QString &text) {
    QStringList result;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    // The finder returns -1 past the end. Each piece runs from the last boundary to the next, so
    // none is lost or doubled.
    for (qsizetype start = 0, end = 0; (end = finder.toNextBoundary()) >= 0; start = end)
        result.append(text.sliced(start, end - start));
    return result;
}

qsizetype characterCount(const QString &text) {
    qsizetype count = 0;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    while (finder.toNextBoundary() >= 0)
        ++count;
    return count;
}

QString firstCharacters(const QString &text, qsizetype count) {
    // A character takes at least one unit, so a count that reaches the size surely covers the
    // text.
    if (count >= text.size())
        return text;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    // Stays 0 for a count of zero or less, which gives an empty text.
    qsizetype end = 0;
    while (count-- > 0 && finder.toNextBoundary() >= 0)
        end = finder.position();
    return text.first(end);
}

QString lastCharacters(const QString &text, qsizetype count) {
    if (count >= text.size())
        return text;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    finder.toEnd();
    qsizetype start = text.size();
    while (count-- > 0 && finder.toPreviousBoundary() >= 0)
        start = finder.position();
    return text.sliced(start);
}

QString shortened(const QString &text, qsizetype count, const QString &mark) {
    const QString start = firstCharacters(text, count);
    // The mark isn't counted: "Hello" cut to 3 gives "Hel…".
    return start.size() < text.size() ? start + mark : text;
}

QString capitalized(const QString &text) {
    const QString first = firstCharacters(text, 1);
    // The rest is cut by the old size of the first character, as capitals can be longer: "ßa"
    // gives "SSa".
    return first.toUpper() + text.sliced(first.size());
}

const QRegularExpression &anyLineBreak() {
    // Built once and shared. It matches single characters, so "\r\n" counts as two breaks.
    static const QRegularExpression lineBreak(R"([\n\v\f\r\x{85}\x{2028}\x{2029}])");
    return lineBreak;
}

} // namespace vebo
