#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "platform/ui_node.h"
#include "platform/windows.h"

namespace vebo {

class AppCatalog;
struct Desktop;
class FrontText;

/// A text that Vebo has written into another program.
struct Writing {
    AppWindow window;
    std::vector<UINode> fields; ///< that had the keyboard; none where the program doesn't tell
    QString text;
    QString before; ///< in its place
    /// Of what the field held before: a hash, as that may be a secret.
    std::optional<size_t> fieldBefore;
};

/// Writes into other programs, and brings back what stood there.
class TextWriter {
public:
    TextWriter(Clock &clock, Desktop &desktop, const AppCatalog &catalog, FrontText &front)
        : clock_(clock)
        , desktop_(desktop)
        , catalog_(catalog)
        , front_(front) {}

    enum class Gap {
        none,
        betweenWords, ///< spaces part it from the words before and after the cursor
    };
    /// At the cursor of this window, in place of what is marked there. Nothing when it doesn't take
    /// any text.
    Task<std::optional<Writing>> write(AppWindow window, QString text, Gap gap = Gap::none);
    /// In place of this text, which was marked there; with an empty one at the cursor. Nothing when
    /// it isn't there any more.
    Task<std::optional<Writing>> writeOver(quint32 window, QString original, QString text);

    /// Puts another text in its place, wherever the cursor is now. False when it doesn't stand
    /// there any more.
    Task<bool> replace(Writing writing, QString text);
    /// Brings back what stood there. When that can't be done, what stood there is on the clipboard,
    /// and the failure says so.
    Task<Result<>> takeBack(Writing writing);

    static bool takesTyping(const UINode &node) {
        return node.role == UINode::Role::field || node.role == UINode::Role::terminal;
    }

private:
    Task<bool> takesText(AppWindow window) const;
    Task<std::vector<UINode>> focusedFields(AppWindow window) const;
    Task<QString> parted(AppWindow window, QString text) const;
    Task<bool> paste(AppWindow window, QString text);
    Task<std::optional<size_t>> hashOf(std::vector<UINode> fields) const;
    Task<bool> undoThere(Writing writing);
    Task<bool> isAsBefore(Writing writing) const;
    Task<bool> mark(Writing writing);
    Task<bool> markBeforeCursor(QString text);
    bool isTerminal(const AppWindow &window) const;

    Clock &clock_;
    Desktop &desktop_;
    const AppCatalog &catalog_;
    FrontText &front_;

    /// Where something was written last; nothing once the user has typed or clicked since.
    std::optional<quint32> writtenInto_;
    std::shared_ptr<void> inputWatch_;
};

} // namespace vebo
