/*
 * Works out which program a stream belongs to from what its property list says. The constructor
 * reads process and file, looks the file up in a fixed table, and falls back to other names when
 * the table lacks it. The application's own streams end up with an empty id.
 */
#include "platform/linux/pulse/stream_program.h"

#include <unistd.h>

#include <QHash>

namespace vebo {

/// What people call the programs whose files don't tell it.
static QString nameOf(const QString &file) {
    static const QHash<QString, QString> known{
        {"brave", "Brave"},
        {"chrome", "Chrome"},
        {"chromium", "Chromium"},
        {"ciscocollabhost", "Webex"},
        {"deezer", "Deezer"},
        {"discord", "Discord"},
        {"firefox", "Firefox"},
        {"firefox-bin", "Firefox"},
        {"firefox-esr", "Firefox"},
        {"msedge", "Edge"},
        {"skypeforlinux", "Skype"},
        {"slack", "Slack"},
        {"spotify", "Spotify"},
        {"teams", "Teams"},
        {"teams-for-linux", "Teams"},
        {"telegram", "Telegram"},
        {"telegram-desktop", "Telegram"},
        {"tidal-hifi", "Tidal"},
        {"zoom", "Zoom"},
    };
    // An unlisted file gives an empty string, which the constructor reads as "not known".
    return known.value(file.toLower());
}

// A missing property gives an empty string, because fromUtf8 turns null into one; a missing
// process number thus becomes 0.
QString property(const pa_proplist *properties, const char *name) {
    return QString::fromUtf8(pa_proplist_gets(properties, name));
}

StreamProgram::StreamProgram(const pa_proplist *stream)
    : process(property(stream, PA_PROP_APPLICATION_PROCESS_ID).toLongLong())
    , file(property(stream, PA_PROP_APPLICATION_PROCESS_BINARY))
    , id(nameOf(file))
    , isKnown(!id.isEmpty()) {
    // isKnown is already settled here and keeps telling whether the table had the file. Of the
    // fallbacks the first that isn't empty wins: process 4321 with neither identifier nor file
    // becomes "pid 4321".
    if (process == getpid())
        id.clear();
    else if (!isKnown)
        for (const QString &name :
             {property(stream, PA_PROP_APPLICATION_ID), file, QString("pid %1").arg(process)})
            id = id.isEmpty() ? name : id;
}

} // namespace vebo
