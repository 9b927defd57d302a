#include "platform/text_bridge.h"

#include <QAbstractNativeEventFilter>
#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <QPointer>
#include <xcb/xfixes.h>

#include "base/clock.h"
#include "base/worker.h"
#include "platform/clipboard.h"
#include "platform/desktop_limits.h"
#include "platform/keyboard.h"
#include "platform/linux/dbus/klipper.h"
#include "platform/linux/x11/x11.h"
#include "platform/linux/x11/x11_selection.h"

namespace vebo {

namespace {

Task<std::optional<QString>> readText(const char *selection) {
    const QString text = co_await inThread([=] { return X11Selection::readText(selection); });
    co_return text.isEmpty() ? std::nullopt : std::optional(text);
}

QMimeData *mimeData(const TextBridge::Content &content) {
    auto *const data = new QMimeData;
    for (const auto &[type, bytes] : content.asKeyValueRange())
        data->setData(type, bytes);
    return data;
}

/// A copy makes its program the owner of the clipboard, also when it was that already, and the X
/// server tells of it. Qt follows that too, so its connection gets the events.
class X11CopyWatch : public TextBridge::CopyWatch, QAbstractNativeEventFilter {
public:
    explicit X11CopyWatch(std::function<void()> copied)
        : copied_(std::move(copied)) {
        if (!X11::has(&xcb_xfixes_id))
            return;
        copy_ = xcb_get_extension_data(X11::connection(), &xcb_xfixes_id)->first_event +
                XCB_XFIXES_SELECTION_NOTIFY;
        qGuiApp->installNativeEventFilter(this);
    }

private:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override {
        const auto *event = static_cast<const xcb_xfixes_selection_notify_event_t *>(message);
        if ((event->response_type & 0x7F) == copy_ && event->selection == X11::atom("CLIPBOARD") &&
            event->owner != XCB_NONE && !X11::isOwn(event->owner))
            QMetaObject::invokeMethod(&alive_, [call = copied_] { call(); }, Qt::QueuedConnection);
        return false;
    }

    std::function<void()> copied_;
    int copy_ = 0; ///< the type of the event that tells of one
    QObject alive_;
};

class X11TextBridge : public TextBridge {
public:
    X11TextBridge(Clock &clock, Keyboard &keyboard)
        : clock_(clock)
        , keyboard_(keyboard) {}
    Q_DISABLE_COPY(X11TextBridge)
    ~X11TextBridge() override { endPaste(); }

    Task<Content> snapshot() override {
        if (!DesktopLimits::allows(DesktopLimits::Ability::clipboard))
            co_return Content{{"text/plain", (co_await Klipper::text()).toUtf8()}};
        co_return co_await inThread([] { return X11Selection::readAll("CLIPBOARD"); });
    }

    void put(const Content &content) override {
        if (content.keys() == QStringList{"text/plain"})
            return copyText(QString::fromUtf8(content.first()));
        QGuiApplication::clipboard()->setMimeData(mimeData(content));
    }

    std::unique_ptr<CopyWatch> watchCopies(std::function<void()> copied) override {
        if (DesktopLimits::isWayland() && DesktopLimits::isDesktop("KDE"))
            return std::make_unique<Klipper::CopyWatch>(clock_, std::move(copied));
        return std::make_unique<X11CopyWatch>(std::move(copied));
    }

    Task<bool> pasteWith(QKeyCombination keys, QString text) override {
        co_await lend({{"text/plain", text.toUtf8()}}, 600ms);
        if (keys == (Qt::SHIFT | Qt::Key_Insert)) { // these keys paste what is selected
            selected_ = new QMimeData;
            selected_->setText(text);
            QGuiApplication::clipboard()->setMimeData(selected_, QClipboard::Selection);
        }
        if (!keyboard_.press(keys)) {
            puttingBack_.reset();
            co_return false;
        }
        co_await clock_.pause(600ms);
        co_return true;
    }

    Task<Result<>> beginPaste(Content content) override {
        co_await lend(content, longestPaste);
        const Result<> pressed = keyboard_.press(Qt::CTRL | Qt::Key_V);
        if (!pressed)
            putBack();
        co_return pressed;
    }

    void endPaste() override {
        if (puttingBack_)
            putBack();
    }

    Task<std::optional<QString>> selectedText() override { return readText("PRIMARY"); }

    Task<std::optional<QString>> clipboardText() override {
        if (puttingBack_ && pasted_) // which is only lent
            co_return former_.contains("text/plain")
                ? std::optional(QString::fromUtf8(former_["text/plain"]))
                : std::nullopt;
        if (DesktopLimits::allows(DesktopLimits::Ability::clipboard))
            co_return co_await readText("CLIPBOARD");
        const QString text = co_await Klipper::text();
        co_return text.isEmpty() ? std::nullopt : std::optional(text);
    }

    bool isSelectionOf(quint32 window) override {
        return X11::connection() && X11::isOfSameClient(X11::owner("PRIMARY"), window);
    }

private:
    /// The program may fetch the content a while after it got the keys.
    Task<> lend(Content content, milliseconds time) {
        if (!puttingBack_ ||
            !pasted_) // else what was there before the last paste is still to come back
            former_ = co_await snapshot();
        pasted_ = mimeData(content);
        // Programs that keep a history of the clipboard leave out what says this.
        pasted_->setData(secretMark, "secret");
        QGuiApplication::clipboard()->setMimeData(pasted_);
        puttingBack_ = clock_.after(time, [this] { putBack(); });
    }

    void putBack() {
        puttingBack_.reset();
        if (selected_)
            QGuiApplication::clipboard()->clear(QClipboard::Selection);
        if (!pasted_)
            return;
        if (former_.isEmpty())
            QGuiApplication::clipboard()->clear();
        else
            put(std::exchange(former_, {}));
    }

    Clock &clock_;
    Keyboard &keyboard_;
    QPointer<QMimeData> pasted_;   ///< gone as soon as something else stands on the clipboard
    QPointer<QMimeData> selected_; ///< the same for the selection
    Content former_;
    DelayedCall puttingBack_;
};

} // namespace

std::unique_ptr<TextBridge> TextBridge::ofSystem(Clock &clock, Keyboard &keyboard) {
    return std::make_unique<X11TextBridge>(clock, keyboard);
}

} // namespace vebo
