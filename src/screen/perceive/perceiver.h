#pragma once

#include "base/clock.h"
#include "screen/perceive/screen_look.h"
#include "screen/perceive/seen_screen.h"

namespace vebo {

class ScreenStream;
struct Perception;

/// What a model is shown for one step: a list, and a picture with the same numbers.
struct LiveObservation {
    ScreenLook observation;
    SeenScreen screen; ///< as it was when the picture was taken
    QString jpegBase64;
    milliseconds time{}; ///< that all of it took
    milliseconds scanTime{};
    milliseconds ocrTime{};
};

namespace Perceiver {

/// Fails only without a picture: controls or text may be missing.
Task<Result<LiveObservation>> observe(Clock &clock, Perception &eyes, ScreenStream &stream,
                                      QString goal);

} // namespace Perceiver

} // namespace vebo
