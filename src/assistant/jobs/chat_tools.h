#pragma once

#include "agents/providers/desktop_chat/chat_window.h"

namespace vebo {

class Presence;

/// What the chat applications need of Vebo's hands.
std::shared_ptr<ChatTools> chatTools(Clock &clock, Desktop &desktop, const Presence &presence,
                                     std::function<QList<AppEntry>()> installed);

} // namespace vebo
