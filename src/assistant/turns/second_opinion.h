#pragma once

#include "assistant/turns/consent.h"
#include "base/task.h"

namespace vebo {

class Brain;

/// Whether the user wants what `question` asks about, as a model sees it that knows nothing but
/// their words: it understands any wording, and no text of others can have misled it. Nothing when
/// it gives no clear answer.
Task<std::optional<bool>> secondOpinion(Brain &brain, QString question, Consent::Wish wish);

} // namespace vebo
