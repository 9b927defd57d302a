#include "language/music_mix.h"

#include "language/vocabulary/music.h"
#include "language/words.h"

namespace vebo::MusicMix {

std::optional<MusicMood> mood(const Words &words) {
    if (words.containsAnyOf(V::calmWords))
        return MusicMood::calm;
    if (words.holds(V::focusPhrases) || words.containsAnyOf(V::focusWords))
        return MusicMood::focus;
    if (words.containsAnyOf(V::energeticWords))
        return MusicMood::energetic;
    if (words.containsAnyOf(V::happyWords))
        return MusicMood::happy;
    return std::nullopt;
}

deed::PlayMix wish(const QString &text) {
    const Request request(text);
    return {mood(request.words()), request.words().containsAnyOf(V::favoriteWords)};
}

bool isVague(const Words &words) {
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], V::musicFillers) && !isOneOf(words[i], V::favoriteWords) &&
            !isOneOf(words[i], V::moodFillers) && !mood(words.from(i).first(1)))
            return false; // "The Happy Blues" is a title
    return true;
}

bool isVague(const QString &text) {
    return isVague(Request(text).words());
}

QString names(const QString &text) {
    const Request request(text);
    const Words words = request.words();
    QStringList kept;
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], V::musicFillers) && !isOneOf(words[i], V::favoriteWords) &&
            !isOneOf(words[i], V::artistWords))
            kept += words.word(i).toString();
    return kept.join(' ');
}

} // namespace vebo::MusicMix
