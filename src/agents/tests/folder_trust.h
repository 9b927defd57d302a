#pragma once

#include <QDir>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>

namespace vebo {

/// As the user does who says yes to Claude's question about a folder, and to no other.
inline void trust(const QString &folder) {
    const QJsonObject yes{{"hasTrustDialogAccepted", true}};
    QFile file(QDir::homePath() + "/.claude.json");
    file.open(QFile::WriteOnly);
    file.write(
        QJsonDocument(QJsonObject{{"projects", QJsonObject{{QDir(folder).canonicalPath(), yes}}}})
            .toJson());
}

} // namespace vebo
