#pragma once

#include "platform/audio_use.h"

namespace vebo {

/// The microphone hears loudspeakers, but no headphones.
bool isWorn(const AudioOutput &output);

/// Tells music, which nobody takes for the wake word, from films and the like.
namespace WakeGuard {

bool isMusicApp(const QString &program);
/// One of these programs may well be talking.
bool hasSpeech(const QStringList &players);

} // namespace WakeGuard

} // namespace vebo
