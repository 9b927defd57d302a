#include "language/text_normalizer.h"

namespace vebo::TextNormalizer {
namespace {

/// The letter behind accents, full or half width and case.
char32_t folded(char32_t character) {
    for (;;) {
        const QChar::Decomposition kind = QChar::decompositionTag(character);
        const bool hasBase =
            (kind == QChar::Canonical && QChar::script(character) != QChar::Script_Hangul) ||
            kind == QChar::Wide || kind == QChar::Narrow;
        if (!hasBase)
            return QChar::toCaseFolded(character);
        character = QChar::decomposition(character).toUcs4().first();
    }
}

/// Reads one folded character and moves the position behind it.
char32_t takeFolded(QStringView text, qsizetype &position) {
    const char16_t unit = text[position++].unicode();
    if (unit < 0x80)
        return unit >= 'A' && unit <= 'Z' ? unit + ('a' - 'A') : unit;
    if (QChar::isHighSurrogate(unit) && position < text.size() && text[position].isLowSurrogate())
        return folded(QChar::surrogateToUcs4(unit, text[position++].unicode()));
    return folded(unit);
}

bool startsWithLetterOrNumber(QStringView text, qsizetype position) {
    return position < text.size() && QChar::isLetterOrNumber(takeFolded(text, position));
}

/// Whether the character only changes the one before it: an accent of its own, a joiner.
bool belongsToPrevious(char32_t character) {
    constexpr char32_t zeroWidthNonJoiner = 0x200C, zeroWidthJoiner = 0x200D;
    return character >= 0x300 && (QChar::isMark(character) || character == zeroWidthNonJoiner ||
                                  character == zeroWidthJoiner);
}

} // namespace

QString normalize(QStringView text) {
    QString result;
    result.reserve(text.size());
    bool afterLetter = false;
    bool afterGap = false;
    for (qsizetype position = 0; position < text.size();) {
        const char32_t character = takeFolded(text, position);
        if (belongsToPrevious(character))
            continue;
        const bool isLetter = QChar::isLetterOrNumber(character);
        const bool isInnerDot =
            character == '.' && afterLetter && startsWithLetterOrNumber(text, position);
        afterLetter = isLetter;
        if (!isLetter && !isInnerDot && character != '%') {
            afterGap = true;
            continue;
        }
        if (afterGap && !result.isEmpty())
            result.append(u' ');
        afterGap = false;
        if (character == U'ß')
            result.append(u"ss");
        else if (QChar::requiresSurrogates(character))
            result.append(QChar::fromUcs4(character));
        else
            result.append(QChar(character));
    }
    return result;
}

QStringList words(QStringView text) {
    return normalize(text).split(u' ', Qt::SkipEmptyParts);
}

QString compact(QStringView text) {
    return normalize(text).removeIf([](QChar c) { return c == u' ' || c == u'%' || c == u'.'; });
}

} // namespace vebo::TextNormalizer
