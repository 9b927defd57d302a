/*
 * Sorts programs by name into known music players and everything else, which counts as possibly
 * talking. One program outside the list is enough for hasSpeech.
 */
#include "voice/wake_guard.h"

#include <algorithm>

namespace vebo {

// Compares only the beginning, whatever the case, so "Spotify" also covers "spotify-client". A
// name with a prefix such as "org.kde." needs its own entry beside the bare one.
bool WakeGuard::isMusicApp(const QString &program) {
    static constexpr std::array players{"vebo-player",
                                        "Spotify",
                                        "Tidal",
                                        "Deezer",
                                        "org.gnome.rhythmbox",
                                        "org.gnome.music",
                                        "org.gnome.lollypop",
                                        "org.kde.elisa",
                                        "org.kde.amarok",
                                        "rhythmbox",
                                        "elisa",
                                        "amarok",
                                        "strawberry",
                                        "clementine",
                                        "audacious",
                                        "quodlibet",
                                        "deadbeef",
                                        "cmus",
                                        "mpd"};
    return std::ranges::any_of(players, [&](const char *player) {
        return program.startsWith(QLatin1StringView(player), Qt::CaseInsensitive);
    });
}

bool WakeGuard::hasSpeech(const QStringList &players) {
    // False for an empty list, as nothing is playing then. An empty name matches no player and so
    // counts as speech.
    return !std::ranges::all_of(players, isMusicApp);
}

} // namespace vebo
