#pragma once

#include "language/text_normalizer.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words.h"

namespace vebo::CodingSignal {

/// Whether a request is about software work: code, builds, repositories, errors.
inline bool isCoding(QStringView text) {
    return containsOneOf(TextNormalizer::normalize(text), V::codingWords);
}

} // namespace vebo::CodingSignal
