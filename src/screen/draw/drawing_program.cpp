/*
 * Confines input to one program. A key press first checks that the active window belongs to it,
 * and a click or drag moves the pointer to its start and checks which window lies there; a failed
 * check ends the call with a message naming the program. Ownership, target and frame are all read
 * from app_, a snapshot that bringToFront renews, so call that first and again after a long wait.
 */
#include "screen/draw/drawing_program.h"

#include "base/text.h"
#include "model/buddy/buddy_controller.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "screen/guide/guide_tools.h"
#include "screen/operate/keyboard_focus.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

Result<> reached(bool isReached, const RunningApp &app) {
    if (isReached)
        return {};
    return failure(Error::Code::unavailable, localized("Non riesco a raggiungere %1, mi fermo.",
                                                       "I can't reach %1, so I'm stopping.")
                                                 .arg(app.name));
}

} // namespace

DrawingProgram::DrawingProgram(GuideTools &tools, RunningApp app)
    : tools_(tools)
    , desktop_(tools.eyes.desktop)
    , hand_(tools.clock, *desktop_.mouse)
    , app_(std::move(app)) {}

ArtPaste::Target DrawingProgram::target() const {
    return ArtPaste::target(app_.id + ' ' + window().classes.join(' '), window().title);
}

// Compares programs, not windows, so a second window of the same program passes. No window at all
// doesn't.
bool DrawingProgram::owns(const std::optional<AppWindow> &other) const {
    return other && isOfSameProgram(*other, window());
}

Task<Result<>> DrawingProgram::bringToFront() {
    // The pause gives the window time to come forward, and is skipped when nothing was activated.
    if (!requireKeyboard() && co_await desktop_.windows->activate(window().id))
        co_await tools_.clock.pause(500ms);
    // Checked again, because this and not the result of the activation decides.
    CO_TRY(requireKeyboard());
    // Title and frame may have changed by now. Without a new reading the old snapshot stays.
    app_ = tools_.eyes.apps.active().value_or(app_);
    co_return Result<>();
}

Result<> DrawingProgram::requireKeyboard() const {
    return reached(owns(desktop_.windows->active()) && !desktop_.windows->ownHasKeyboard(), app_);
}

Task<bool> DrawingProgram::isTyping() {
    const KeyboardFocus focus = co_await KeyboardFocus::read(tools_.eyes);
    // A browser that doesn't tell may well have the keyboard in its address bar, and one that names
    // the mere page has it nowhere.
    const bool isOnCanvas = std::ranges::any_of(
        focus.nodes, [](const UINode &node) { return node.role != UINode::Role::webArea; });
    // In Excalidraw, a focus with no nodes, or with the page alone, counts as typing. Elsewhere
    // only a field does.
    co_return focus.hasField() || (!isOnCanvas && target() == ArtPaste::Target::excalidraw);
}

Result<> DrawingProgram::press(QKeyCombination keys) {
    TRY(requireKeyboard());
    tools_.noteStep(app_);
    return reached(desktop_.keyboard->press(keys).has_value(), app_);
}

/// Browsers have something else on the shortcut of drawing programs.
Result<> DrawingProgram::selectNothing() {
    return press(app_.isAnyOf({"WebBrowser"}) ? QKeyCombination(Qt::Key_Escape)
                                              : Qt::CTRL | Qt::SHIFT | Qt::Key_A);
}

Result<> DrawingProgram::moveTo(QPointF point) {
    // The pointer moves first, then the window under it is asked for, so a failure leaves the
    // pointer at the new place.
    return reached(desktop_.mouse->moveTo(point) && owns(desktop_.windows->at(point)) &&
                       !desktop_.windows->ownHasPointer(),
                   app_);
}

Task<Result<>> DrawingProgram::click(QPointF point) {
    CO_TRY(moveTo(point));
    co_return reached((co_await hand_.click(Qt::LeftButton)).has_value(), app_);
}

// The stroke needs at least one point, as its first and last are read unchecked.
Task<Result<>> DrawingProgram::drag(QPolygonF stroke) {
    CO_TRY(moveTo(stroke.first())); // whoever gets the press gets the whole stroke
    tools_.noteStep(app_);
    const auto ride = [this](QPointF point) { tools_.buddy.ride(point); };
    CO_TRY(reached((co_await hand_.drag(stroke, ride)).has_value(), app_));
    ride(stroke.last());
    co_return Result<>();
}

} // namespace vebo
