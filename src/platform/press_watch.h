#pragma once

#include <functional>
#include <memory>

namespace vebo {

/// Tells, while it exists, of every press of the left mouse button outside Vebo's own windows.
class PressWatch {
public:
    explicit PressWatch(std::function<void()> pressedElsewhere);
    ~PressWatch();

private:
    class Filter;
    std::unique_ptr<Filter> filter_;
};

} // namespace vebo
