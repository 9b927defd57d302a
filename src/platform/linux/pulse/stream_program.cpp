#include "platform/linux/pulse/stream_program.h"

#include <unistd.h>

#include <QHash>

namespace vebo {

/// What Vebo calls the programs that it tells apart.
static QString knownID(const QString &file) {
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
    return known.value(file.toLower());
}

QString property(const pa_proplist *properties, const char *name) {
    return QString::fromUtf8(pa_proplist_gets(properties, name));
}

StreamProgram::StreamProgram(const pa_proplist *stream)
    : process(property(stream, PA_PROP_APPLICATION_PROCESS_ID).toLongLong())
    , file(property(stream, PA_PROP_APPLICATION_PROCESS_BINARY))
    , id(knownID(file))
    , isKnown(!id.isEmpty()) {
    if (process == getpid())
        id.clear();
    else if (!isKnown)
        for (const QString &name :
             {property(stream, PA_PROP_APPLICATION_ID), file, QString("pid %1").arg(process)})
            id = id.isEmpty() ? name : id;
}

} // namespace vebo
