#include "language/tips.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/request_kinds.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo {

bool Tips::isCapabilityQuestion(QStringView text) {
    return containsOneOf(TextNormalizer::normalize(text), V::capabilityQuestions) ||
           Request(text.toString()).words().trim(V::wakeNames).isOneOf(V::callsForHelp);
}

} // namespace vebo
