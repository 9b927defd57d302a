#pragma once

#include "platform/input_watch.h"

namespace vebo {

class X11InputWatch : public InputWatch {
public:
    std::shared_ptr<void> watch(Posted posted, std::function<void(UserInput)> call) override;
};

} // namespace vebo
