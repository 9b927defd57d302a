#include "screen/guide/left_menu.h"

#include "platform/hot_key.h"
#include "platform/keyboard.h"

namespace vebo {

void LeftMenu::watch() {
    missedKeys_ = isKeyboardGrabbed() ? HotKey::watchMissed([this](std::function<void()> press) {
        closing_.start(close(std::move(press)));
    })
                                      : nullptr;
}

Task<> LeftMenu::close(std::function<void()> thenPress) {
    constexpr int mostLevels = 4;
    co_await clock_.pause(50ms); // the key is still down
    missedKeys_.reset();         // else its own Escape counts as the user's
    for (int level = 0; level < mostLevels && isKeyboardGrabbed(); ++level) {
        if (!keyboard_.press(Qt::Key_Escape))
            break;
        co_await clock_.pause(150ms);
    }
    thenPress();
}

} // namespace vebo
