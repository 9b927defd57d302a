#pragma once

#include "base/enum_names.h"

namespace vebo {

/// What kind of request it is. It decides which online brains are asked, and how long an answer
/// may be and take.
enum class Lane {
    quick,    ///< a short spoken exchange
    vision,   ///< with a picture of the screen
    think,    ///< code, or several steps
    longText, ///< with a long text to work on
};

inline QString laneName(Lane lane) {
    return lane == Lane::longText ? QString("long") : enumName(lane);
}

} // namespace vebo
