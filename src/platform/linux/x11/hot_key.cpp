#include "platform/hot_key.h"

#include <QAbstractNativeEventFilter>
#include <QGuiApplication>

#include "platform/linux/x11/x11_keys.h"

namespace vebo {

namespace {

/// Caps Lock and Num Lock don't make another shortcut of it.
constexpr std::array<quint16, 4> locks{0, XCB_MOD_MASK_LOCK, XCB_MOD_MASK_2,
                                       XCB_MOD_MASK_LOCK | XCB_MOD_MASK_2};

struct Grab {
    xcb_keycode_t key;
    Qt::KeyboardModifiers modifiers;
    bool operator==(const Grab &) const = default;
};

/// One for each hot key. While one takes another's place, both have the same.
QList<Grab> grabs;

void release(const Grab &grab) {
    if (grabs.contains(grab))
        return;
    for (const quint16 lock : locks)
        xcb_ungrab_key(X11::connection(), grab.key, X11::root(), X11::state(grab.modifiers) | lock);
    xcb_flush(X11::connection());
}

/// False when another program has it.
bool take(const Grab &grab) {
    bool isFree = true;
    for (const quint16 lock : locks) {
        const xcb_void_cookie_t request = xcb_grab_key_checked(
            X11::connection(), false, X11::root(), X11::state(grab.modifiers) | lock, grab.key,
            XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC);
        isFree &=
            !X11::ReplyPointer<xcb_generic_error_t>(xcb_request_check(X11::connection(), request));
    }
    if (!isFree)
        release(grab);
    return isFree;
}

} // namespace

class HotKey::Listener : public QAbstractNativeEventFilter {
public:
    Listener(const Grab &grab, std::function<void()> pressed)
        : grab_(grab)
        , pressed_(std::move(pressed)) {
        grabs += grab_;
        qGuiApp->installNativeEventFilter(this);
    }
    ~Listener() override {
        grabs.removeOne(grab_);
        release(grab_);
    }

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
        if (grab.key && vebo::take(grab))
            return std::unique_ptr<HotKey>(
                new HotKey(label, std::make_unique<Listener>(grab, std::move(pressed))));
    }
    return nullptr;
}

std::unique_ptr<HotKey> HotKey::registerDefault(std::function<void()> pressed) {
    return take(
        {{Qt::ALT | Qt::Key_Space, "⌥Space"}, {Qt::CTRL | Qt::ALT | Qt::Key_Space, "⌃⌥Space"}},
        std::move(pressed));
}

} // namespace vebo
