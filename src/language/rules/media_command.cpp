#include "language/rules/rules.h"
#include "language/vocabulary/system.h"
#include "language/vocabulary/time.h"

namespace vebo::rules {
namespace {

/// What the words ask for, the strongest first: "play the last song again" goes back.
constexpr std::pair<V::Phrases, MediaKey> kinds[] = {
    {V::forwardWords, MediaKey::next},  {V::backwardWords, MediaKey::previous},
    {V::againWords, MediaKey::restart}, {V::pauseWords, MediaKey::pause},
    {V::resumeWords, MediaKey::play},
};

bool isMediaWord(std::string_view word) {
    return isOneOf(word, V::playedWords) || isOneOf(word, V::mediaFillers) ||
           std::ranges::any_of(kinds, [&](const auto &kind) { return isOneOf(word, kind.first); });
}

} // namespace

/// "metti in pausa la musica", "vai avanti al prossimo brano"
Match mediaCommand(const Words &core, const ParseContext & /*context*/) {
    if (!core.containsAnyOf(V::playedWords))
        return std::nullopt;
    if (core.containsAnyOf(V::thisWords) && core.containsAnyOf(V::forwardWords))
        return std::nullopt; // "play this song next" skips nothing
    if (core.containsAnyOf(V::pauseWords) && core.containsAnyOf(V::resumeWords))
        return std::nullopt; // "riprendi la musica in pausa", "keep the music on pause"
    for (int i = 0; i < core.count(); ++i)
        if (!isMediaWord(core[i]))
            return std::nullopt;
    for (const auto &[words, key] : kinds)
        if (core.containsAnyOf(words))
            return intent::Media{key};
    return std::nullopt;
}

} // namespace vebo::rules
