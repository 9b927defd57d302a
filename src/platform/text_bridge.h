#pragma once

#include <functional>
#include <optional>

#include <QMap>

#include "platform/keyboard.h"

namespace vebo {

/// Carries text to and from the program in which the user works.
class TextBridge {
public:
    static std::unique_ptr<TextBridge> ofSystem(Clock &clock, Keyboard &keyboard);

    virtual ~TextBridge() = default;

    /// Everything on the clipboard: the data of each of its MIME types.
    using Content = QMap<QString, QByteArray>;
    virtual Task<Content> snapshot() = 0;
    virtual void put(const Content &content) = 0;
    /// A password manager has marked it so.
    static bool isSecret(const Content &content) { return content.value(secretMark) == "secret"; }
    static constexpr char secretMark[] = "x-kde-passwordManagerHint";

    struct CopyWatch {
        virtual ~CopyWatch() = default;
    };
    /// Tells of each copy in another program, also of the same text again, while the watch is kept.
    [[nodiscard]] virtual std::unique_ptr<CopyWatch> watchCopies(std::function<void()> copied) = 0;

    /// Pastes text at the cursor and puts the clipboard back a moment later, unless something else
    /// stands there by then. On a failure the text stays on the clipboard.
    Task<bool> paste(QString text) { return pasteWith(Qt::CTRL | Qt::Key_V, text); }
    /// The same, for a program that pastes with other keys.
    virtual Task<bool> pasteWith(QKeyCombination keys, QString text) = 0;

    /// Presses the keys and waits for nothing. The clipboard comes back only after `longestPaste`,
    /// so that a busy program doesn't paste the user's own; on a failure at once.
    virtual Task<Result<>> beginPaste(Content content) = 0;
    static constexpr std::chrono::seconds longestPaste{3};
    /// The program has taken it: the clipboard comes back now.
    virtual void endPaste() = 0;

    /// Nothing when there is no such text.
    virtual Task<std::optional<QString>> selectedText() = 0;
    virtual Task<std::optional<QString>> clipboardText() = 0;
    /// Whether `selectedText` comes from the program of this window.
    virtual bool isSelectionOf(quint32 window) = 0;
};

} // namespace vebo
