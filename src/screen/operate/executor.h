#pragma once

#include "screen/operate/action_gate.h"
#include "screen/operate/hand_history.h"
#include "screen/operate/input_synth.h"
#include "screen/operate/typing.h"
#include "screen/perceive/screen_stream.h"

namespace vebo {

/// Carries out one action on the real screen and watches what comes of it. Nothing is clicked or
/// typed that the gate doesn't let pass.
class Executor {
public:
    Executor(Clock &clock, Perception &eyes, ScreenStream &stream, ActionGate &gate);

    /// Brings the pointer to where the action begins, which may change what stands there.
    Task<> approach(ComputerAction action);
    /// What is written into a new line takes the place of what it holds.
    Task<StepOutcome> perform(ComputerAction action, bool isLineNew = false);

private:
    /// How the keyboard's place looks to a program; a change there needn't show on the screen.
    struct FocusState {
        KeyboardFocus focus;
        std::optional<QString> content;

        bool operator==(const FocusState &) const = default;
    };

    // Error::Code::refused stands for a password field, and notFound for a screen that has changed;
    // the message is what the model is told.
    Task<Result<>> carryOut(act::Point action);
    Task<Result<>> carryOut(act::Drag action);
    Task<Result<>> carryOut(act::Scroll action);
    Task<Result<>> carryOut(act::Type action) { return typing_.type(action.text); }
    Task<Result<>> carryOut(act::Key action) { return typing_.press(action.keys); }
    Task<Result<>> carryOut(act::OpenApp action);
    Task<Result<>> carryOut(act::OpenURL action);
    Task<Result<>> carryOut(act::Menu action);
    Task<Result<>> carryOut(act::Wait action);
    /// What ends the run isn't done here.
    Task<Result<>> carryOut(const auto &) { return ready(Result<>()); }

    Task<Result<>> glideTo(std::optional<QPointF> point, std::optional<ComputerTarget> target = {});
    Task<Result<>> click(Qt::MouseButton button);
    Task<UINode> menuBar();
    Task<std::optional<QRectF>> menuItemFrame(QStringList path);
    Task<FocusState> focusState();
    Task<QString> otherContent(QString typed, KeyboardFocus place);
    Task<> notePicture();
    QRectF placeOf(const ComputerAction &action) const;
    QString windowInFront() const;
    Task<StepOutcome> observe(milliseconds patience, milliseconds timeout, FocusState before);

    Clock &clock_;
    Perception &eyes_;
    Desktop &desktop_;
    ScreenStream &stream_;
    ActionGate &gate_;
    InputSynth hand_;
    Typing typing_;

    // Of the action under way
    std::optional<QImage> baseline_;
    QRectF place_; ///< where it shows what comes of it
    QString front_;
};

} // namespace vebo
