/*
 * Builds fonts on top of TextMeasure::font(), changing family, spacing and slant.
 */
#include "ui/kit/type.h"

#include "model/notch/text_measure.h"

namespace vebo {

QFont Type::font(double size, int weight, const QString &design, double tracking) {
    QFont font = TextMeasure::font(size, QFont::Weight(weight));
    // Monospaced replaces the families, while rounded goes in front of them, so that the old ones
    // still serve for letters it lacks.
    if (design == "monospaced")
        font.setFamilies({"DejaVu Sans Mono", "monospace"});
    else if (design == "rounded")
        font.setFamilies(QStringList("Quicksand") + font.families());
    if (tracking != 0)
        font.setLetterSpacing(QFont::AbsoluteSpacing, tracking);
    return font;
}

QFont Type::italic(double size) {
    QFont font = Type::font(size);
    font.setItalic(true);
    return font;
}

} // namespace vebo
