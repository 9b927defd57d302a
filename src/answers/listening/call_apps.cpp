#include "answers/listening/call_apps.h"

#include <QHash>

namespace vebo {

static QString owner(const QString &program) {
    return program.left(program.indexOf(".helper", 0, Qt::CaseInsensitive));
}

std::optional<CallApp> CallApps::callApp(const QStringList &micUsers) {
    static const QHash<QString, QString> known{
        {"Cisco-Systems.Spark", "Webex"},
        {"com.brave.Browser", "Brave"},
        {"com.google.Chrome", "Chrome"},
        {"com.hnc.Discord", "Discord"},
        {"com.microsoft.Edge", "Edge"},
        {"com.microsoft.teams", "Teams"},
        {"com.microsoft.teams2", "Teams"},
        {"com.skype.skype", "Skype"},
        {"com.slack.Slack", "Slack"},
        {"desktop.WhatsApp", "WhatsApp"},
        {"net.whatsapp.WhatsApp", "WhatsApp"},
        {"org.chromium.Chromium", "Chromium"},
        {"org.mozilla.firefox", "Firefox"},
        {"ru.keepcoder.Telegram", "Telegram"},
        {"us.zoom.xos", "Zoom"},
    };
    for (const QString &user : micUsers)
        if (const QString program = owner(user); known.contains(program))
            return CallApp{program, known[program]};
    if (micUsers.isEmpty())
        return std::nullopt;
    return CallApp{owner(micUsers.first())};
}

} // namespace vebo
