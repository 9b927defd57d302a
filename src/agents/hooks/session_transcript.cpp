/*
 * Reads the tail of a session's file from its end backwards and judges by the newest message of
 * the user or the assistant.
 */
#include "agents/hooks/session_transcript.h"

#include <algorithm>

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>

namespace vebo::SessionTranscript {

bool endsInterrupted(const QString &path) {
    constexpr qint64 end = 65'536;
    QFile file(path);
    // A file shorter than the tail is read from its start.
    if (!file.open(QFile::ReadOnly) || !file.seek(std::max(file.size() - end, qint64(0))))
        return false;
    const QList<QByteArray> lines = file.readAll().split('\n');
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        // A line that the tail cuts in half parses to an empty object and is passed over.
        const QJsonObject entry = QJsonDocument::fromJson(*line).object();
        if (entry["type"] == "user" || entry["type"] == "assistant") // there are notes between them
            return entry["message"]["content"][0]["text"].toString().startsWith(
                "[Request interrupted by user");
    }
    return false;
}

} // namespace vebo::SessionTranscript
