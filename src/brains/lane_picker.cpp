#include "brains/lane_picker.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words.h"

namespace vebo::LanePicker {

Lane lane(QStringView text, bool coding) {
    constexpr qsizetype manyWords = 23;

    const QStringList words = TextNormalizer::words(text);
    const bool thinks =
        coding || words.size() >= manyWords || containsOneOf(words.join(' '), V::severalSteps);
    return thinks ? Lane::think : Lane::quick;
}

} // namespace vebo::LanePicker
