/*
 * Compares the desktop of now with the screen last handed to show(), and lets an action through
 * only where the two still agree. pass() judges a whole action before it begins; passClick() and
 * passKeys() repeat the part that matters just before the touch. rememberTexts() and
 * isForTheSame() form a pair around a question to the user and use a copy of their own. A
 * difference comes back as notFound, while the guard's own errors are handed on as they are.
 */
#include "screen/operate/action_gate.h"

#include "base/one_of.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "screen/operate/input_guard.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

std::unexpected<Error> changed() {
    return failure(Error::Code::notFound,
                   localized("lo schermo era cambiato prima", "the screen had changed before"));
}

/// It does no harm in the wrong place of the right window.
bool isHarmless(const ComputerAction &action) {
    const auto *point = std::get_if<act::Point>(&action);
    return isOneOf<act::Scroll>(action) || (point && point->how == act::Point::How::hover);
}

} // namespace

ActionGate::ActionGate(Clock &clock, Perception &eyes, const InputGuard &guard,
                       std::function<void()> freeKeyboard)
    : clock_(clock)
    , eyes_(eyes)
    , guard_(guard)
    , freeKeyboard_(std::move(freeKeyboard)) {}

Task<> ActionGate::waitForNotch() {
    // A tripped guard ends the wait too, so the return alone doesn't mean that the keyboard is
    // free.
    while (eyes_.desktop.windows->ownHasKeyboard() && !guard_.trip()) {
        freeKeyboard_();
        co_await clock_.pause(100ms);
    }
}

void ActionGate::show(SeenScreen screen, ScreenLook look, std::optional<KeyboardFocus> focus) {
    screen_ = std::move(screen);
    look_ = std::move(look);
    focus_ = std::move(focus);
    // Taken from the screen that was seen and not from the desktop of now, so that a window which
    // has come forward since is noticed.
    keyboard_ = screen_.keyboard();
}

Task<Result<>> ActionGate::pass(ComputerAction action) {
    // Waiting touches nothing, so it passes even while the user is typing.
    if (isOneOf<act::Wait>(action))
        co_return Result<>();
    co_await waitForKeyboard();
    // waitForKeyboard() also returns when the guard has tripped, and only this tells the two
    // apart.
    CO_TRY(guard_.stillInCharge());
    // Keys go to the active window and not to a point, so the checks of place don't apply.
    if (isOneOf<act::Type, act::Key, act::Menu>(action))
        co_return hasWindowForKeys();
    if (const auto target = targetOf(action))
        CO_TRY(co_await isInPlace(*target, !isHarmless(action)));
    if (const auto *drag = std::get_if<act::Drag>(&action))
        CO_TRY(co_await isInPlace(drag->to));
    // The checks above take time, in which the user may have begun to type or taken over; hence
    // both questions once more.
    if (isKeyboardTheUsers(eyes_.desktop, guard_))
        co_return changed();
    co_return guard_.stillInCharge();
}

Task<> ActionGate::rememberTexts() {
    // A copy, because the refresh must not touch screen_, with which the checks of place still
    // compare.
    asked_ = screen_;
    co_await asked_.refresh(eyes_.desktop);
}

Task<Result<>> ActionGate::isForTheSame(ComputerAction action) {
    const auto target = targetOf(action);
    const auto point = target ? look_.point(*target) : std::nullopt;
    // An action without a place is judged by the active window, with the middle of its frame as
    // the point.
    const auto window = point ? eyes_.desktop.windows->at(*point) : eyes_.desktop.windows->active();
    QList<QRectF> lines;
    if (window)
        for (const TextBox &line : look_.textIn(*window, point.value_or(window->frame.center())))
            lines += line.frame;
    if (isHarmless(action) || co_await asked_.stillShows(eyes_.desktop, lines))
        co_return Result<>();
    co_return changed();
}

Task<Result<>> ActionGate::passClick(std::optional<ComputerTarget> target, bool mustLook) {
    if (target)
        CO_TRY(co_await isInPlace(*target, mustLook));
    if (isKeyboardTheUsers(eyes_.desktop, guard_))
        co_return changed();
    co_return guard_.stillInCharge();
}

Task<Result<>> ActionGate::passKeys() {
    co_await waitForKeyboard();
    CO_TRY(guard_.stillInCharge());
    co_return hasWindowForKeys();
}

void ActionGate::hasClicked() {
    // With no window under the pointer, the keys stay meant for the one before.
    if (const auto window = eyes_.desktop.windows->at(eyes_.desktop.mouse->position()))
        keyboard_ = window->id;
}

Task<> ActionGate::waitForKeyboard() {
    // Counted from the last time that Vebo's window was seen with the keyboard. If that was at 5.0
    // s, the wait goes on at 5.9 s and may end at 6.0 s, provided that the user isn't typing. If
    // the window never had the keyboard, there is no such delay.
    constexpr milliseconds afterTyping = 1s;
    std::optional<milliseconds> lastOwn;
    while (!guard_.trip()) {
        const milliseconds now = clock_.uptime();
        if (eyes_.desktop.windows->ownHasKeyboard()) {
            lastOwn = now;
            freeKeyboard_();
        } else if (!guard_.isTyping() && (!lastOwn || now - *lastOwn >= afterTyping)) {
            co_return;
        }
        co_await clock_.pause(100ms);
    }
}

Result<> ActionGate::hasWindowForKeys() const {
    const auto active = eyes_.desktop.windows->active();
    // No active window counts as 0, which matches only if keyboard_ is 0 too.
    if ((active ? active->id : 0) != keyboard_)
        return changed();
    return {};
}

Task<Result<>> ActionGate::isInPlace(ComputerTarget target, bool mustLook) {
    const auto point = look_.point(target);
    if (!point) // whoever wants to go there finds out
        co_return Result<>();
    if (!screen_.hasSameWindowAt(eyes_.desktop, *point))
        co_return changed();
    const auto control = look_.control(target);
    const bool isDescribed = control && !control->element.path.isEmpty();
    if (isDescribed && !co_await screen_.stillHas(eyes_.desktop, *control))
        co_return changed();
    if (mustLook) {
        // A patch of 120 by 40 with the point in its middle: for (200, 100) it spans 140 to 260
        // and 80 to 120. It is then cut to the part of the screen that holds the point.
        QRectF around(*point - QPointF(60, 20), QSizeF(120, 40)), whole;
        around &= screen_.partAt(*point).adjusted(2, 2, -2, -2); // without the edge of a list
        if (isDescribed) { // without its edge, which shows where the keyboard is
            whole = control->frame->adjusted(4, 4, -4, -4);
            around &= whole;
        } else if (control && control->frame->contains(*point)) { // without the lines beside it
            // Only the height follows the control, and it may grow as well as shrink: a control 60
            // high makes the patch 60 high.
            around.setTop(control->frame->top());
            around.setBottom(control->frame->bottom());
        }
        using enum PictureChange::Pointer;
        // The pointer may lie in the patch itself, so the comparison is told whether it does.
        const bool isThere = around.contains(eyes_.desktop.mouse->position());
        if (!co_await screen_.looksTheSame(eyes_.desktop, around, isThere ? there : elsewhere,
                                           whole))
            co_return changed();
    }
    co_return Result<>();
}

} // namespace vebo
