#pragma once

#include <QKeyCombination>

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// Presses keys as the user would; the window with the keyboard gets them.
class Keyboard {
public:
    static std::unique_ptr<Keyboard> ofSystem(Clock &clock);

    virtual ~Keyboard() = default;

    virtual Result<> press(QKeyCombination keys) = 0;
    /// Any text, key by key. No key stays down and the layout stays as it is, however the task
    /// ends.
    virtual Task<Result<>> type(QString text) = 0;
};

/// Whether a program has taken all keys for itself, as one with an open menu does. The window below
/// still says that it has the keyboard.
bool isKeyboardGrabbed();

} // namespace vebo
