/*
 * Reads requests about favorites, the library, playlists and the queue into one music action.
 * parse() tries whole phrases first, then those that begin the request, and last those that stand
 * around a title. musicLibraryCommand() wraps what it finds.
 */
#include "language/rules/rules.h"
#include "language/vocabulary/music.h"

namespace vebo::rules {
namespace {

/// "crea una playlist di musica rilassante chiamata Sera"
std::optional<MusicAction> makePlaylist(const Words &words) {
    int named = 0;
    // What stands before the naming word is the query and what follows it the name: "di musica
    // rilassante chiamata Sera" has it at 3, so the query is "musica rilassante" and the name
    // "Sera". Without that word everything is the query.
    while (named < words.count() && !isOneOf(words[named], V::playlistNamed))
        ++named;
    Words query = words.first(named);
    if (query && isOneOf(query[0], V::playlistConnectors))
        query = query.from(1);
    const Words name = words.from(named + 1);
    // Either one is enough to make a playlist.
    if (!query && !name)
        return std::nullopt;
    return music::MakePlaylist{query.normalized(), unlessEmpty(name.normalized())};
}

/// The words between two phrases, as in "metti … in coda".
Words between(const Words &words, V::Phrase begin, V::Phrase end) {
    // Each phrase is passed as a list of one, and nothing comes back unless both are there.
    const Words rest = words.after({&begin, 1});
    return rest.before({&end, 1});
}

std::optional<MusicAction> parse(const Words &core) {
    if (core.isOneOf(V::favoriteOn))
        return music::Favorite{true};
    if (core.isOneOf(V::favoriteOff))
        return music::Favorite{false};
    if (core.isOneOf(V::saveToLibrary))
        return music::SaveToLibrary{};
    if (const Words playlist = core.after(V::playPlaylist))
        return music::PlayPlaylist{playlist.normalized()};
    if (const Words rest = core.after(V::makePlaylist))
        return makePlaylist(rest);
    if (const Words playlist = core.after(V::addToPlaylist))
        return music::AddToPlaylist{playlist.normalized()};
    // Stands before the plain queue, so that a request which fits both is played next.
    if (const Words what = core.after(V::enqueueNext))
        return music::Enqueue{what.normalized(), true};
    if (const Words what = core.after(V::enqueue))
        return music::Enqueue{what.normalized(), false};

    constexpr V::Phrase articles[] = {"my", "the"};
    // "play the jazz playlist" leaves "the jazz" and then "jazz".
    if (const Words playlist = between(core, "play", "playlist").skip(articles))
        return music::PlayPlaylist{playlist.normalized()};
    if (const Words what = between(core, "play", "next"))
        return music::Enqueue{what.normalized(), true};
    for (const auto &[begin, end] : V::enqueueAround)
        if (const Words what = between(core, begin, end))
            return music::Enqueue{what.normalized(), false};
    return std::nullopt;
}

} // namespace

Match musicLibraryCommand(const Words &core, const ParseContext & /*context*/) {
    if (auto action = parse(core))
        return intent::Music{*std::move(action)};
    return std::nullopt;
}

} // namespace vebo::rules
