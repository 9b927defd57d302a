/*
 * Draws a random mix in which some tracks are likelier than others. Each genre is first judged
 * against the mood by the words it contains; that verdict, favourites and plays then become a
 * weight for each track. The drawing takes tracks out one by one until the count is reached or
 * none is left, and depends on nothing but the arguments.
 */
#include "skills/music/mix_builder.h"

#include <random>

#include <QHash>

#include "language/text_normalizer.h"

namespace vebo::MusicMix {

namespace {

enum class Fit { fits, neutral, clashes };

MusicMood moodOf(int hour) {
    using enum MusicMood;
    return hour < 6 ? calm : hour < 12 ? happy : hour < 18 ? focus : hour < 22 ? energetic : calm;
}

Fit fitOf(const QString &genre, MusicMood mood) {
    using enum MusicMood;
    static const QMap<MusicMood, QStringList> genres{
        {calm, {"ambient", "classic", "jazz", "acoustic", "soundtrack"}},
        {energetic, {"rock", "dance", "electr", "metal", "hip hop"}},
        {focus, {"classic", "instrumental", "ambient", "piano"}},
        {happy, {"pop", "funk", "soul", "disco", "reggae"}},
    };
    const QString normal = TextNormalizer::normalize(genre);
    const auto isOf = [&](MusicMood other) {
        return std::ranges::any_of(genres[other],
                                   [&](const QString &part) { return normal.contains(part); });
    };
    if (mood == calm || mood == focus) // "Classic Rock" is not quiet
        return isOf(energetic) ? Fit::clashes
               : isOf(mood)    ? Fit::fits
               : isOf(happy)   ? Fit::clashes
                               : Fit::neutral;
    // Here the mood's own words are looked for first, so "Pop Rock" fits happy, and a mix such as
    // "Jazz Dance" fits energetic although jazz is calm.
    return isOf(mood) ? Fit::fits : isOf(calm) || isOf(focus) ? Fit::clashes : Fit::neutral;
}

} // namespace

Tracks build(Tracks tracks, std::optional<MusicMood> mood, int hour, int count, quint64 seed) {
    tracks.removeIf([](const LibraryTrack &track) { return track.isDamaged; });
    // The draw picks positions, so the same seed gives the same mix only if the order is the same.
    if (!std::ranges::is_sorted(tracks, {}, &LibraryTrack::id))
        std::ranges::sort(tracks, {}, &LibraryTrack::id);

    QHash<QString, Fit> fits;
    for (const LibraryTrack &track : tracks)
        if (!fits.contains(track.genre))
            fits[track.genre] = fitOf(track.genre, mood.value_or(moodOf(hour)));
    const auto clashes = [&](const auto &track) { return fits[track.genre] == Fit::clashes; };
    // If all tracks clash they stay, since otherwise the mix would be empty.
    if (mood && !std::ranges::all_of(tracks, clashes))
        tracks.removeIf(clashes);

    std::vector<quint64> weights;
    // From 10 for a plain track to 90 for a fitting favourite with 20 or more plays, so each can
    // be drawn.
    for (const LibraryTrack &track : tracks)
        weights.push_back(10 + (fits[track.genre] == Fit::fits ? 40 : 0) +
                          (track.favorited ? 20 : 0) + quint64(std::min(track.plays, 20)));

    // Plain arithmetic, as the standard distributions differ from library to library.
    std::mt19937_64 random(seed);
    quint64 total = std::reduce(weights.begin(), weights.end());
    Tracks mix;
    // With weights 10, 50 and 30, a rest of 65 becomes 55, then 5, and takes the third track. Its
    // weight turns 0, which the inner loop steps over from then on, and the total drops to 60. At
    // 0 the loop must end, as the remainder would divide by zero.
    while (total > 0 && mix.size() < count) {
        size_t drawn = 0;
        for (quint64 rest = random() % total; rest >= weights[drawn]; ++drawn)
            rest -= weights[drawn];
        total -= std::exchange(weights[drawn], 0);
        mix += tracks[qsizetype(drawn)];
    }
    return mix;
}

} // namespace vebo::MusicMix
