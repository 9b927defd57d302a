#include "platform/linux/calendars/korganizer_file.h"

#include <QDir>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QUrl>

namespace vebo::KOrganizerFile {

namespace {

QString path() {
    static const QRegularExpression entry(R"((?m)^Path(?:\[\$e\])?=(.+)$)");
    const QDir settings(QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation));
    for (const QString &name : settings.entryList({"akonadi_ical_resource_*rc"}, QDir::Files)) {
        QFile file(settings.filePath(name));
        if (!file.open(QFile::ReadOnly))
            continue;
        QString named = entry.match(QString::fromUtf8(file.readAll())).captured(1).trimmed();
        named.replace("$HOME", QDir::homePath());
        const QString local = named.startsWith("file:") ? QUrl(named).toLocalFile() : named;
        if (QFile::exists(local))
            return local;
    }
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) +
           "/apps/korganizer/std.ics";
}

} // namespace

bool exists() {
    return QFile::exists(path());
}

std::optional<QByteArray> read() {
    QFile file(path());
    if (!file.open(QFile::ReadOnly))
        return std::nullopt;
    return file.readAll();
}

} // namespace vebo::KOrganizerFile
