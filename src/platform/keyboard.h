#pragma once

#include <QKeyCombination>

#include "base/error.h"
#include "base/task.h"

namespace vebo {

/// Presses keys as the user would; the window with the keyboard gets them.
class Keyboard {
public:
    virtual ~Keyboard() = default;

    virtual Result<> press(QKeyCombination keys) = 0;
    /// Any text, key by key. No key stays down and the layout stays as it is, however the task
    /// ends.
    virtual Task<Result<>> type(QString text) = 0;
};

} // namespace vebo
