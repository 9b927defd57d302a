#pragma once

#include "language/intent_values.h"
#include "skills/private_brain.h"

/// What a brain is asked about a text of the user's.
namespace vebo::TextPrompts {

PrivateBrain::Question selection(const SelectionTask &task, const QString &text);
PrivateBrain::Question summary(const QString &window);
PrivateBrain::Question draftReply(const std::optional<QString> &instruction, const QString &window);

} // namespace vebo::TextPrompts
