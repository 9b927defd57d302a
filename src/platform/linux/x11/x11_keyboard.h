#pragma once

#include "base/clock.h"
#include "platform/keyboard.h"
#include "platform/linux/x11/typing_layout.h"

namespace vebo {

class X11Keyboard : public Keyboard {
public:
    explicit X11Keyboard(Clock &clock)
        : clock_(clock) {}

    Result<> press(QKeyCombination keys) override;
    Task<Result<>> type(QString text) override;

private:
    Clock &clock_;
    std::shared_ptr<TypingLayout> layout_; ///< for a while after typing
    DelayedCall restoring_;
};

} // namespace vebo
