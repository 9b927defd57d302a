#include "ui/kit/type.h"

#include <cmath>

namespace vebo {

namespace {

QStringList families(const QString &design) {
    if (design == "monospaced")
        return {"DejaVu Sans Mono", "monospace"};
    if (design == "rounded")
        return {"Quicksand", "Inter", "sans-serif"};
    return {"Inter", "sans-serif"};
}

} // namespace

QFont Type::font(double size, int weight, const QString &design, double tracking) {
    QFont font(families(design));
    font.setPixelSize(int(std::floor(size + 0.5)));
    font.setWeight(QFont::Weight(weight));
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
