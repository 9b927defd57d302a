#pragma once

#include "agents/providers/ai_provider.h"
#include "agents/providers/desktop_chat/chat_window.h"
#include "language/ai_target.h"

namespace vebo {

/// Puts prompts into the window of a chat application, which offers no other way, and reads its
/// reply there.
class DesktopChatProvider : public AIProvider {
public:
    DesktopChatProvider(AITarget target, std::shared_ptr<ChatTools> tools)
        : target_(target)
        , tools_(std::move(tools)) {}

    Task<Result<std::shared_ptr<AIRun>>> start(QString prompt, RunOptions options,
                                               Events events) override;

    /// The application that stands behind a target.
    static std::optional<AppEntry> app(AITarget target, const QList<AppEntry> &installed);

private:
    AITarget target_;
    std::shared_ptr<ChatTools> tools_;
};

} // namespace vebo
