#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "platform/input_watch.h"

namespace vebo {

struct Desktop;

/// Notices, while it exists, that the user takes over: any key, click or turn of the wheel, and a
/// pointer that is moved on purpose.
class InputGuard {
public:
    InputGuard(Clock &clock, InputWatch &watch);
    InputGuard(const InputGuard &) = delete;
    InputGuard &operator=(const InputGuard &) = delete;

    /// What the user did last, since the guard was armed.
    const std::optional<UserInput> &trip() const { return trip_; }
    /// A failure once it has tripped.
    Result<> stillInCharge() const;
    /// A key was pressed in the last second.
    bool isTyping() const;

    void rearm();

    /// The user may go to the notch with an answer. Until a second after it, and until the pointer
    /// rests then, only clicks and keys count.
    void questionBegins() { isAnswering_ = true; }
    void questionEnds(bool wasAsked);

private:
    bool isTakeover(const UserInput &input);
    bool isOnTheWay(milliseconds now);

    Clock &clock_;
    std::optional<milliseconds> since_;
    double moved_ = 0;
    std::optional<UserInput> trip_;
    std::optional<milliseconds> lastKey_;
    bool isAnswering_ = false;
    milliseconds answerEnd_{};
    std::shared_ptr<void> watching_;
};

/// The user is typing, in Vebo's own window or elsewhere.
bool isKeyboardTheUsers(Desktop &desktop, const InputGuard &guard);

} // namespace vebo
