#pragma once

#include <optional>

#include <QVariantList>

#include "model/values/voice_info.h"

/// The voices that the speech program offers, and which of them speaks by itself.
namespace vebo::VoiceCatalog {

/// Reads a listing with one voice a line: "Alice (Italian)  it_IT  # Ciao, mi chiamo Alice." Lines
/// of any other form are left out.
QList<VoiceInfo> parse(const QString &listing);

/// The voices of a language, sorted for display. "it", "it-IT" and "it_IT" are the same.
QList<VoiceInfo> filter(const QList<VoiceInfo> &voices, const QString &language);

/// The voice chosen for a language, in a list that alternates language codes and {"voiceId": …}.
std::optional<QString> voiceID(const QVariantList &selections, const QString &language);

/// The name in an identifier such as "com.example.voice.Alice".
std::optional<QString> systemVoiceLabel(const std::optional<QString> &voiceID);

} // namespace vebo::VoiceCatalog
