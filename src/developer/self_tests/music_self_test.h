#pragma once

#include "base/clock.h"

/// Tries the user's music folder without playing anything.
namespace vebo::MusicSelfTest {

/// Writes the size of the library and a mix of that mood into the folder's music-test.txt. Within
/// one hour it is the same mix.
Task<> writeMix(Clock &clock, QString mood, QString folder);

/// Logs how many playlists there are, and the first six.
Task<> logPlaylists();

} // namespace vebo::MusicSelfTest
