#pragma once

#include <functional>
#include <memory>

namespace vebo {

class RawInput;

/// Tells, while it exists, of every press of Return or Enter that goes to another program.
class ReturnWatch {
public:
    explicit ReturnWatch(std::function<void()> pressed);
    ~ReturnWatch();

private:
    std::unique_ptr<RawInput> input_;
};

} // namespace vebo
