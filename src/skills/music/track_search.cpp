#include "skills/music/track_search.h"

#include "language/fuzzy_matcher.h"
#include "language/music_mix.h"

namespace vebo {

namespace {

constexpr double nearEnough = 0.7;
constexpr double certain = 0.9;

using Field = QString LibraryTrack::*;

/// The best so far. Of equal scores the field that was tried first holds, and there the shorter
/// text.
struct Match {
    double score = 0;
    Field field = nullptr;
    const LibraryTrack *track = nullptr;

    void consider(double itsScore, Field itsField, const LibraryTrack &other) {
        const bool isShorter = itsScore == score && itsField == field &&
                               (other.*field).size() < (track->*field).size();
        if (itsScore > score || isShorter)
            *this = {itsScore, itsField, &other};
    }
};

Match bestMatch(const QString &words, const Tracks &library) {
    const FuzzyMatcher::Query asSaid(words);
    const FuzzyMatcher::Query names(MusicMix::names(words));
    Match best;
    for (const LibraryTrack &track : library)
        best.consider(asSaid.score(track.name), &LibraryTrack::name, track);
    for (const Field group : {&LibraryTrack::artist, &LibraryTrack::album, &LibraryTrack::genre})
        for (QStringView last; const LibraryTrack &track : library)
            if (const QString &text = track.*group; std::exchange(last, text) != text)
                best.consider(std::max(asSaid.score(text), names.score(text)), group, track);
    if (best.score >= certain)
        return best;
    for (QString both; const LibraryTrack &track : library) {
        both.resize(0);
        both.append(track.artist).append(' ').append(track.name);
        best.consider(names.score(both), &LibraryTrack::name, track);
    }
    return best;
}

} // namespace

FoundTracks findTracks(const QString &query, const Tracks &library) {
    const Match best = bestMatch(query, library);
    if (best.score < nearEnough)
        return {};
    FoundTracks found{.name = best.track->*best.field};
    if (best.field == &LibraryTrack::name)
        found.tracks = {*best.track};
    else
        std::ranges::copy_if(library, std::back_inserter(found.tracks), [&](const auto &track) {
            return !track.isDamaged &&
                   found.name.compare(track.*best.field, Qt::CaseInsensitive) == 0;
        });
    return found;
}

} // namespace vebo
