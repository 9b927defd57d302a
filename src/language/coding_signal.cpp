/*
 * Tells requests about software work by the coding words in their normalized text.
 */
#include "language/coding_signal.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words.h"

namespace vebo {

bool CodingSignal::isCoding(QStringView text) {
    return containsOneOf(TextNormalizer::normalize(text), V::codingWords);
}

} // namespace vebo
