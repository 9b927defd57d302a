#include "platform/keyboard.h"

#include <QRegularExpression>
#include <xcb/xtest.h>

#include "base/clock.h"
#include "platform/desktop_limits.h"
#include "platform/linux/x11/key_grabs.h"
#include "platform/linux/x11/typing_layout.h"
#include "platform/linux/x11/x11_keys.h"

namespace vebo {

namespace {

/// Those that the user holds, who may just have given an order with them. They would turn Ctrl+V
/// into something else.
QList<xcb_keycode_t> heldModifiers() {
    const auto pressed = X11::reply(xcb_query_keymap_reply, xcb_query_keymap(X11::connection()));
    const auto modifiers =
        X11::reply(xcb_get_modifier_mapping_reply, xcb_get_modifier_mapping(X11::connection()));
    QList<xcb_keycode_t> held;
    if (!pressed || !modifiers)
        return held;
    const xcb_keycode_t *const codes = xcb_get_modifier_mapping_keycodes(modifiers.get());
    for (int i = 0; i < xcb_get_modifier_mapping_keycodes_length(modifiers.get()); ++i)
        if (codes[i] && pressed->keys[codes[i] / 8] >> codes[i] % 8 & 1)
            held += codes[i];
    return held;
}

void send(quint8 event, xcb_keycode_t key) {
    xcb_test_fake_input(X11::connection(), event, key, XCB_CURRENT_TIME, XCB_NONE, 0, 0, 0);
}

void releaseModifiers() {
    for (const xcb_keycode_t key : heldModifiers())
        send(XCB_KEY_RELEASE, key);
}

/// Down in this order, and up in the other.
void strike(const QList<xcb_keycode_t> &keys) {
    for (const xcb_keycode_t key : keys)
        send(XCB_KEY_PRESS, key);
    for (const xcb_keycode_t key : keys | std::views::reverse)
        send(XCB_KEY_RELEASE, key);
    xcb_flush(X11::connection());
}

Result<> takesKeys() {
    if (!X11::has(&xcb_test_id))
        return failure(Error::Code::unavailable, {}, "no X server that takes keys");
    return DesktopLimits::require(DesktopLimits::Ability::pressKeys);
}

class X11Keyboard : public Keyboard {
public:
    explicit X11Keyboard(Clock &clock)
        : clock_(clock) {}

    Result<> press(QKeyCombination keys) override {
        TRY(takesKeys());
        const auto [code, withShift] = X11::strokeFor(keys.key());
        if (withShift) // "+" stands above "=" on many a keyboard
            keys = keys.keyboardModifiers() | Qt::ShiftModifier | keys.key();
        QList<xcb_keycode_t> codes;
        for (const auto &[modifier, key] : {std::pair{Qt::ControlModifier, Qt::Key_Control},
                                            {Qt::AltModifier, Qt::Key_Alt},
                                            {Qt::ShiftModifier, Qt::Key_Shift},
                                            {Qt::MetaModifier, Qt::Key_Meta}})
            if (keys.keyboardModifiers().testFlag(modifier))
                codes += X11::keyCode(key);
        codes += code;
        if (codes.contains(0))
            return failure(Error::Code::notFound, {}, "the keyboard has no such key");
        releaseModifiers();
        KeyGrabs::without({codes.last(), keys.keyboardModifiers()}, [&] { strike(codes); });
        return {};
    }

    Task<Result<>> type(QString text) override {
        CO_TRY(takesKeys());
        static const QRegularExpression withoutKey(R"([^\P{Cc}\n\t])");
        const std::u32string all = text.remove(withoutKey).toStdU32String();
        if (!layout_)
            layout_ = std::make_shared<TypingLayout>();
        const auto layout = layout_;
        // A busy program looks a key up only when it gets round to it, so the layout must hold on.
        restoring_ = clock_.after(2s, [this] { layout_.reset(); });
        releaseModifiers();
        layout->readState();
        const xcb_keycode_t shift = X11::keyCode(Qt::Key_Shift);
        for (std::span<const char32_t> left(all); !left.empty(); left = left.subspan(1)) {
            if (!layout->stroke(left.front())) {
                if (layout->hasLentKeys())
                    co_await clock_.pause(200ms);
                layout->lendKeys(left);
                co_await clock_.pause(60ms);
            }
            const auto stroke = layout->stroke(left.front());
            if (!stroke)
                co_return failure(Error::Code::notFound, {}, "the keyboard has no key to spare");
            strike(stroke->withShift ? QList{shift, stroke->key} : QList{stroke->key});
        }
        co_return Result<>();
    }

private:
    Clock &clock_;
    std::shared_ptr<TypingLayout> layout_; ///< for a while after typing
    DelayedCall restoring_;
};

} // namespace

bool isKeyboardGrabbed() {
    return X11::connection() && X11::isKeyboardGrabbed();
}

std::unique_ptr<Keyboard> Keyboard::ofSystem(Clock &clock) {
    return std::make_unique<X11Keyboard>(clock);
}

} // namespace vebo
