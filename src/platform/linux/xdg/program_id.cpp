/*
 * Gives programs one name each, from the name of their file and the identifier they bring along. A
 * table of known programs decides first, and its empty answer means "unknown" to both public
 * functions.
 */
#include "platform/linux/xdg/program_id.h"

#include <QHash>

namespace vebo {

namespace {

// Several files may lead to one identifier: firefox, firefox-bin and firefox-esr are the same
// program.
QString knownID(const QString &file) {
    static const QHash<QString, QString> known{
        {"brave", "com.brave.Browser"},
        {"chrome", "com.google.Chrome"},
        {"chromium", "org.chromium.Chromium"},
        {"ciscocollabhost", "Cisco-Systems.Spark"},
        {"deezer", "com.deezer.deezer-desktop"},
        {"discord", "com.hnc.Discord"},
        {"firefox", "org.mozilla.firefox"},
        {"firefox-bin", "org.mozilla.firefox"},
        {"firefox-esr", "org.mozilla.firefox"},
        {"msedge", "com.microsoft.Edge"},
        {"skypeforlinux", "com.skype.skype"},
        {"slack", "com.slack.Slack"},
        {"spotify", "com.spotify.client"},
        {"teams", "com.microsoft.teams2"},
        {"teams-for-linux", "com.microsoft.teams2"},
        {"telegram", "ru.keepcoder.Telegram"},
        {"telegram-desktop", "ru.keepcoder.Telegram"},
        {"tidal-hifi", "com.tidal.desktop"},
        {"zoom", "us.zoom.xos"},
    };
    // The keys must be in lower case, since the file's name is lowered before the search:
    // "Firefox" finds "firefox".
    return known.value(file.toLower());
}

} // namespace

QString programID(const QString &file, const QString &ownID) {
    const QString known = knownID(file);
    // The table wins over the program's own identifier, so a known program keeps one name however
    // it is packaged.
    return !known.isEmpty() ? known : !ownID.isEmpty() ? ownID : file;
}

bool isKnownProgram(const QString &file) {
    return !knownID(file).isEmpty();
}

} // namespace vebo
