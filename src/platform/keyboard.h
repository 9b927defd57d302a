#pragma once

#include <QKeyCombination>

#include "base/error.h"

namespace vebo {

/// Presses keys as the user would; the window with the keyboard gets them.
class Keyboard {
public:
    virtual ~Keyboard() = default;

    virtual Result<> press(QKeyCombination keys) = 0;
};

} // namespace vebo
