#pragma once

#include "agents/providers/ai_provider.h"
#include "agents/providers/desktop_chat/chat_window.h"

namespace vebo {

/// One prompt on its way into a chat application, and the reply on its way back.
class DesktopChatRun : public AIRun, public std::enable_shared_from_this<DesktopChatRun> {
public:
    DesktopChatRun(std::shared_ptr<ChatTools> tools, AppEntry app, QString name, QString prompt,
                   AIEvents events);

    void begin(bool inNewChat) { work_.start(run(inNewChat)); }

    void cancel() override;
    /// Until the clipboard is the user's again.
    Task<> ended() override;

private:
    Task<> run(bool inNewChat);
    Task<Result<>> send(bool inNewChat);
    Task<bool> pasteAndReturn(UIElement field);
    Task<> readBack();
    /// Whoever hears of an event may let go of the run.
    void report(const AIEvent &event);
    void leaveOnClipboard();

    std::shared_ptr<ChatTools> tools_;
    Desktop &desktop_;
    Clock &clock_;
    AppEntry app_;
    QString name_;
    QString prompt_;
    AIEvents events_;
    ChatWindow window_;
    bool isOver_ = false;
    std::optional<milliseconds> clipboardBack_; ///< when the prompt leaves the clipboard by itself
    TaskSlot work_;
};

} // namespace vebo
