#pragma once

#include "platform/speech_session.h"

/// Recognisers make words of any sound, often with full confidence. What was said in their language
/// also has its small words, such as "the" and "of".
namespace vebo::LanguagePick {

/// Nothing speaks for trying the other language.
bool isSure(const RecognitionTake &take);

/// Which language's take stands for an utterance. The current one's does unless it is blank, or the
/// other is clearly better; none does when both are blank.
std::optional<RecognitionTake> choose(const RecognitionTake &primary,
                                      const std::optional<RecognitionTake> &other);

/// One of them is so much better that its language can be relied on from now on.
bool isSettledBy(const RecognitionTake &one, const RecognitionTake &other);

} // namespace vebo::LanguagePick
