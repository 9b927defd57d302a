#include "language/rules/rules.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/music.h"

namespace vebo::rules {

Match webCommand(const Words &core, const ParseContext & /*context*/) {
    if (const Words video = core.after(V::youtubePrefix))
        return intent::YoutubeSearch{video.written()};
    const Words query = core.after(V::searchPrefix);
    if (!query || query.holds(V::chainMarkers) || query.holds(V::ownPlaces) ||
        query.isOneOf(V::references))
        return std::nullopt;
    if (const Words video = query.before(V::youtubeSuffix))
        return intent::YoutubeSearch{video.written()};
    const Words withoutEngine = query.before(V::googleSuffix);
    return intent::WebSearch{(withoutEngine ? withoutEngine : query).written()};
}

} // namespace vebo::rules
