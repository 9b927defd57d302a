/*
 * Finds the one field of one track that fits the words best, then gathers the tracks that share
 * its value. bestMatch() tries the fields in a fixed order, and because Match keeps the earlier
 * field on a tie, that order is part of the result. A Match points into the library, which has to
 * outlive it unchanged.
 */
#include "skills/music/track_search.h"

#include "language/fuzzy_matcher.h"
#include "language/music_mix.h"
#include "language/words.h"

namespace vebo {

namespace {

// The least score that counts as found.
constexpr double nearEnough = 0.7;
// From here on, titles and albums aren't tried again together with their artists.
constexpr double certain = 0.9;

using Field = QString LibraryTrack::*;

/// The best so far. Of equal scores the field that was tried first holds, and there the shorter
/// text.
struct Match {
    double score = 0;
    Field field = nullptr;
    const LibraryTrack *track = nullptr;

    void consider(double itsScore, Field itsField, const LibraryTrack &other) {
        // The field is compared before the track is followed: at the start both are null, and a
        // score of 0 would otherwise equal the first one and read through a null pointer.
        const bool isShorter = itsScore == score && itsField == field &&
                               (other.*field).size() < (track->*field).size();
        if (itsScore > score || isShorter)
            *this = {itsScore, itsField, &other};
    }
};

constexpr V::Phrase albumWords[] = {"album", "albums", "disco", "disk", "record", "lp", "ep"};

/// The title, or the album, together with its artist.
void considerWithArtist(Match &best, const FuzzyMatcher::Query &names, Field field,
                        const Tracks &library) {
    // One string serves all tracks, as resize(0) keeps its memory. For a large library this spares
    // an allocation per track.
    for (QString both; const LibraryTrack &track : library) {
        both.resize(0);
        both.append(track.artist).append(' ').append(track.*field);
        best.consider(names.score(both), field, track);
    }
}

Match bestMatch(const QString &words, const Tracks &library, bool isAlbum) {
    const FuzzyMatcher::Query asSaid(words);
    const FuzzyMatcher::Query names(MusicMix::names(words));
    Match best;
    // Albums go first only when asked for. If none reaches 0.7 the search goes on through the
    // other fields, with the best album still in the running.
    if (isAlbum || Request(words).words().containsAnyOf(albumWords)) {
        for (const LibraryTrack &track : library)
            best.consider(names.score(track.album), &LibraryTrack::album, track);
        considerWithArtist(best, names, &LibraryTrack::album, library);
        if (best.score >= nearEnough)
            return best;
    }
    for (const LibraryTrack &track : library)
        best.consider(asSaid.score(track.name), &LibraryTrack::name, track);
    for (const Field group : {&LibraryTrack::artist, &LibraryTrack::album, &LibraryTrack::genre})
        for (QStringView last; const LibraryTrack &track : library)
            if (const QString &text = track.*group; std::exchange(last, text) != text)
                best.consider(std::max(asSaid.score(text), names.score(text)), group, track);
    // The score is asked before each field: if title and artist together reach 0.92, album and
    // artist aren't tried.
    for (const Field field : {&LibraryTrack::name, &LibraryTrack::album})
        if (best.score < certain)
            considerWithArtist(best, names, field, library);
    return best;
}

} // namespace

FoundTracks findTracks(const QString &query, const Tracks &library, bool isAlbum) {
    const Match best = bestMatch(query, library, isAlbum);
    // Also guards the pointers below, as a score of 0.7 or more means that a track was set.
    if (best.score < nearEnough)
        return {};
    FoundTracks found{.name = best.track->*best.field};
    if (best.field == &LibraryTrack::name) {
        found.tracks = {*best.track};
        return found;
    }
    const auto isSame = [&](const LibraryTrack &track, Field field) {
        return (track.*field).compare(best.track->*field, Qt::CaseInsensitive) == 0;
    };
    // Many artists have an album of the same name, and many albums several artists.
    const QString artist = MusicMix::names(best.track->artist);
    // If the words name the artist too, only that artist's album “Live” is meant. If they don't,
    // all tracks of albums called “Live” are taken, which keeps an album by several artists whole.
    const bool namesArtist = best.field == &LibraryTrack::album && !artist.isEmpty() &&
                             MusicMix::names(query).contains(artist);
    // Keeps the library's order. If all that match are damaged, the name is set but the list is
    // empty, so callers test the tracks.
    std::ranges::copy_if(library, std::back_inserter(found.tracks), [&](const auto &track) {
        return !track.isDamaged && isSame(track, best.field) &&
               (!namesArtist || isSame(track, &LibraryTrack::artist));
    });
    return found;
}

} // namespace vebo
