/*
 * Judges a line by its first sign alone, so an empty line gets no colour and "+++" counts as
 * added.
 */
#include "ui/markdown/diff_text.h"

namespace vebo::DiffText {

std::optional<QColor> color(QStringView line) {
    if (line.startsWith('+'))
        return QColor::fromRgbF(0.55F, 0.85F, 0.55F);
    if (line.startsWith('-'))
        return QColor::fromRgbF(0.95F, 0.5F, 0.48F);
    return std::nullopt;
}

} // namespace vebo::DiffText
