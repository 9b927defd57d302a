#pragma once

#include <functional>
#include <memory>

namespace vebo {

/// Tells, while it exists, of every press of the left mouse button outside Vebo's own windows, and
/// whether such a window gets the keyboard by that. A keyboard on the screen doesn't.
class PressWatch {
public:
    explicit PressWatch(std::function<void(bool getsKeyboard)> pressedElsewhere);
    ~PressWatch();

private:
    class Filter;
    std::unique_ptr<Filter> filter_;
};

} // namespace vebo
