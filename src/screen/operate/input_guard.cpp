/*
 * Judges each watched input and keeps the latest takeover as the trip, which makes stillInCharge()
 * fail until rearm() clears it. Pointer moves must first add up to a distance, while other input
 * trips at once. From questionBegins() until the grace set by questionEnds() runs out, moves and
 * scrolling are let pass.
 */
#include "screen/operate/input_guard.h"

#include "base/text.h"
#include "platform/desktop.h"

namespace vebo {

namespace {

constexpr double nudge = 24; // points in a second, as when the desk is bumped

} // namespace

InputGuard::InputGuard(Clock &clock, InputWatch &watch)
    : clock_(clock)
    , watching_(watch.watch(InputWatch::Posted::no, [this](UserInput input) {
        if (input.kind == UserInput::Kind::key)
            lastKey_ = clock_.uptime();
        if (isTakeover(input))
            trip_ = input;
    })) {}

Result<> InputGuard::stillInCharge() const {
    if (trip_)
        return failure(Error::Code::cancelled, localized("annullato", "cancelled"));
    return {};
}

bool InputGuard::isTyping() const {
    return lastKey_ && clock_.uptime() - *lastKey_ < 1s;
}

// Leaves lastKey_ alone, so isTyping() still holds for a key pressed just before.
void InputGuard::rearm() {
    trip_.reset();
    since_.reset();
}

void InputGuard::questionEnds(bool wasAsked) {
    isAnswering_ = false;
    answerEnd_ = wasAsked ? clock_.uptime() + 1s : milliseconds();
    since_.reset();
}

bool InputGuard::isOnTheWay(milliseconds now) {
    constexpr milliseconds rest = 400ms;
    if (!isAnswering_ && now >= answerEnd_)
        return false;
    // A pointer still moving as the grace ends stays excused until 400 ms pass without a move or
    // scroll.
    answerEnd_ = std::max(answerEnd_, now + rest);
    return true;
}

bool InputGuard::isTakeover(const UserInput &input) {
    using enum UserInput::Kind;
    const milliseconds now = clock_.uptime();
    if ((input.kind == move || input.kind == scroll) && isOnTheWay(now))
        return false;
    if (input.kind != move)
        return true;
    if (!since_ || now - *since_ > 1s) {
        since_ = now;
        moved_ = 0;
    }
    // Moves of 10, 10 and 5 points within one second make 25 and trip; the first two alone don't.
    moved_ += input.distance;
    return moved_ > nudge;
}

bool isKeyboardTheUsers(Desktop &desktop, const InputGuard &guard) {
    return desktop.windows->ownHasKeyboard() || guard.isTyping();
}

} // namespace vebo
