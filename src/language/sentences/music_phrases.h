#pragma once

#include "language/intent_parser.h"
#include "language/words.h"

/// What people call music, songs and artists: free words that are checked by what they say.
namespace vebo::sentences {

bool isKnownMusic(const Words &words, const ParseContext &context);
/// With a sign that it is music: a genre, "songs", "by".
bool isSomeMusic(const Words &words, const ParseContext &context);
/// With its artist, after a verb that is said of nothing but sound: "Vento del Nord di Marta".
bool isWork(const Words &words, const ParseContext &context);
bool isGenre(const Words &words, const ParseContext &context);
bool isMood(const Words &words, const ParseContext &context);
bool isPlaylist(const Words &words, const ParseContext &context);
/// Of somebody or something that can be played, where nothing else says that it is a name: no
/// description ("old", "1990s") and no other recording ("the podcast").
bool isArtist(const Words &words, const ParseContext &context);
/// Of a song or an artist: "the one that goes like this" is none.
bool isName(const Words &words, const ParseContext &context);

} // namespace vebo::sentences
