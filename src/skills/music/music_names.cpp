/*
 * Builds a set of simplified names from the tracks and tells whether spoken words match one of
 * them, exactly or nearly. The names and the spoken words go through the same `key`, without which
 * they couldn't be compared. The set is filled once in the constructor and then just read.
 */
#include "skills/music/music_names.h"

#include "language/edit_distance.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

namespace vebo {

/// Without case, spaces and a leading article.
static QString key(const QString &name) {
    QStringList words = TextNormalizer::words(name);
    // A name that is a single word keeps it even if it is an article, as its key would be empty
    // otherwise.
    if (words.size() > 1 && isOneOf(QStringView(words.first()), V::articles))
        words.removeFirst();
    return words.join(QString());
}

/// "Vento del Nord" of "Vento del Nord (Live)", "Yesterday" of "Yesterday - Remastered 2009".
static QString withoutNotes(const QString &title) {
    qsizetype end = title.size();
    // The earliest note cuts the title: "Song - Live (2009)" becomes "Song". One at the very start
    // is passed over, as nothing would remain.
    for (const char *note : {" (", " [", " - "})
        if (const qsizetype start = title.indexOf(note); start > 0)
            end = std::min(end, start);
    return title.first(end);
}

MusicNames::MusicNames(const Tracks &tracks) {
    QSet<QString> artists;
    for (const LibraryTrack &track : tracks) {
        for (const QString &name : {track.name, withoutNotes(track.name), track.album,
                                    withoutNotes(track.album), track.genre})
            names_ += key(name);
        artists += track.artist;
    }
    for (const QString &artist : artists) {
        names_ += key(artist);
        // Many are called by one of their names.
        const QStringList words = TextNormalizer::words(artist);
        // "Vento del Nord" adds "vento" and "nord". Shorter words are left out, since they would
        // match too much.
        for (const QString &word : {words.value(0), words.value(words.size() - 1)})
            if (word.size() >= 4)
                names_ += word;
    }
    // Tracks without an album or genre have added an empty key.
    names_.remove(QString());
}

bool MusicNames::hasMusic(const QString &said) const {
    constexpr double nearEnough = 0.85;
    const QString wanted = key(said);
    if (wanted.isEmpty() || names_.contains(wanted))
        return !wanted.isEmpty();
    const EditDistance distance(wanted);
    return std::ranges::any_of(names_, [&](const QString &name) {
        const auto [shorter, longer] = std::minmax(name.size(), wanted.size());
        // The lengths are compared first to spare the costlier distance: ten letters are measured
        // against names of 9 to 11.
        return double(shorter) >= nearEnough * double(longer) &&
               distance.similarityTo(name) >= nearEnough;
    });
}

} // namespace vebo
