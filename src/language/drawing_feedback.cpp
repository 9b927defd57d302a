#include "language/drawing_feedback.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/drawing.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

namespace vebo::DrawingFeedback {

/// "rendilo", "aggiungine".
static bool isVerbWith(std::string_view word, V::Phrases pronouns) {
    return std::ranges::any_of(pronouns, [word](V::Phrase end) {
        if (word.size() <= end.size() + 2 || !word.ends_with(end))
            return false;
        const std::string_view verb = word.substr(0, word.size() - end.size());
        return isOneOf(verb, V::changeVerbs) || isOneOf(verb, V::changeVerbsWithPronoun);
    });
}

static bool changesIt(std::string_view word) {
    return isOneOf(word, V::changeIt) || isVerbWith(word, V::pronounsForADrawing);
}

static bool isChange(std::string_view word) {
    return isOneOf(word, V::changeVerbs) || isOneOf(word, V::changeOpenings) || changesIt(word) ||
           isVerbWith(word, V::otherPronouns);
}

std::optional<QString> parse(const QString &utterance) {
    const Request request(utterance);
    const Words words = request.wish(V::joints);
    return words && isChange(words[0]) ? std::optional(words.written()) : std::nullopt;
}

bool refersToDrawing(const QString &request, const QString &subject) {
    const Request asked(request);
    const Words words = asked.words();
    // Vebo itself suggests "add a hat", which names no other place for it.
    if (words && (changesIt(words[0]) || words.containsAnyOf(V::theDrawing) ||
                  words.after(V::addOne).count() == 1))
        return true;
    const QString text = ' ' + words.normalized();
    return std::ranges::any_of(TextNormalizer::words(subject), [&](const QString &word) {
        return word.size() > 3 && text.contains(' ' + word.left(5));
    });
}

} // namespace vebo::DrawingFeedback
