#pragma once

#include "base/task.h"

namespace vebo {

class Assistant;

/// Each asks a part of Vebo something, as DEVELOPING.md tells, and writes what comes of it into a
/// file of the folder. Nothing is carried out, and nothing is said.
namespace SelfTests {

/// `value` is that of the test's variable.
using Test = Task<>(Assistant &assistant, QString value, QString folder);

Test routes, providers, localBrain, guide, scans, stream, art, music;

/// Logs how many playlists there are, and the first six.
Task<> logPlaylists();

} // namespace SelfTests
} // namespace vebo
