/*
 * Reads the session files that `claude` keeps as one JSON object a line, below .claude/projects in
 * the home folder. The three functions given to the SessionReader list the files, sum one up from
 * its beginning, and read one whole as a transcript. Apart from these, endsInterrupted() looks at
 * the end of a file alone, so its cost doesn't grow with the session.
 */
#include "agents/providers/claude/claude_sessions.h"

#include <algorithm>

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>

#include "agents/providers/coding_agent.h"
#include "agents/providers/permission_details.h"
#include "agents/providers/session_entries.h"
#include "agents/providers/session_lines.h"

namespace vebo {

namespace {

/// Whether a line is a part of the talk between the user and the agent. Others are for the agent
/// alone, or belong to a sub-agent.
bool isTalk(const QJsonObject &line) {
    return !line["isSidechain"].toBool() && !line["isMeta"].toBool() &&
           !line["isCompactSummary"].toBool();
}

void readUser(const QJsonValue &content, SessionEntries &entries) {
    // A string and a list of blocks both occur as content. For a string, toArray() is empty and
    // the loop below does nothing.
    if (content.isString())
        entries.addUser(content.toString());
    for (const QJsonValue block : content.toArray())
        if (block["type"] == "text")
            entries.addUser(block["text"].toString());
}

void readAssistant(const QJsonValue &content, SessionEntries &entries) {
    for (const QJsonValue block : content.toArray()) {
        if (block["type"] == "text") {
            entries.addAssistant(block["text"].toString());
        } else if (block["type"] == "tool_use") {
            const QString tool = block["name"].toString("Tool");
            entries.addTool(
                {tool, PermissionDetails::claude(tool, block["input"].toObject(), {}).summary});
        }
    }
}

// Goes exactly one level deep: files directly in a project's folder count, those in folders
// further down don't. Hidden names are asked for, as Qt leaves them out otherwise.
QFileInfoList files(const QString &home) {
    QFileInfoList files;
    const QDir projects(home + "/.claude/projects");
    for (const QString &project :
         projects.entryList(QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot))
        files +=
            QDir(projects.filePath(project)).entryInfoList({"*.jsonl"}, QDir::Files | QDir::Hidden);
    return files;
}

// Reads no further than it must: it stops once both folder and title are known. A session without
// a folder gives no summary, while one without a title gets an empty title.
std::optional<SessionSummary> summary(QIODevice &file, const QString &path) {
    std::optional<QString> folder, title;
    while (const auto line = SessionLines::nextOfBeginning(file)) {
        // Lines of a sub-agent count for neither value. Other lines that aren't talk may still
        // tell the folder, so isTalk() is asked for the title alone.
        if ((*line)["isSidechain"].toBool())
            continue;
        if (!folder && (*line)["cwd"].isString())
            folder = (*line)["cwd"].toString();
        if (!title && (*line)["type"] == "user" && isTalk(*line))
            title = SessionLines::title((*line)["message"].toObject()["content"]);
        if (folder && title)
            break;
    }
    if (!folder)
        return {};
    return SessionSummary{.id = QFileInfo(path).completeBaseName(),
                          .cwd = *folder,
                          .title = title.value_or(QString())};
}

SessionTranscript transcript(QIODevice &file) {
    std::optional<QString> title;
    SessionEntries entries;
    while (!file.atEnd()) {
        const QJsonObject line = SessionLines::next(file);
        const QString type = line["type"].toString();
        // The last custom title wins, and it replaces a summary too. With summary "A", custom
        // title "B", summary "C", the title stays "B". Both kinds are looked at before the check
        // for talk, so that it can't hide them.
        if (const QString name = line["customTitle"].toString();
            type == "custom-title" && !name.isEmpty())
            title = name;
        if (const QString summary = line["summary"].toString();
            type == "summary" && !title && !summary.isEmpty())
            title = summary;
        if (!isTalk(line))
            continue;
        const QJsonValue content = line["message"].toObject()["content"];
        if (type == "user")
            readUser(content, entries);
        else if (type == "assistant")
            readAssistant(content, entries);
    }
    return {title, entries.list()};
}

} // namespace

bool ClaudeSessions::endsInterrupted(const QString &path) {
    // A file of 100,000 bytes is read from byte 34,464 on. The first piece is then mostly a cut
    // line, which doesn't parse, gives an empty object and is passed over, as does the empty piece
    // after the last newline. If no whole user or assistant entry lies within this end, the answer
    // is false.
    constexpr qint64 end = 65'536;
    QFile file(path);
    if (!file.open(QFile::ReadOnly) || !file.seek(std::max(file.size() - end, qint64(0))))
        return false;
    const QList<QByteArray> lines = file.readAll().split('\n');
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        const QJsonObject entry = QJsonDocument::fromJson(*line).object();
        if (entry["type"] == "user" || entry["type"] == "assistant") // there are notes between them
            return entry["message"]["content"][0]["text"].toString().startsWith(
                "[Request interrupted by user");
    }
    return false;
}

template <>
SessionReader sessionReader<AITarget::claudeCode>() {
    return {files, summary, transcript};
}

} // namespace vebo
