#pragma once

#include "platform/speech_session.h"

namespace vebo::LanguagePick {

/// Nothing speaks for trying the other language.
bool isSure(const RecognitionTake &take);

/// Which language's take stands for an utterance. The current one's does unless it is blank, or the
/// other is clearly surer; none does when both are blank.
std::optional<RecognitionTake> choose(const RecognitionTake &primary,
                                      const std::optional<RecognitionTake> &other);

} // namespace vebo::LanguagePick
