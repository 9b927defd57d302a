#include "answers/listening/language_pick.h"

namespace vebo::LanguagePick {

namespace {

bool isBlank(const RecognitionTake &take) {
    return take.text.trimmed().isEmpty();
}

} // namespace

bool isSure(const RecognitionTake &take) {
    return !isBlank(take) && take.confidence >= 0.6;
}

std::optional<RecognitionTake> choose(const RecognitionTake &primary,
                                      const std::optional<RecognitionTake> &other) {
    const bool hasOther = other && !isBlank(*other);
    if (isBlank(primary))
        return hasOther ? other : std::nullopt;
    const bool isSurer =
        hasOther && primary.confidence && other->confidence > *primary.confidence + 0.15;
    return isSurer ? other : primary;
}

} // namespace vebo::LanguagePick
