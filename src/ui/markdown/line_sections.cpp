/*
 * Turns a text without marks into sections, line by line, and gives lines of code or of a list of
 * changes their own colours. When the text has only grown at its end, read goes on from the start
 * of the last section and leaves the earlier ones alone; otherwise it begins again. starts_,
 * readText_ and isDiff_ carry what it needs for that from one call to the next.
 */
#include "ui/markdown/line_sections.h"

#include <optional>

#include <QColor>
#include <QStringView>

#include "ui/kit/colors.h"

namespace vebo {

/// The colour of an added or a removed line, by its first sign; none for any other.
static std::optional<QColor> diffColor(QStringView line) {
    if (line.startsWith('+'))
        return QColor::fromRgbF(0.55F, 0.85F, 0.55F);
    if (line.startsWith('-'))
        return QColor::fromRgbF(0.95F, 0.5F, 0.48F);
    return std::nullopt;
}

static constexpr qsizetype longestLine = 4000; ///< a longer one goes on in the next

/// The end of the line that begins there, without its break.
static qsizetype endOfLine(QStringView text, qsizetype start) {
    const qsizetype next = text.indexOf('\n', start);
    const qsizetype end = next < 0 ? text.size() : next;
    if (end - start <= longestLine)
        return end;
    // One less when the cut would split a surrogate pair: with the second half at start + 4000,
    // the piece ends at start + 3999 and the pair goes whole into the next.
    return start + longestLine - text[start + longestLine].isLowSurrogate();
}

bool isDiff(const QString &language, QStringView code) {
    const QString word = language.toLower();
    if (word == "diff" || word == "patch")
        return true;
    bool hasChange = false;
    for (const QStringView line : code.tokenize(u'\n', Qt::SkipEmptyParts)) {
        const bool isChange = line.startsWith('+') || line.startsWith('-');
        if (!isChange && !line.startsWith(u"@@") && !line.startsWith(' '))
            return false;
        hasChange |= isChange;
    }
    // Unchanged lines alone aren't a list of changes: " a\n b" gives false, " a\n+b" true.
    return hasChange;
}

std::optional<QColor> codeColor(QStringView line, bool isDiff) {
    if (const auto color = diffColor(line); isDiff && color)
        return color;
    if (isDiff && line.startsWith(u"@@"))
        return QColor::fromRgbF(0.55F, 0.75F, 0.95F);
    const QStringView words = line.trimmed();
    // The space after # keeps lines such as "#include" in the ordinary colour.
    if (words.startsWith(u"//") || words.startsWith(u"# ") || words.startsWith(u"--"))
        return Colors::white(0.42);
    return std::nullopt;
}

void LineSections::read() {
    const QString &whole = text();
    // New lines can change the verdict on the whole text, and with it the colours of lines already
    // read, so such a change also starts over.
    const bool wasDiff = std::exchange(isDiff_, isCode_ && isDiff(language_, whole));
    const bool hasGrown = wasDiff == isDiff_ && !starts_.isEmpty() && whole.startsWith(readText_);
    // The last section is read again, since its last line may have grown.
    qsizetype start = hasGrown ? starts_.takeLast() : 0;
    if (!hasGrown)
        starts_.clear();
    const qsizetype kept = starts_.size();
    readText_ = whole;

    QList<TextSection> sections;
    const QStringView lines = whole;
    // Up to and including the size, so that a text that is empty or ends in a break still gets its
    // empty last line.
    while (start <= lines.size()) {
        const qsizetype end = endOfLine(lines, start);
        const QStringView line = lines.sliced(start, end - start);
        FlowParagraph paragraph{.text = line.toString(), .font = font_, .color = color_};
        if (isCode_)
            paragraph.color = codeColor(line, isDiff_).value_or(color_);
        else if (isPlainDiff_)
            paragraph.color = diffColor(line).value_or(color_);
        if (add(paragraph, sections))
            starts_ += start;
        // A line cut for its length goes on at the cut itself; after a real end the break is
        // skipped.
        start = end < lines.size() && lines[end] != '\n' ? end : end + 1;
    }
    replaceAfter(kept, sections);
}

} // namespace vebo
