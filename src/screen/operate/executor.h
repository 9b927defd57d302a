#pragma once

#include "screen/operate/agent_history.h"
#include "screen/operate/computer_action.h"
#include "screen/operate/input_synth.h"
#include "screen/operate/keyboard_focus.h"
#include "screen/perceive/frame_signature.h"

namespace vebo {

class InputGuard;
class ScreenStream;

/// Carries out one action on the real screen and watches what comes of it. Once the guard has
/// tripped, it posts no further click or key.
class Executor {
public:
    Executor(Clock &clock, Perception &eyes, ScreenStream &stream, const InputGuard &guard);

    Task<StepOutcome> perform(ComputerAction action, ScreenLook look);

private:
    /// How the keyboard's place looks to a program; a change there needn't show on the screen.
    struct FocusState {
        QList<UIElement> elements;
        std::optional<QString> content;

        bool operator==(const FocusState &) const = default;
    };

    // Error::Code::refused stands for a password field; the message is what the model is told.
    Task<Result<>> carryOut(act::Point action);
    Task<Result<>> carryOut(act::Drag action);
    Task<Result<>> carryOut(act::Scroll action);
    Task<Result<>> carryOut(act::Type action);
    Task<Result<>> carryOut(act::Key action);
    Task<Result<>> carryOut(act::OpenApp action);
    Task<Result<>> carryOut(act::OpenURL action);
    Task<Result<>> carryOut(act::Menu action);
    Task<Result<>> carryOut(act::Wait action);
    Task<Result<>> carryOut(const auto &) {
        return ready(Result<>());
    } ///< what ends the run isn't done here

    Task<Result<>> glideTo(std::optional<QPointF> point);
    Task<UINode> menuBar();
    Task<> closeMenu(UINode title);
    Task<Result<>> keyboardIsFree();
    Task<Result<>> typeKeyByKey(QString text);
    Result<> stillInCharge() const;
    Task<FocusState> stateOf(KeyboardFocus focus);
    Task<StepOutcome> observe(milliseconds patience, milliseconds timeout, FocusState before);

    Clock &clock_;
    Perception &eyes_;
    Desktop &desktop_;
    ScreenStream &stream_;
    const InputGuard &guard_;
    InputSynth hand_;

    // Of the action under way
    ScreenLook look_;
    KeyboardFocus focus_;
    std::optional<FrameSignature> baseline_;

    milliseconds pasteEnd_{}; ///< until then the clipboard may hold what was pasted
};

} // namespace vebo
