#pragma once

#include "model/brain.h"
#include "model/values/live_question.h"

/// What language models are asked about a question that others asked the user. Those people's words
/// never leave the computer.
namespace vebo::LivePrompt {

/// For a short answer after a line with the topic and one with the question.
BrainQuestion answer(const LiveQuestion &question);

/// For explaining the answer at length.
BrainQuestion details(const LiveQuestion &question, const QString &answer);

} // namespace vebo::LivePrompt
