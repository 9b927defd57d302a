#include "language/tips.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words.h"

namespace vebo {

bool Tips::isCapabilityQuestion(QStringView text) {
    return containsOneOf(TextNormalizer::normalize(text), V::capabilityQuestions);
}

} // namespace vebo
