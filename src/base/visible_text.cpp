/*
 * Treats text that may hide something in three ways. visible() writes numbers for lookalike
 * letters, word by word, and then for invisible characters, one at a time; quotable() builds on
 * it; withoutHidden() works alone and deletes.
 */
#include "base/visible_text.h"

#include <algorithm>
#include <array>

#include <QChar>
#include <QRegularExpression>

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
        return std::ranges::find(blanks, character) != blanks.end() ||
               (character >= U'\uFE00' && character < U'\uFE0F') || // the last is for emoji
               (character >= U'\U000E0100' && character <= U'\U000E01EF');
    }
}

static QString numberOf(char32_t character) {
    // Pads to four digits: U+000D gives ⟨000D⟩, while U+E0041 keeps its five.
    return QString("⟨%1⟩").arg(uint(character), 4, 16, QChar('0')).toUpper();
}

/// A word that looks wholly Latin, and isn't. Others only have both kinds of letters: "Δt", "3 μm".
static QString withoutDisguise(QString text) {
    // The lookaheads ask for a Latin letter and a Cyrillic or Greek one in the same word; the rest
    // lets no foreign letter through that isn't listed. So "Δt" doesn't match.
    static const QRegularExpression disguised(
        "\\b(?=\\w*\\p{Latin})(?=\\w*[\\p{Cyrillic}\\p{Greek}])"
        "(?:[^\\W\\p{Cyrillic}\\p{Greek}]|[" // and these, which look like them
        "аеорсухіјѕһԁԛԝАВЕКМНОРСТУХІЈЅԚԜ"
        "αγικνορτυχωΑΒΕΖΗΙΚΜΝΟΡΤΥΧ])+\\b",
        QRegularExpression::UseUnicodePropertiesOption),
        other(R"([\p{Cyrillic}\p{Greek}])");
    // Each round replaces one letter and searches anew, as positions have shifted. The brackets
    // split the word, and the number has no foreign letter, so the loop ends.
    for (auto word = disguised.match(text); word.hasMatch(); word = disguised.match(text)) {
        const auto letter = other.match(text, word.capturedStart());
        text.replace(letter.capturedStart(), 1, numberOf(letter.captured()[0].unicode()));
    }
    return text;
}

QString visible(const QString &text) {
    QString result;
    // By code points, as a character above U+FFFF takes two QChars.
    for (const char32_t character : withoutDisguise(text).toStdU32String())
        result += isInvisible(character) ? numberOf(character) : QString::fromUcs4(&character, 1);
    return result;
}

QString quotable(const QString &text) {
    static const QRegularExpression mark(quotationMark);
    return visible(text).replace(mark, "'");
}

QString withoutHidden(QString text) {
    // The flag comes first and is captured, so that \1 puts it back; for the other alternatives
    // the group is empty and the match vanishes.
    static const QRegularExpression hidden(
        R"((\x{1F3F4}[\x{E0061}-\x{E007A}]{4,6}\x{E007F}))"
        R"(|(?![\x{200C}\x{200D}])\p{Cf}|[\x{34F}\x{115F}\x{1160}\x{2800}\x{3164}\x{FFA0}])"
        R"(|(?<!\p{So})[\x{FE00}-\x{FE0F}]|[\x{E0100}-\x{E01EF}])"
        R"(|(?<![\p{So}\p{Sk}\p{Mn}\p{Arabic}\p{Devanagari}])[\x{200C}\x{200D}])",
        QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression blank(R"(\p{Zs})"); // of many kinds
    return text.replace(hidden, R"(\1)").replace(blank, " ");
}

} // namespace vebo
