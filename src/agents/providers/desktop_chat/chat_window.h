#pragma once

#include "base/clock.h"
#include "base/task_queue.h"
#include "platform/applications.h"
#include "platform/shown_text.h"
#include "platform/ui_node.h"
#include "platform/windows.h"

namespace vebo {

struct Desktop;

/// Through which prompts get into chat applications.
struct ChatTools {
    Clock &clock;
    Desktop &desktop;
    std::function<QList<AppEntry>()> installed; ///< as last looked up
    std::function<bool()> isScreenLocked;
    std::function<Task<Result<>>(QPointF)> click;

    TaskQueue turns{};               ///< one prompt at a time has the keyboard and the clipboard
    QMap<QString, QString> unsent{}; ///< what may still stand in a field, by the application's path
};

/// The window of a chat application, worked as a person would. No key and no click of these goes
/// anywhere else: they fail instead.
class ChatWindow {
public:
    ChatWindow(ChatTools &tools, AppEntry app);

    /// Starts the application where it has no window yet. False when none comes.
    Task<Result<bool>> open();

    bool press(QKeyCombination keys);
    /// The field that takes the messages.
    Task<std::optional<UINode>> findComposer();
    /// Gives it the keyboard, with a click where nothing else helps.
    Task<bool> focus(UINode field);
    Task<bool> hasKeyboard(UIElement field);

    /// All that it shows, whichever window is in front.
    Task<std::vector<ShownText>> read();

private:
    std::optional<AppWindow> window() const;
    std::optional<AppWindow> inFront() const;

    ChatTools &tools_;
    Desktop &desktop_;
    AppEntry app_;
    quint32 id_ = 0; ///< of the window, once it is open
};

} // namespace vebo
