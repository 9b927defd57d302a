#include "platform/hot_key.h"

#include <QAbstractNativeEventFilter>
#include <QGuiApplication>

#include "platform/desktop_limits.h"
#include "platform/linux/x11/key_grabs.h"
#include "platform/linux/x11/x11_keys.h"

namespace vebo {

using KeyGrabs::Grab;

class HotKey::Listener : public QAbstractNativeEventFilter {
public:
    Listener(const Grab &grab, std::function<void()> pressed)
        : grab_(grab)
        , pressed_(std::move(pressed)) {
        qGuiApp->installNativeEventFilter(this);
    }
    ~Listener() override { KeyGrabs::release(grab_); }

private:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override {
        const auto *event = static_cast<xcb_key_press_event_t *>(message);
        const int type = event->response_type & 0x7F;
        if ((type != XCB_KEY_PRESS && type != XCB_KEY_RELEASE) || event->event != X11::root() ||
            event->detail != grab_.key)
            return false;
        // A key that is held down comes up for each repetition, at the very time of the next press.
        if (type == XCB_KEY_RELEASE)
            released_ = event->time;
        else if (event->time != released_ && X11::modifiers(event->state) == grab_.modifiers)
            QMetaObject::invokeMethod(&alive_, pressed_, Qt::QueuedConnection);
        return false;
    }

    Grab grab_;
    std::function<void()> pressed_;
    xcb_timestamp_t released_ = 0;
    QObject alive_;
};

HotKey::HotKey(QString label, std::unique_ptr<Listener> listener)
    : label_(std::move(label))
    , listener_(std::move(listener)) {}

HotKey::~HotKey() = default;

std::unique_ptr<HotKey> HotKey::take(const QList<Shortcut> &choices,
                                     std::function<void()> pressed) {
    if (!X11::connection())
        return nullptr;
    for (const auto &[keys, label] : choices) {
        const Grab grab{X11::keyCode(keys.key()), keys.keyboardModifiers()};
        if (grab.key && KeyGrabs::take(grab))
            return std::unique_ptr<HotKey>(
                new HotKey(label, std::make_unique<Listener>(grab, std::move(pressed))));
    }
    return nullptr;
}

std::unique_ptr<HotKey> HotKey::registerDefault(std::function<void()> pressed) {
    QList<Shortcut> choices{{Qt::ALT | Qt::Key_Space, "Alt+Space"},
                            {Qt::CTRL | Qt::ALT | Qt::Key_Space, "Ctrl+Alt+Space"}};
    // The first opens GNOME's window menu, by a grab that doesn't make ours fail.
    if (DesktopLimits::isDesktop("GNOME"))
        choices.removeFirst();
    return take(choices, std::move(pressed));
}

} // namespace vebo
