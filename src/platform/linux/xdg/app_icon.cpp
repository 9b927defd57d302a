#include "platform/app_icon.h"

#include <QFile>

namespace vebo {

QIcon appIcon(const QString &desktopFile) {
    QFile file(desktopFile);
    if (!file.open(QFile::ReadOnly))
        return {};
    const QByteArray key = "Icon=";
    while (!file.atEnd()) {
        const QByteArray line = file.readLine().trimmed();
        if (!line.startsWith(key))
            continue;
        const QString name = QString::fromUtf8(line.sliced(key.size()));
        return name.startsWith('/') ? QIcon(name) : QIcon::fromTheme(name);
    }
    return {};
}

} // namespace vebo
