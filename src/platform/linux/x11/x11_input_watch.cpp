#include "platform/input_watch.h"

#include <QGuiApplication>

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

/// Knows which modifiers were held when a key was pressed. When that is heard of, they may be up.
class KeyMeaning {
public:
    std::optional<UserInput> of(const RawInput::Event &event) {
        const auto key = xcb_keycode_t(event.detail);
        const bool isPress = event.event_type == XCB_INPUT_RAW_KEY_PRESS;
        const xcb_keysym_t symbol = X11::symbol(key);
        if (std::exchange(wasForVebo_, false)) // nobody hears what is let go while that is down
            held_ &= X11::modifiersHeld();
        held_.setFlag(X11::modifier(symbol), isPress);
        if (!isPress || X11::isModifier(symbol) || X11::ownHasKeyboard())
            return std::nullopt;
        wasForVebo_ = KeyGrabs::has({key, held_});
        return wasForVebo_ ? std::nullopt : std::optional(UserInput{Kind::key});
    }

private:
    Qt::KeyboardModifiers held_ = X11::modifiersHeld();
    bool wasForVebo_ = false;
};

std::optional<UserInput> meaning(const RawInput::Event &event) {
    if (X11::ownHasPointer())
        return std::nullopt;
    if (event.event_type == XCB_INPUT_RAW_MOTION)
        return motion(event);
    const bool isWheel = event.detail >= 4 && event.detail <= 7;
    return UserInput{isWheel ? Kind::scroll : Kind::click};
}

class X11InputWatch : public InputWatch {
public:
    std::shared_ptr<void> watch(Posted posted, std::function<void(UserInput)> call) override {
        // At once, since the Return that closes the notch has given the keyboard away a moment
        // later.
        return std::make_shared<RawInput>(
            XCB_INPUT_XI_EVENT_MASK_RAW_KEY_PRESS | XCB_INPUT_XI_EVENT_MASK_RAW_KEY_RELEASE |
                XCB_INPUT_XI_EVENT_MASK_RAW_BUTTON_PRESS | XCB_INPUT_XI_EVENT_MASK_RAW_MOTION,
            [posted, call = std::move(call),
             keys = KeyMeaning()](const RawInput::Event &event) mutable {
                const bool isKey = event.event_type == XCB_INPUT_RAW_KEY_PRESS ||
                                   event.event_type == XCB_INPUT_RAW_KEY_RELEASE;
                const auto input = isKey ? keys.of(event) : meaning(event);
                if (input && !(posted == Posted::no && RawInput::isSynthetic(event)))
                    call(*input);
            },
            RawInput::Delivery::atOnce);
    }
};

} // namespace

std::unique_ptr<InputWatch> InputWatch::ofSystem() {
    return std::make_unique<X11InputWatch>();
}

} // namespace vebo
