#pragma once

#include <functional>
#include <memory>

namespace vebo {

/// Tells, while the result is kept, of every press of the left mouse button outside Vebo's own
/// windows, and whether such a window gets the keyboard by that. A keyboard on the screen doesn't.
[[nodiscard]] std::shared_ptr<void>
watchPresses(std::function<void(bool getsKeyboard)> pressedElsewhere);

/// The same for every press of Return or Enter that goes to another program.
[[nodiscard]] std::shared_ptr<void> watchReturns(std::function<void()> pressed);

} // namespace vebo
