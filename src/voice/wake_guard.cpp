#include "voice/wake_guard.h"

#include <algorithm>

namespace vebo {

bool isWorn(const AudioOutput &output) {
    static constexpr std::array words{"airpods",    "headphone", "headset",      "cuffie",
                                      "auricolari", "earbuds",   "buds",         "beats",
                                      "wh-",        "wf-",       "quietcomfort", "qc ",
                                      "jabra",      "momentum",  "powerbeats"};
    const bool soundsWorn =
        output.isDetachable && std::ranges::any_of(words, [&](const char *word) {
            return output.name.contains(QLatin1StringView(word), Qt::CaseInsensitive);
        });
    return output.isHeadphones || soundsWorn;
}

bool WakeGuard::isMusicApp(const QString &program) {
    static constexpr std::array players{"vebo-player",
                                        "com.spotify.client",
                                        "com.tidal.desktop",
                                        "com.deezer",
                                        "com.amazon.music",
                                        "com.soundcloud",
                                        "com.qobuz",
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
    return !std::ranges::all_of(players, isMusicApp);
}

} // namespace vebo
