#include "base/visible_text.h"

#include <algorithm>
#include <array>

#include <QChar>

namespace vebo {

static bool isInvisible(char32_t character) {
    // Letters without a shape
    static constexpr std::array blanks{U'\u034F', U'\u115F', U'\u1160', U'\u17B4',
                                       U'\u17B5', U'\u2800', U'\u3164', U'\uFFA0'};
    switch (QChar::category(character)) {
    case QChar::Other_Control:
        return character != '\n' && character != '\t';
    case QChar::Other_Format:
    case QChar::Separator_Line:
    case QChar::Separator_Paragraph:
        return true;
    default:
        return std::ranges::find(blanks, character) != blanks.end();
    }
}

QString visible(const QString &text) {
    QString result;
    for (const char32_t character : text.toStdU32String())
        result += isInvisible(character)
                      ? QString("⟨%1⟩").arg(uint(character), 4, 16, QChar('0')).toUpper()
                      : QString::fromUcs4(&character, 1);
    return result;
}

} // namespace vebo
