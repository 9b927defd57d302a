/*
 * Finds which switchable thing a few words name and makes the intent that turns it on or off. The
 * table pairs names with a function from on or off to an intent, and both public functions search
 * it through named, so they agree on what counts as a switch. A thing can pass isOne and still get
 * no intent from turn, as the screen does for "on".
 */
#include "language/sentences/switches.h"

#include "language/sentences/patterns.h"

namespace vebo::sentences::Switches {

namespace {

struct Switch {
    std::string_view names;
    std::optional<Intent> (*turn)(bool on);
};

template <typename Case>
std::optional<Intent> turned(bool on) {
    return Case{on};
}

// Two rows invert the flag because their intent is about the opposite: light theme on gives
// DarkMode{false}, voice on gives MuteVoice{false}.
constexpr Switch table[] = {
    {"[la|il|my|the] [rete] (wifi|wi fi|wireless)", turned<intent::Wifi>},
    {"[il|my|the] bluetooth", turned<intent::Bluetooth>},
    {"[la|il] [modalita] (non disturbare|concentrazione|full immersion)|"
     "(do not disturb|don t disturb|focus) [mode]",
     turned<intent::Focus>},
    {"[la|il] (modalita|tema) (scura|scuro|notte|notturna)|[the] (dark|night) (mode|theme)",
     turned<intent::DarkMode>},
    {"[la|il] (modalita|tema) (chiara|chiaro)|[the] light (mode|theme)",
     [](bool on) -> std::optional<Intent> { return intent::DarkMode{!on}; }},
    {"[la|lo] [modalita] (stealth|invisibile)|stealth [mode]", turned<intent::Stealth>},
    {"[il] [tuo] microfono|[the|your] (mic|microphone)", turned<intent::WakeWord>},
    {"[la] [tua] voce|[the|your] voice",
     [](bool on) -> std::optional<Intent> { return intent::MuteVoice{!on}; }},
    {"[lo|il] (schermo|display|monitor)|[the|my] (screen|display|monitor)",
     [](bool on) { return on ? std::nullopt : std::optional<Intent>(intent::SleepDisplay{}); }},
};

const Switch *named(const Words &words) {
    // Built once, at the first call. A pattern's number is its row's index in the table, which is
    // how a match leads back to its Switch; the two must keep the same order.
    static const Patterns names = [] {
        Patterns patterns;
        for (int i = 0; const Switch &one : table)
            patterns.add(one.names, i++);
        return patterns;
    }();
    const Switch *found = nullptr;
    names.match(words, {}, [&](int number, const Found &) { return found = &table[number]; });
    return found;
}

} // namespace

bool isOne(const Words &words) {
    return named(words);
}

std::optional<Intent> turn(const Words &name, bool on) {
    const Switch *const meant = named(name);
    return meant ? meant->turn(on) : std::nullopt;
}

} // namespace vebo::sentences::Switches
