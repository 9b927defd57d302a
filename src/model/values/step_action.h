#pragma once

namespace vebo {

/// What the user is to do at a place on the screen.
enum class StepAction { click, move, type, scroll, look };

} // namespace vebo
