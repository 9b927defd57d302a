#pragma once

#include <QStringList>

/// Tells music, which nobody takes for the wake word, from films and the like.
namespace vebo::WakeGuard {

bool isMusicApp(const QString &program);
/// One of these programs may well be talking.
bool hasSpeech(const QStringList &players);

} // namespace vebo::WakeGuard
