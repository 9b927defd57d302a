/*
 * Adds up the height of the answer band and makes the texts in it. height() measures what
 * answerLines() returns, so the view has to show that same text to fit.
 */
#include "model/notch/band_metrics.h"

#include <cmath>

#include "model/notch/text_measure.h"

namespace vebo::BandMetrics {

// With neither question nor answer this is 8 + 18 + 16 = 42. A question makes the header at most
// 30 + 4 + 27 = 61, and the answer's text takes at most 114 + 2 = 116.
double height(const StealthBand &band, double width) {
    const double textWidth = width - 44;
    double header = 8;
    if (band.question) {
        const double question = TextMeasure::height(*band.question, 11.5, QFont::Normal, textWidth);
        header = std::min(std::ceil(question), 30.0) + 4 + 27;
    }
    double answer = 18;
    if (const QString lines = answerLines(band); !lines.isEmpty()) {
        const double text = TextMeasure::height(lines, 14.5, QFont::Medium, textWidth);
        answer = std::min(std::ceil(text), 114.0) + 2;
    }
    return header + answer + 16;
}

QString label(const StealthBand &band) {
    QStringList parts;
    for (const auto &part : {band.sourceName, band.topic}) {
        if (part)
            parts += *part;
    }
    return parts.join(" · ");
}

QString answerLines(const StealthBand &band) {
    const QString answer = band.answer.left(TextMeasure::longestText).replace(" • ", "\n• ");
    return band.note.isEmpty() || answer.isEmpty() ? band.note + answer : band.note + '\n' + answer;
}

} // namespace vebo::BandMetrics
