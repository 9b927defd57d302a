#include <algorithm>
#include <charconv>

#include "language/music_mix.h"
#include "language/rules/computer_rules.h"
#include "language/rules/rules.h"
#include "language/vocabulary/computer.h"
#include "language/vocabulary/music.h"
#include "language/vocabulary/system.h"

namespace vebo::rules {
namespace {

/// "30%", "trenta", "metà"; 0 to 100.
std::optional<int> number(std::string_view word) {
    if (beginsWithDigit(word)) {
        int level = 100; // stays when there are more digits than an int can hold
        std::from_chars(word.data(), word.data() + word.size(), level);
        return std::min(level, 100);
    }
    const int *level = meaningOf(word, V::numberWords);
    return level ? std::optional(*level) : std::nullopt;
}

/// The level in a request that says nothing but to set it.
std::optional<int> wantedLevel(const Words &words) {
    int place = 0;
    while (place < words.count() &&
           (isOneOf(words[place], V::levelLeads) || isOneOf(words[place], V::directionWords)))
        ++place;
    const Words lead = words.first(place);
    const bool isStep = lead.containsAnyOf(V::directionWords) && !lead.suffix(V::levelMarkers);
    if (place == words.count() || isStep || words.from(place + 1).skip(V::levelUnits))
        return std::nullopt;
    return number(words[place]);
}

/// What can be more or less, and how people say so.
struct Scale {
    V::Phrases more, less;
    V::Phrases signs; ///< one of them must be there
    V::Phrases fillers;
};

constexpr Scale loudness{V::louder, V::quieter, V::soundSigns, V::soundFillers};
constexpr Scale brightness{V::brighter, V::dimmer, V::brightnessSigns, V::brightnessFillers};

/// "alza un po' la musica", "make the screen a bit brighter": whether it is to be more.
std::optional<bool> wantsMore(const Words &words, const Scale &scale) {
    const bool isMore = words.holds(scale.more);
    if (isMore == words.holds(scale.less) || !words.holds(scale.signs))
        return std::nullopt;
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], scale.fillers) && !isOneOf(words[i], scale.signs) &&
            !isOneOf(words[i], scale.more) && !isOneOf(words[i], scale.less))
            return std::nullopt;
    return isMore;
}

Match soundCommand(const Words &core) {
    using Kind = VolumeChange::Kind;
    const Words slightly = core.before(V::slightly);
    const Words change = slightly ? slightly : core; // "turn it up a bit"
    if (change.isOneOf(V::volumeUp))
        return intent::Volume{{Kind::up}};
    if (change.isOneOf(V::volumeDown))
        return intent::Volume{{Kind::down}};
    if (core.isOneOf(V::mute))
        return intent::Volume{{Kind::mute}};
    if (core.isOneOf(V::unmute))
        return intent::Volume{{Kind::unmute}};
    if (containsPhrase(core.text(), "volume"))
        if (const auto level = wantedLevel(core))
            return intent::Volume{{Kind::set, *level}};
    if (const auto isLouder = wantsMore(core, loudness))
        return intent::Volume{{*isLouder ? Kind::up : Kind::down}};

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

bool asksForScreenshot(const Words &core) {
    constexpr int longest = 5; // in words; more of them talk about a screenshot
    return core.count() <= longest && !core.containsAnyOf(V::aboutScreenshots) &&
           (core.containsAnyOf(V::screenshotWords) || core.text().contains("screen shot") ||
            core.text().contains("cattura lo schermo"));
}

Match switchCommand(const Words &core) {
    if (core.isOneOf(V::lock))
        return intent::LockScreen{};
    if (core.isOneOf(V::sleepDisplay))
        return intent::SleepDisplay{};
    if (asksForScreenshot(core))
        return intent::Screenshot{};
    if (core.isOneOf(V::battery))
        return intent::Battery{};
    if (core.isOneOf(V::darkOn))
        return intent::DarkMode{true};
    if (core.isOneOf(V::darkOff))
        return intent::DarkMode{false};
    if (core.isOneOf(V::darkToggle))
        return intent::DarkMode{std::nullopt};
    if (core.isOneOf(V::brightUp))
        return intent::Brightness{true};
    if (core.isOneOf(V::brightDown))
        return intent::Brightness{false};
    if (const auto isBrighter = wantsMore(core, brightness))
        return intent::Brightness{*isBrighter};
    if (core.isOneOf(V::focusOn))
        return intent::Focus{true};
    return std::nullopt;
}

Match desktopCommand(const Words &core) {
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
    if (core.isOneOf(V::changeMix))
        return intent::PlayMix{std::nullopt};
    if (core.after(V::otherMoodPrefixes))
        if (const auto mood = MusicMix::mood(core))
            return intent::PlayMix{mood};
    return std::nullopt;
}

} // namespace

Match systemCommand(const Words &core, const ParseContext & /*context*/) {
    for (const auto command : {soundCommand, switchCommand, desktopCommand, mixCommand})
        if (Match match = command(core))
            return match;
    return std::nullopt;
}

} // namespace vebo::rules
