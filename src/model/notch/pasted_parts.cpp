/*
 * Tells pasted text from typed text by comparing a field's text with what it was before. follow()
 * keeps the text and a string of marks equally long, and texts() turns each run of paste marks
 * back into a piece of the text. quotedIn() uses none of that state.
 */
#include "model/notch/pasted_parts.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/text.h"

namespace vebo {

static constexpr QChar pasted = ' ', typed = '.';

void PastedParts::follow(const QString &text) {
    constexpr qsizetype longestKey = 2; // such as an emoji
    const qsizetype shorter = std::min(text.size(), text_.size());
    // From "ab" to "aXYZb" one character is the same in front and one behind, so three were added,
    // more than a key gives: they are marked as pasted, and the marks around them stay.
    const qsizetype before = std::ranges::mismatch(text, text_).in1 - text.begin();
    qsizetype behind = 0;
    // The bound keeps the end from overlapping the front: from "aa" to "aaa" before is 2 and
    // behind must stay 0, or added would be negative.
    while (behind < shorter - before &&
           text[text.size() - 1 - behind] == text_[text_.size() - 1 - behind])
        ++behind;
    const qsizetype added = text.size() - before - behind;
    origins_.replace(before, text_.size() - before - behind,
                     QString(added, added > longestKey ? pasted : typed));
    text_ = text;
}

QStringList PastedParts::texts() const {
    QStringList texts;
    for (qsizetype start = 0; (start = origins_.indexOf(pasted, start)) >= 0;) {
        const qsizetype end = origins_.indexOf(typed, start);
        const qsizetype size = (end < 0 ? text_.size() : end) - start;
        texts += text_.sliced(start, size).trimmed(); // as the request ends, too
        start += size;
    }
    return texts;
}

QStringList PastedParts::quotedIn(const QString &text) {
    // Counts from about six words on: five with space after each, then something more before the
    // closing mark.
    static const QRegularExpression quotation(R"x(["“«]((?:[^\s"“”«»]+\s+){5,}[^"“”«»]+)["”»])x");
    return textsOf(quotation.globalMatch(text), [](const auto &one) { return one.captured(1); });
}

} // namespace vebo
