/*
 * Measures text, and shortens it to a number of lines. The font comes from font() throughout, so
 * that widths, heights and cuts agree with each other. lastLines() tries out shorter and shorter
 * ends of a text with height() until it has the longest that fits.
 */
#include "model/notch/text_measure.h"

#include <cmath>

#include <QFontMetricsF>

namespace vebo::TextMeasure {

QFont font(double size, QFont::Weight weight) {
    QFont font(QStringList{"Inter", "sans-serif"});
    // Pixel sizes are whole numbers; halves go up, so 12.5 becomes 13.
    font.setPixelSize(int(std::floor(size + 0.5)));
    font.setWeight(weight);
    return font;
}

double width(const QString &text, double size, QFont::Weight weight) {
    return QFontMetricsF(font(size, weight)).horizontalAdvance(text);
}

double height(const QString &text, double size, QFont::Weight weight, double lineWidth) {
    const QFontMetricsF metrics(font(size, weight));
    return metrics.boundingRect({0, 0, lineWidth, 2000}, Qt::TextWordWrap, text).height();
}

QString lastLines(const QString &text, double size, QFont::Weight weight, double lineWidth,
                  int count) {
    const double tallest = count * QFontMetricsF(font(size, weight)).lineSpacing() + 1;
    const auto fits = [&](const QString &part) {
        return height(part, size, weight, lineWidth) <= tallest;
    };
    if (fits(text))
        return text;
    const QStringList words = text.split(' ');
    const auto from = [&](qsizetype first) { return "…" + words.sliced(first).join(' '); };
    // Halves the range of how many words to drop, relying on fewer words never being taller. Of 8
    // words, if dropping 4 fits, 2 does not and 3 does, the result starts with the fourth word.
    qsizetype least = 1;
    for (qsizetype most = words.size() - 1; least < most;) {
        const qsizetype middle = (least + most) / 2;
        if (fits(from(middle)))
            most = middle;
        else
            least = middle + 1;
    }
    // A single word has no space to cut at and comes back whole; the last word is likewise kept
    // even if it is too tall.
    return words.size() > 1 ? from(least) : text;
}

} // namespace vebo::TextMeasure
