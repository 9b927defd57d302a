/*
 * Rates from 0 to 1 how well spoken words name a candidate. Both are brought into the same forms
 * by Name: normalized, compact and split into words. Query::score then takes the best of a fixed
 * rating for a prefix, for named words or for a part of the name, and of the similarity by edit
 * distance. The free function similarity skips Name and compares the texts as they are, but gives
 * each character a single code unit first where accents or surrogates might split it into several.
 */
#include "language/fuzzy_matcher.h"

#include <algorithm>

#include "base/characters.h"
#include "language/text_normalizer.h"

namespace vebo::FuzzyMatcher {
namespace {

/// Whether code units can be compared in place of characters.
bool isPlain(QStringView text) {
    constexpr char16_t firstCombiningAccent = 0x300;
    // Texts beyond the limit are only tested for equality, so respelling them would gain nothing.
    return text.size() > EditDistance::longestCompared ||
           std::ranges::all_of(text, [](QChar unit) { return unit < firstCombiningAccent; });
}

/// Gives every character, whatever it is made of, a code unit of its own.
class Alphabet {
public:
    QString spell(QStringView text) {
        QString spelling;
        // Composing first makes "e" with a combining accent the same character as "è".
        for (const QString &character :
             characters(text.toString().normalized(QString::NormalizationForm_C))) {
            auto unit = units_.constFind(character);
            // A new character gets the next free number as its unit. Both texts must be spelled by
            // the same alphabet, or equal units would not mean equal characters.
            if (unit == units_.cend())
                unit = units_.insert(character, QChar(char16_t(units_.size())));
            spelling += *unit;
        }
        return spelling;
    }

private:
    QHash<QString, QChar> units_;
};

} // namespace

double similarity(QStringView a, QStringView b) {
    if (isPlain(a) && isPlain(b))
        return EditDistance(a.toString()).similarityTo(b);
    Alphabet alphabet;
    const QString spelling = alphabet.spell(a);
    return EditDistance(spelling).similarityTo(alphabet.spell(b));
}

double score(QStringView query, QStringView candidate) {
    return Query(query).score(candidate);
}

double Query::score(const Name &name) const {
    const QString &said = name_.compact;
    if (said.isEmpty() || name.compact.isEmpty())
        return 0;
    if (said == name.compact)
        return 1;
    double best = 0;
    // Fewer than three letters begin too many names to count as a prefix.
    if (said.size() >= 3 && name.compact.startsWith(said))
        best = 0.9;
    else if (namesWordsOf(name))
        best = 0.88;
    else if (said.size() >= 4 && finder_.indexIn(name.compact) >= 0 && !isInsideAWordOf(name))
        best = 0.84;
    // The fixed ratings are lower bounds: a nearly equal text may still rate higher.
    best = std::max(best, distance_.similarityTo(name.compact));
    if (name_.words.size() == 1) {
        // A slip in one word of a longer name is forgiven: "fotos" against "foto booth" gets 0.95
        // * 0.8 = 0.76 from "foto", but only about 0.44 from the whole. The factor ranks this
        // below an equally close match of the full name.
        for (const QStringView word : name.words)
            best = std::max(best, 0.95 * distance_.similarityTo(word));
    }
    return best;
}

/// Whether every word said is a word of the candidate or, from three letters on, begins one.
bool Query::namesWordsOf(const Name &candidate) const {
    // Neither order nor repetition matters: two words said may match the same word of the
    // candidate. An empty list would match too, but score has returned by then.
    return std::ranges::all_of(name_.words, [&](QStringView said) {
        return std::ranges::any_of(candidate.words, [&](QStringView word) {
            return word.startsWith(said) && (said.size() >= 3 || word.size() == said.size());
        });
    });
}

/// "posta" in "impostazioni", unlike "office" in "LibreOffice".
bool Query::isInsideAWordOf(const Name &candidate) const {
    return std::ranges::any_of(candidate.words, [&](QStringView word) {
        return word.indexOf(name_.compact) > 0 && !word.endsWith(name_.compact);
    });
}

Name::Name(QStringView text)
    : normalized(TextNormalizer::normalize(text))
    , compact(normalized) {
    // Without these characters, "libre office" and "libreoffice" are equal.
    compact.removeIf([](QChar c) { return c == u' ' || c == u'.' || c == u'%'; });
    // The words are views into `normalized`, which therefore must not change afterwards.
    for (const QStringView word : QStringView(normalized).tokenize(u' ', Qt::SkipEmptyParts))
        words.append(word);
}

} // namespace vebo::FuzzyMatcher
