#pragma once

#include "platform/keyboard.h"

namespace vebo {

class X11Keyboard : public Keyboard {
public:
    Result<> press(QKeyCombination keys) override;
};

} // namespace vebo
