#include "answers/listening/language_pick.h"

#include "language/text_language.h"

namespace vebo::LanguagePick {

static constexpr double clearly = 0.15;

static bool isBlank(const RecognitionTake &take) {
    return take.text.trimmed().isEmpty();
}

static double smallWords(const RecognitionTake &take) {
    return shareOfSmallWords(take.text, take.localeID.startsWith("it") ? Language::italian
                                                                       : Language::english);
}

static double quality(const RecognitionTake &take) {
    constexpr double unknown = 0.5;
    return isBlank(take) ? 0 : take.confidence.value_or(unknown) + smallWords(take);
}

static bool isSentence(const RecognitionTake &take) {
    return take.text.simplified().count(' ') >= 3;
}

bool isSure(const RecognitionTake &take) {
    return !isBlank(take) && take.confidence >= 0.6 && (!isSentence(take) || smallWords(take) > 0);
}

std::optional<RecognitionTake> choose(const RecognitionTake &primary,
                                      const std::optional<RecognitionTake> &other) {
    const bool hasOther = other && !isBlank(*other);
    if (isBlank(primary))
        return hasOther ? other : std::nullopt;
    return hasOther && quality(*other) > quality(primary) + clearly ? other : primary;
}

bool isSettledBy(const RecognitionTake &one, const RecognitionTake &other) {
    return (isSentence(one) || isSentence(other)) &&
           std::abs(quality(one) - quality(other)) > clearly;
}

} // namespace vebo::LanguagePick
