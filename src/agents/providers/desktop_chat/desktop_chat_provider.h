#pragma once

#include "agents/providers/ai_provider.h"
#include "agents/providers/desktop_chat/chat_window.h"
#include "language/ai_target.h"

namespace vebo {

/// Puts prompts into the window of a chat application, which offers no other way, and reads its
/// reply there.
AIProvider chatProvider(AITarget target, const std::shared_ptr<ChatTools> &tools);

/// The application that stands behind a target.
std::optional<AppEntry> chatApplication(AITarget target, const QList<AppEntry> &installed);

} // namespace vebo
