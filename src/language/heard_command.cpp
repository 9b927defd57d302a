/*
 * Cleans up recognised speech and judges whether it is too short to rely on. withoutBreaths cuts
 * breath sounds off both ends, and isDoubtful counts letters and, for a single word, syllables.
 */
#include "language/heard_command.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo::HeardCommand {

static int syllables(QStringView word) {
    int count = 0;
    bool wasVowel = false;
    for (const QChar letter : word) {
        const bool isVowel = QStringView(u"aeiouy").contains(letter);
        // A run of vowels counts once, so "there" has two runs, and one syllable without its
        // silent "e".
        count += isVowel && !wasVowel;
        wasVowel = isVowel;
    }
    const bool endsSilent = count > 1 && word.endsWith(u'e'); // as in "there"
    return count - endsSilent;
}

QString withoutBreaths(const QString &text) {
    const Request request(text);
    Words words = request.words().trim(V::breaths);
    // Removing a last word can bare another breath, so the end is trimmed again each time.
    while (words && isOneOf(words[words.count() - 1], V::breathsAtTheEnd))
        words = words.first(words.count() - 1).trim(V::breaths);
    // If nothing was cut, the text is returned exactly as it came.
    return words.count() == request.words().count() ? text : words.written();
}

bool isDoubtful(const QString &text) {
    constexpr qsizetype fewLetters = 4;
    const auto letters =
        std::ranges::count_if(text, [](QChar character) { return character.isLetterOrNumber(); });
    const QStringList words = TextNormalizer::words(text);
    // "Strength" is doubtful despite its eight letters, as it has one syllable; a text without
    // letters or digits is not.
    return letters > 0 &&
           (letters <= fewLetters || (words.size() == 1 && syllables(words[0]) <= 1));
}

} // namespace vebo::HeardCommand
