#pragma once

#include <QString>

#include "base/clock.h"

namespace vebo {

struct Perception;

/// Every 4 seconds, lists the front program's controls for this question into uiscan-0.txt,
/// uiscan-1.txt … of the folder.
Task<> reportScans(Clock &clock, Perception &perception, QString question, QString folder);

/// Writes into streamtest.txt how long the first frame takes, and what is made of a still screen.
Task<> reportStream(Clock &clock, Perception &perception, QString folder);

} // namespace vebo
