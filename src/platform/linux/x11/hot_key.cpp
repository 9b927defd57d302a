/*
 * Takes a global shortcut by grabbing its key on the X server's root window. take() tries the
 * choices in order and gives the first grab it gets to a listener, which filters Qt's native
 * events for that key and releases the grab when destroyed. All living listeners are in one list,
 * where watchMissed() looks up presses that it sees as raw input.
 */
#include "platform/hot_key.h"

#include <QAbstractNativeEventFilter>
#include <QGuiApplication>
#include <QPointer>

#include "platform/desktop_limits.h"
#include "platform/linux/x11/key_grabs.h"
#include "platform/linux/x11/raw_input.h"
#include "platform/linux/x11/x11_keys.h"

namespace vebo {

using KeyGrabs::Grab;

class HotKey::Listener : public QAbstractNativeEventFilter {
public:
    Listener(const Grab &grab, std::function<void()> pressed)
        : grab_(grab)
        , pressed_(std::move(pressed)) {
        qGuiApp->installNativeEventFilter(this);
        all += this;
    }
    ~Listener() override {
        all.removeOne(this);
        KeyGrabs::release(grab_);
    }

    static std::function<void()> pressedBy(const Grab &keys) {
        // The returned function may outlive the listener: it has its own copy of the callback and
        // does nothing once `alive_` is gone.
        for (Listener *const listener : all)
            if (listener->grab_ == keys)
                return [alive = QPointer(&listener->alive_), pressed = listener->pressed_] {
                    if (alive)
                        pressed();
                };
        return {};
    }

private:
    static inline QList<Listener *> all;

    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override {
        // Presses and releases have the same layout, so one cast serves both; the type is tested
        // before the other fields count.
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
        // Lets the event go on to Qt and to other filters.
        return false;
    }

    Grab grab_;
    std::function<void()> pressed_;
    xcb_timestamp_t released_ = 0;
    // Context of the queued calls: when it is destroyed with the listener, Qt drops those still
    // waiting.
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
        // A key code of 0 is no key, so that choice is skipped. The callback is moved just before
        // returning, so a failed grab leaves it for the next choice.
        if (grab.key && KeyGrabs::take(grab))
            return std::unique_ptr<HotKey>(
                new HotKey(label, std::make_unique<Listener>(grab, std::move(pressed))));
    }
    return nullptr;
}

std::shared_ptr<void> HotKey::watchMissed(std::function<void(std::function<void()> press)> missed) {
    // Raw events don't tell the modifiers, so they are read once here and then followed key by
    // key.
    const auto notice = [missed = std::move(missed), held = X11::modifiersHeld(),
                         isOver = false](const RawInput::Event &event) mutable {
        const auto key = xcb_keycode_t(event.detail);
        const bool isPress = event.event_type == XCB_INPUT_RAW_KEY_PRESS;
        held.setFlag(X11::modifier(X11::symbol(key)), isPress);
        const auto press = isPress && !isOver ? Listener::pressedBy({key, held}) : nullptr;
        // The first matching press without a keyboard grab ends the reports for good; until then
        // each match goes to `missed`.
        isOver = isOver || (press && !X11::isKeyboardGrabbed());
        if (press && !isOver)
            missed(press);
    };
    return std::make_shared<RawInput>(XCB_INPUT_XI_EVENT_MASK_RAW_KEY_PRESS |
                                          XCB_INPUT_XI_EVENT_MASK_RAW_KEY_RELEASE,
                                      notice, RawInput::Delivery::atOnce);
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
