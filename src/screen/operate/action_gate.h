#pragma once

#include "base/clock.h"
#include "screen/operate/computer_action.h"
#include "screen/operate/keyboard_focus.h"
#include "screen/perceive/seen_screen.h"

namespace vebo {

class InputGuard;
struct Perception;

/// The last look before anything is touched. While the user has the keyboard, all waits; and where
/// the screen isn't as the model has seen it, nothing is done.
class ActionGate {
public:
    /// `freeKeyboard` is called again and again while Vebo's own window has the keyboard.
    ActionGate(Clock &clock, Perception &eyes, const InputGuard &guard,
               std::function<void()> freeKeyboard);

    /// Ends once the user has finished with Vebo's own window. A picture of before is soon stale.
    Task<> waitForNotch();
    /// What the model has before it from now on.
    void show(SeenScreen screen, ScreenLook look, std::optional<KeyboardFocus> focus = {});
    const ScreenLook &look() const { return look_; }
    const Motion &motion() const { return screen_.motion(); }

    /// Error::Code::notFound: the screen has changed.
    Task<Result<>> pass(ComputerAction action);
    /// "Send" is for the letter that stands there, which may be another one once the user has
    /// answered. Call the first before they are asked.
    Task<> rememberTexts();
    Task<Result<>> isForTheSame(ComputerAction action);
    /// Once more when the pointer has arrived, and before each of several keys. What has just been
    /// clicked may look otherwise.
    Task<Result<>> passClick(std::optional<ComputerTarget> target, bool mustLook = true);
    Task<Result<>> passKeys();

    /// Whether the keys would go to the control that had them when the model looked. What Vebo has
    /// done since may have moved them.
    bool isSeen(const KeyboardFocus &focus) const { return !focus_ || focus.isWhere(*focus_); }
    void willAct() { focus_.reset(); }

    /// From now on the keys are meant for the window under the pointer.
    void hasClicked();

private:
    Task<> waitForKeyboard();
    Result<> hasWindowForKeys() const;
    Task<Result<>> isInPlace(ComputerTarget target, bool mustLook = true);

    Clock &clock_;
    Perception &eyes_;
    const InputGuard &guard_;
    std::function<void()> freeKeyboard_;
    SeenScreen screen_, asked_;
    ScreenLook look_;
    quint32 keyboard_ = 0; ///< the window for which the keys are meant
    std::optional<KeyboardFocus> focus_;
};

} // namespace vebo
