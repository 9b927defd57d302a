#include "platform/linux/x11/x11_input_watch.h"

#include <QGuiApplication>
#include <X11/keysym.h>

#include "platform/linux/x11/key_grabs.h"
#include "platform/linux/x11/raw_input.h"
#include "platform/linux/x11/x11_keys.h"

namespace vebo {

namespace {

using Kind = UserInput::Kind;

/// The first two axes are the pointer's, and the others a wheel's or a touchpad's. A device that
/// tells places instead of steps, as a tablet does, seems to move far.
UserInput motion(const RawInput::Event &event) {
    const auto *const moved = reinterpret_cast<const xcb_input_raw_motion_event_t *>(&event);
    const quint32 axes = event.valuators_len ? *xcb_input_raw_button_press_valuator_mask(moved) : 0;
    if (axes && !(axes & 3))
        return {Kind::scroll};
    const xcb_input_fp3232_t *const steps = xcb_input_raw_button_press_axisvalues(moved);
    double distance = 0;
    for (int axis = 0; axis < std::popcount(axes & 3); ++axis)
        distance = std::hypot(distance, steps[axis].integral + std::ldexp(steps[axis].frac, -32));
    return {Kind::move, distance / qGuiApp->devicePixelRatio()};
}

/// The modifiers as they were at each key, not as they are when Vebo gets round to it.
class HeldModifiers {
public:
    void note(xcb_keysym_t symbol, bool isDown) {
        for (const auto &[modifier, left, right] :
             {std::tuple{Qt::ShiftModifier, XK_Shift_L, XK_Shift_R},
              {Qt::ControlModifier, XK_Control_L, XK_Control_R},
              {Qt::AltModifier, XK_Alt_L, XK_Alt_R},
              {Qt::MetaModifier, XK_Super_L, XK_Super_R}})
            if (symbol == xcb_keysym_t(left) || symbol == xcb_keysym_t(right))
                held_.setFlag(modifier, isDown);
    }
    Qt::KeyboardModifiers all() const { return held_; }

private:
    Qt::KeyboardModifiers held_ = X11::modifiersHeld();
};

std::optional<UserInput> meaning(const RawInput::Event &event, HeldModifiers &modifiers) {
    const bool isDown = event.event_type == XCB_INPUT_RAW_KEY_PRESS;
    if (isDown || event.event_type == XCB_INPUT_RAW_KEY_RELEASE) {
        const auto key = xcb_keycode_t(event.detail);
        const xcb_keysym_t symbol = X11::symbol(key);
        modifiers.note(symbol, isDown);
        const bool isForOthers = isDown && !X11::isModifier(symbol) && !X11::ownHasKeyboard() &&
                                 !KeyGrabs::has({key, modifiers.all()});
        return isForOthers ? std::optional(UserInput{Kind::key}) : std::nullopt;
    }
    if (X11::ownHasPointer())
        return std::nullopt;
    if (event.event_type == XCB_INPUT_RAW_MOTION)
        return motion(event);
    const bool isWheel = event.detail >= 4 && event.detail <= 7;
    return UserInput{isWheel ? Kind::scroll : Kind::click};
}

} // namespace

std::shared_ptr<void> X11InputWatch::watch(Posted posted, std::function<void(UserInput)> call) {
    // At once, since the Return that closes the notch has given the keyboard away a moment later.
    return std::make_shared<RawInput>(
        XCB_INPUT_XI_EVENT_MASK_RAW_KEY_PRESS | XCB_INPUT_XI_EVENT_MASK_RAW_KEY_RELEASE |
            XCB_INPUT_XI_EVENT_MASK_RAW_BUTTON_PRESS | XCB_INPUT_XI_EVENT_MASK_RAW_MOTION,
        [posted, call = std::move(call),
         modifiers = HeldModifiers()](const RawInput::Event &event) mutable {
            if (posted == Posted::no && RawInput::isSynthetic(event))
                return;
            if (const auto input = meaning(event, modifiers))
                call(*input);
        },
        RawInput::Delivery::atOnce);
}

} // namespace vebo
