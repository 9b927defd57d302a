#include "language/duration_parser.h"
#include "language/music_mix.h"
#include "language/rules/rules.h"
#include "language/vocabulary/music.h"
#include "language/vocabulary/time.h"

namespace vebo::rules {

/// "metti in ordine la scrivania", "play a game with me", "metti un tmer di 5 minuti"
static bool isSomethingElse(const Words &what) {
    const bool isTime = what.prefix(V::indefinite) && DurationParser::seconds(what.normalized());
    return isTime || what.isOneOf(V::notMusic) || what.prefix(V::notMusicStarts) ||
           what.containsAnyOf(V::notMusicWords);
}

/// "metti Vento del Nord su Spotify", "play some relaxing music"
Match musicCommand(const Words &core, const ParseContext & /*context*/) {
    if (const Words video = core.after(V::youtubePrefix)) // "metti su youtube …"
        return intent::YoutubeSearch{video.written()};
    const Words named = core.after(V::musicVerbs);
    if (!named)
        return std::nullopt;
    if (const Words video = named.before(V::youtubeSuffix))
        return intent::YoutubeSearch{video.written()};
    const Words withoutPlayer = named.before(V::musicSuffix);
    const Words what = withoutPlayer ? withoutPlayer : named;
    if (!withoutPlayer && isSomethingElse(what))
        return askBrains(core);
    if (what.isOneOf(V::anotherMix))
        return intent::PlayMix{std::nullopt};
    if (MusicMix::isVague(what))
        return intent::PlayMix{MusicMix::mood(what)};
    return intent::PlayMusic{what.written()};
}

} // namespace vebo::rules
