/*
 * Reads a session file's lines as JSON objects and tells the user's talk from what agents add to
 * it.
 */
#include "agents/sessions/session_lines.h"

#include <QJsonDocument>

namespace vebo::SessionLines {

QJsonObject next(QIODevice &file, qint64 longest) {
    return QJsonDocument::fromJson(file.readLine(longest)).object();
}

bool isTalk(const QJsonObject &line) {
    // A missing flag reads as false, so a line without any of them is talk.
    return !line["isSidechain"].toBool() && !line["isMeta"].toBool() &&
           !line["isCompactSummary"].toBool();
}

bool isNote(const QString &text) {
    return text.startsWith('<') || text.startsWith("[Request interrupted by user");
}

} // namespace vebo::SessionLines
