#pragma once

#include "model/values/live_question.h"

/// What language models are told about a question that others asked the user.
namespace vebo::LivePrompt {

/// For a short answer after a line with the topic and one with the question.
QString answer(const LiveQuestion &question);

/// For explaining the answer at length.
QString details(const LiveQuestion &question);

} // namespace vebo::LivePrompt
