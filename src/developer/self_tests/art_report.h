#pragma once

#include <QString>

#include "base/clock.h"

namespace vebo {

/// Has the subject drawn, and writes art-1.svg, art-1.png and art-1.excalidraw.json into the
/// folder. With VEBO_ARTTEST_FEEDBACK, the drawing as that changes it follows as art-2.
Task<> reportArt(Clock &clock, QString subject, QString folder);

} // namespace vebo
