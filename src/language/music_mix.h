#pragma once

#include <optional>

#include <QString>

#include "model/deeds/music.h"

/// Whether words about music mean a song or a mood.
namespace vebo {

class Words;

namespace MusicMix {

/// "qualcosa di più calmo": calm.
std::optional<MusicMood> mood(const Words &words);

/// The mix that vague words ask for: "my favourites", "qualcosa di allegro".
deed::PlayMix wish(const QString &text);

/// "un po' di musica rilassante" asks for a mix of the user's library, "Vento del Nord" for a song.
bool isVague(const QString &text);
bool isVague(const Words &words);

/// Without the words that name nothing: "vento nord marta" for "Vento del Nord di Marta".
QString names(const QString &text);

} // namespace MusicMix
} // namespace vebo
