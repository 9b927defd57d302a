/*
 * Sorts requests by counting their words and looking for listed phrases, without asking a model.
 */
#include "brains/lane_picker.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words.h"

namespace vebo::LanePicker {

Lane lane(QStringView text, bool coding) {
    constexpr qsizetype manyWords = 23;

    const QStringList words = TextNormalizer::words(text);
    // Any one reason is enough: 22 plain words stay quick, the 23rd makes it think.
    const bool thinks =
        coding || words.size() >= manyWords || containsOneOf(words.join(' '), V::severalSteps);
    return thinks ? Lane::think : Lane::quick;
}

bool mightBeEasy(QStringView text) {
    constexpr qsizetype mostWords = 12;

    QStringList words = TextNormalizer::words(text);
    words.removeAll("vebo");
    // The name is taken out before counting, so it uses up none of the 12 words, and a request of
    // nothing else is not easy.
    if (words.isEmpty() || words.size() > mostWords)
        return false;
    const QString request = words.join(' ');
    return containsOneOf(request, V::sumQuestions) ||
           (!isOneOf(words.first(), V::questionStarts) && containsOneOf(request, V::easyWords));
}

} // namespace vebo::LanePicker
