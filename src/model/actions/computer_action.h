#pragma once

namespace vebo {

/// What can be asked of the computer itself.
enum class ComputerAction {
    battery,
    darkModeOn,
    darkModeOff,
    brightnessUp,
    brightnessDown,
    wifiOn,
    wifiOff,
};

} // namespace vebo
