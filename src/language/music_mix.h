#pragma once

#include <optional>

#include <QString>

#include "model/deeds/values.h"

/// Whether words about music mean a song or a mood.
namespace vebo {

class Words;

namespace MusicMix {

/// "qualcosa di più calmo": calm.
std::optional<MusicMood> mood(const QString &text);
std::optional<MusicMood> mood(const Words &words);

/// "un po' di musica rilassante" asks for a mix of the user's library, "Vento del Nord" for a song.
bool isVague(const QString &text);
bool isVague(const Words &words);

/// Without the words that name nothing: "vento nord marta" for "Vento del Nord di Marta".
QString names(const QString &text);

} // namespace MusicMix
} // namespace vebo
