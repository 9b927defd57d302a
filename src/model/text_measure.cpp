/*
 * Measures text for layout; width and height both take their font from font, so they round sizes
 * alike.
 */
#include "model/text_measure.h"

#include <cmath>

#include <QFontMetricsF>

namespace vebo::TextMeasure {

QFont font(double size, QFont::Weight weight) {
    QFont font;
    // Pixel sizes are whole numbers: 12.5 becomes 13, 12.4 becomes 12.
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

} // namespace vebo::TextMeasure
