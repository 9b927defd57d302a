/*
 * Joins lines read in a picture into rows of text, and tells by a list of phrases whether an
 * utterance is about the screen.
 */
#include "screen/perceive/screen_text.h"

#include "base/stable_sort.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"

namespace vebo::ScreenText {

QStringList ordered(QList<OCRLine> lines, double rowTolerance) {
    stableSort(lines, [](const OCRLine &line) { return -line.y; });
    QStringList rows;
    for (auto first = lines.begin(); first != lines.end();) {
        // Measured from the row's first line, not from the one before: with 0.012, heights of
        // 0.900, 0.892 and 0.884 give two rows. The tolerance must not be negative, or the row
        // would stay empty and the loop would never advance.
        const auto end = std::find_if(first, lines.end(), [&](const OCRLine &line) {
            return first->y - line.y > rowTolerance;
        });
        stableSort(std::ranges::subrange(first, end), &OCRLine::x);
        QStringList row;
        for (; first != end; ++first)
            row += first->text;
        rows += row.join(' ');
    }
    return rows;
}

bool refersToScreen(const QString &utterance) {
    const std::string words = TextNormalizer::normalize(utterance).toStdString();
    return std::ranges::any_of(V::aboutTheScreen,
                               [&](V::Phrase phrase) { return containsPhrase(words, phrase); });
}

} // namespace vebo::ScreenText
