#pragma once

#include "model/brain.h"
#include "model/deeds/values.h"

/// What a brain is asked about a text of the user's.
namespace vebo::TextPrompts {

BrainQuestion selection(const SelectionTask &task, const QString &text);
/// Of a part, the model learns that there is more.
BrainQuestion summary(const QString &window, bool isPart);
BrainQuestion draftReply(const std::optional<QString> &instruction, const QString &window);

} // namespace vebo::TextPrompts
