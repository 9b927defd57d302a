#pragma once

#include "screen/guide/guide_question.h"
#include "screen/guide/guide_voice.h"
#include "screen/guide/vision.h"

namespace vebo {

class BuddyController;
struct Perception;

/// What each kind of request about the screen works with.
struct GuideTools {
    Clock &clock;
    SkillIO &io;
    Perception &eyes;
    BuddyController &buddy;
    VisionBrains &brains;

    GuideVoice voice{io, clock};
    GuideQuestion question{voice, clock};
    Vision vision{brains, voice};
};

/// How long the marks of finished work stay on the screen.
inline constexpr milliseconds marksStay = 45s;

} // namespace vebo
