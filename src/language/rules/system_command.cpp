/*
 * Controls the computer itself: media keys, screenshots, settings, browser, folders and windows,
 * and the choice of a music mix. Three groups of checks are tried in turn, and the first match
 * ends the search. Many of them want the whole request to equal a known phrase, so that a longer
 * sentence with the same words isn't taken for a command.
 */
#include "language/music_mix.h"
#include "language/rules/computer_rules.h"
#include "language/rules/rules.h"
#include "language/vocabulary/computer.h"
#include "language/vocabulary/music.h"
#include "language/vocabulary/system.h"

namespace vebo::rules {
namespace {

// Compares the whole request, so "pause" with anything more behind it than a listed phrase holds
// presses no key.
Match mediaKey(const Words &core) {
    if (core.isOneOf(V::pause))
        return intent::Media{MediaKey::pause};
    if (core.isOneOf(V::resume))
        return intent::Media{MediaKey::play};
    if (core.isOneOf(V::playPause))
        return intent::Media{MediaKey::playPause};
    if (core.isOneOf(V::nextTrack))
        return intent::Media{MediaKey::next};
    if (core.isOneOf(V::previousTrack))
        return intent::Media{MediaKey::previous};
    if (core.isOneOf(V::restartTrack))
        return intent::Media{MediaKey::restart};
    return std::nullopt;
}

// The word may stand anywhere, so the length and the words for talking about screenshots keep
// questions out: at six words a request is no longer a command.
bool asksForScreenshot(const Words &core) {
    constexpr int longest = 5; // in words; more of them talk about a screenshot
    return core.count() <= longest && !core.containsAnyOf(V::aboutScreenshots) &&
           (core.containsAnyOf(V::screenshotWords) || core.text().contains("screen shot") ||
            core.text().contains("cattura lo schermo"));
}

Match desktopCommand(const Words &core) {
    // The order matters where a request fits several: a settings page is preferred to a browser
    // action, and a folder to a window action.
    if (asksForScreenshot(core))
        return intent::Screenshot{};
    if (const auto page = ComputerRules::settingsPane(core))
        return intent::SettingsPane{*page};
    if (const auto action = ComputerRules::browser(core))
        return intent::Browser{*action};
    if (core.isOneOf(V::newFolder))
        return intent::NewFolder{};
    if (core.isOneOf(V::lastDownload))
        return intent::LastDownload{};
    if (const auto folder = ComputerRules::folder(core))
        return intent::OpenFolder{*folder};
    if (const auto action = ComputerRules::window(core))
        return intent::Window{*action};
    return std::nullopt;
}

/// "qualcosa di più calmo"
Match mixCommand(const Words &core) {
    // No mood means just a different mix.
    if (core.isOneOf(V::changeMix))
        return intent::PlayMix{std::nullopt};
    // Something must follow the prefix, but the mood is read from the whole request. An unknown
    // mood gives no match, since an empty one would ask for any mix.
    if (core.after(V::otherMoodPrefixes))
        if (const auto mood = MusicMix::mood(core))
            return intent::PlayMix{mood};
    return std::nullopt;
}

} // namespace

Match systemCommand(const Words &core, const ParseContext & /*context*/) {
    // The three share one signature, without the context, so that one loop can try them.
    for (const auto command : {mediaKey, desktopCommand, mixCommand})
        if (Match match = command(core))
            return match;
    return std::nullopt;
}

} // namespace vebo::rules
