#pragma once

namespace vebo {

/// Whether a program has taken all keys for itself, as one with an open menu does. The window below
/// still says that it has the keyboard.
bool isKeyboardGrabbed();

} // namespace vebo
