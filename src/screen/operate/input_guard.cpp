#include "screen/operate/input_guard.h"

namespace vebo {

namespace {

constexpr double nudge = 24; // points in a second, as when the desk is bumped

} // namespace

InputGuard::InputGuard(Clock &clock, InputWatch &watch)
    : clock_(clock)
    , watching_(watch.watch(InputWatch::Posted::no, [this](UserInput input) {
        if (isTakeover(input))
            trip_ = input;
    })) {}

void InputGuard::rearm() {
    trip_.reset();
    forgetTravel();
}

bool InputGuard::isTakeover(const UserInput &input) {
    if (input.kind != UserInput::Kind::move)
        return true;
    if (const milliseconds now = clock_.uptime(); !since_ || now - *since_ > 1s) {
        since_ = now;
        moved_ = 0;
    }
    moved_ += input.distance;
    return moved_ > nudge;
}

} // namespace vebo
