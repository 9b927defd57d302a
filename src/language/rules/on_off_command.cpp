/*
 * Turns a request to switch something on or off into an intent. The direction comes from the words
 * of the request; those words and the fillers are then stripped from both ends, and what is left
 * must equal one of the names in a table. The entry found there builds the intent for that
 * direction.
 */
#include "language/rules/rules.h"
#include "language/vocabulary/switches.h"

namespace vebo::rules {
namespace {

struct Switch {
    V::Phrases names;
    // Gets the direction as it was spoken, so an entry whose setting runs the other way negates
    // it: light mode on becomes dark mode off.
    Match (*turn)(bool on);
};

// The display can only be put to sleep here: switched on, its entry gives an empty match, and so
// does the whole rule.
constexpr Switch switches[] = {
    {V::wifi, [](bool on) -> Match { return intent::Wifi{on}; }},
    {V::bluetooth, [](bool on) -> Match { return intent::Bluetooth{on}; }},
    {V::doNotDisturb, [](bool on) -> Match { return intent::Focus{on}; }},
    {V::darkMode, [](bool on) -> Match { return intent::DarkMode{on}; }},
    {V::lightMode, [](bool on) -> Match { return intent::DarkMode{!on}; }},
    {V::stealth, [](bool on) -> Match { return intent::Stealth{on}; }},
    {V::microphone, [](bool on) -> Match { return intent::WakeWord{on}; }},
    {V::ownVoice, [](bool on) -> Match { return intent::MuteVoice{!on}; }},
    {V::sound,
     [](bool on) -> Match {
         return intent::Volume{{on ? VolumeChange::Kind::unmute : VolumeChange::Kind::mute}};
     }},
    {V::display, [](bool on) { return on ? Match() : intent::SleepDisplay{}; }},
};

bool isAboutSwitching(std::string_view word) {
    return isOneOf(word, V::onWords) || isOneOf(word, V::offWords) ||
           isOneOf(word, V::switchFillers);
}

} // namespace

/// "turn the wifi back on", "riaccendi il Bluetooth", but not "turn off the wifi in an hour"
Match onOffCommand(const Words &core, const ParseContext & /*context*/) {
    const bool on = core.containsAnyOf(V::onWords);
    // Equal when neither direction is said or when both are; then there is none to act on.
    if (on == core.containsAnyOf(V::offWords))
        return std::nullopt;
    Words named = core;
    // Only the ends are stripped. Any other word that stays keeps the rest from equalling a name,
    // so a request that says more is left alone.
    while (named && isAboutSwitching(named[0]))
        named = named.from(1);
    while (named && isAboutSwitching(named[named.count() - 1]))
        named = named.first(named.count() - 1);
    for (const Switch &one : switches)
        if (named.isOneOf(one.names))
            return one.turn(on);
    return std::nullopt;
}

} // namespace vebo::rules
