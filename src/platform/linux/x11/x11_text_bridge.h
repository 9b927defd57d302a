#pragma once

#include <QMimeData>
#include <QPointer>

#include "base/clock.h"
#include "platform/keyboard.h"
#include "platform/text_bridge.h"

namespace vebo {

class X11TextBridge : public TextBridge {
public:
    X11TextBridge(Clock &clock, Keyboard &keyboard)
        : clock_(clock)
        , keyboard_(keyboard) {}
    X11TextBridge(const X11TextBridge &) = delete;
    X11TextBridge &operator=(const X11TextBridge &) = delete;
    ~X11TextBridge() override;

    Task<Content> snapshot() override;
    void put(const Content &content) override;
    std::unique_ptr<CopyWatch> watchCopies(std::function<void()> copied) override;
    Task<bool> pasteWith(QKeyCombination keys, QString text) override;
    Task<Result<>> beginPaste(Content content) override;
    void endPaste() override;
    Task<std::optional<QString>> selectedText() override;
    Task<std::optional<QString>> clipboardText() override;
    bool isSelectionOf(quint32 window) override;

private:
    Task<> lend(Content content, milliseconds time);
    void putBack();

    Clock &clock_;
    Keyboard &keyboard_;
    QPointer<QMimeData> pasted_;   ///< gone as soon as something else stands on the clipboard
    QPointer<QMimeData> selected_; ///< the same for the selection
    Content former_;
    DelayedCall puttingBack_;
};

} // namespace vebo
