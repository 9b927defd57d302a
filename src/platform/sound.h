#pragma once

#include <QByteArray>

#include "base/completion.h"
#include "base/error.h"

namespace vebo {

/// Plays what comes through `samples`, 16 bits each on one channel, until that is closed, and waits
/// until all of it has been heard. Dropping the task is silence at once.
Task<Result<>> playSound(Channel<QByteArray> samples, int samplesPerSecond);

} // namespace vebo
