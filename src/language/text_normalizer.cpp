/*
 * Turns text into the form in which it is compared: folded letters and numbers, with single spaces
 * between words. FormReader walks the UTF-16 text and finds what becomes of each character,
 * through formOf or a table filled from it. normalize writes these forms into the caller's buffer,
 * decides which dots stay and drops surplus spaces; words and compact rework its result.
 */
#include "language/text_normalizer.h"

#include <array>

namespace vebo::TextNormalizer {
namespace {

constexpr char32_t separator = ' ';
constexpr char32_t nothing = 0;

/// What becomes of a character: the letter without accents, width and case; nothing for what only
/// changes the letter before it, like an accent of its own.
char32_t formOf(char32_t character) {
    constexpr char32_t zeroWidthNonJoiner = 0x200C, zeroWidthJoiner = 0x200D;
    for (;;) {
        const QChar::Decomposition kind = QChar::decompositionTag(character);
        // The first character of the decomposition is kept, so é becomes e and a full-width Ｆ
        // becomes F. Hangul is left out, because 한 would shrink to its first letter. Other kinds,
        // like the fraction ½, stay whole.
        const bool hasBase =
            (kind == QChar::Canonical && QChar::script(character) != QChar::Script_Hangul) ||
            kind == QChar::Wide || kind == QChar::Narrow;
        if (!hasBase)
            break;
        character = QChar::decomposition(character).toUcs4().first();
    }
    // A separator here would split words: "e" followed by U+0301 has to stay one letter.
    if (QChar::isMark(character) || character == zeroWidthNonJoiner || character == zeroWidthJoiner)
        return nothing;
    if (QChar::isLetterOrNumber(character))
        return QChar::toCaseFolded(character);
    return character == '%' || character == '.' ? character : separator;
}

/// Among the forms only letters and numbers come after the dot.
bool isLetterOrNumber(char32_t form) {
    // Holds because the space, '%' and '.' are not above '.', while letters and numbers begin with
    // '0', which is.
    return form > '.';
}

/// Reads characters one by one as their forms.
class FormReader {
public:
    explicit FormReader(QStringView text)
        : text_(text) {}

    qsizetype position() const { return position_; }
    bool atEnd() const { return position_ == text_.size(); }

    // Reads one character, which may take two units. It must not be called at the end, since the
    // first access isn't checked.
    char32_t next() {
        const char16_t unit = text_[position_++].unicode();
        if (unit < latinForms_.size())
            return latinForms_[unit];
        // Half a pair without its partner goes to formOf alone and becomes a separator.
        if (QChar::isHighSurrogate(unit) && !atEnd() && text_[position_].isLowSurrogate())
            return formOf(QChar::surrogateToUcs4(unit, text_[position_++].unicode()));
        return formOf(unit);
    }

private:
    using LatinForms = std::array<char16_t, 0x250>;

    /// Looked up once, because Qt's tables are slow to ask.
    static const LatinForms &latinForms() {
        static const LatinForms forms = [] {
            LatinForms result;
            for (size_t unit = 0; unit < result.size(); ++unit)
                result[unit] = char16_t(formOf(char32_t(unit)));
            return result;
        }();
        return forms;
    }

    QStringView text_;
    qsizetype position_ = 0;
    // Kept in the reader, so that next doesn't go through the function's static for each
    // character.
    const LatinForms &latinForms_ = latinForms();
};

} // namespace

// The result points into buffer and lasts only until that is changed or destroyed. If origins is
// given, the position in text where each word begins is appended to it: "l’app" adds 0 and 2.
QStringView normalize(QStringView text, Buffer &buffer, std::vector<qsizetype> *origins) {
    // The writes below don't check for space; they rely on one unit read giving at most two
    // written.
    buffer.resize(2 * text.size()); // "ß" becomes two letters
    char16_t *const start = buffer.data();
    char16_t *end = start;
    bool isAfterLetter = false;
    for (FormReader reader(text); !reader.atEnd();) {
        const qsizetype position = reader.position();
        char32_t form = reader.next();
        if (form == nothing)
            continue;
        if (form == '.') {
            // A copy looks ahead, so the reader itself stays where it is. "3.5" keeps its dot; in
            // "a..b" the first dot is followed by another and the second doesn't follow a letter,
            // so both separate.
            FormReader ahead = reader;
            if (!isAfterLetter || ahead.atEnd() || !isLetterOrNumber(ahead.next()))
                form = separator;
        }
        isAfterLetter = isLetterOrNumber(form);
        // The start counts as between words too, which drops leading separators and records the
        // origin of the first word.
        const bool isBetweenWords = end == start || end[-1] == separator;
        if (isBetweenWords && form == separator)
            continue;
        if (isBetweenWords && origins)
            origins->push_back(position);
        if (form == U'ß') {
            *end++ = u's';
            *end++ = u's';
        } else if (QChar::requiresSurrogates(form)) {
            *end++ = QChar::highSurrogate(form);
            *end++ = QChar::lowSurrogate(form);
        } else {
            *end++ = char16_t(form);
        }
    }
    // There is at most one to take off, since a second in a row is never written.
    if (end != start && end[-1] == separator)
        --end;
    return QStringView(start, end);
}

QString normalize(QStringView text) {
    Buffer buffer;
    // toString copies the result before the local buffer goes.
    return normalize(text, buffer).toString();
}

QStringList words(QStringView text) {
    // Without SkipEmptyParts an empty text would give one empty word.
    return normalize(text).split(u' ', Qt::SkipEmptyParts);
}

QString compact(QStringView text) {
    // This goes by UTF-16 units: both halves of a surrogate pair lie above '.', so such letters
    // stay whole.
    return normalize(text).removeIf([](QChar c) { return !isLetterOrNumber(c.unicode()); });
}

} // namespace vebo::TextNormalizer
