/*
 * Finds and reads the sessions that `gemini` keeps below a home folder. The three functions leave
 * together as a SessionReader: one lists the files, one takes identifier, folder and title from a
 * file's beginning, and one makes the entries of a transcript. None of them keeps anything between
 * calls, but the last two read on from where the file stands.
 */
#include <QDir>
#include <QJsonArray>

#include "agents/providers/coding_agent.h"
#include "agents/providers/gemini/gemini_stream_parser.h"
#include "agents/providers/session_entries.h"
#include "agents/providers/session_lines.h"
#include "base/content_of.h"

namespace vebo {

namespace {

/// It keeps a project's sessions in a folder beside one with this file.
QString projectOf(const QString &path) {
    // For `tmp/x/chats/session-1.jsonl` this reads `tmp/x/.project_root`. Trimming takes off a
    // line break at its end, which would otherwise become a part of the folder's name.
    const QDir folder = QFileInfo(path).dir();
    return QString::fromUtf8(contentOf(folder.filePath("../.project_root"))).trimmed();
}

QFileInfoList files(const QString &home) {
    QFileInfoList files;
    const QDir projects(home + "/.gemini/tmp");
    // A project without a `chats` folder adds nothing, as the list of a missing folder is empty.
    for (const QString &project : projects.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        files += QDir(projects.filePath(project + "/chats"))
                     .entryInfoList({"session-*.jsonl"}, QDir::Files);
    return files;
}

std::optional<SessionSummary> summary(QIODevice &file, const QString &path) {
    // This line has to be read before the title is looked for, since firstTitle() goes on from the
    // line after it. If there is none, the identifier stays empty, and SessionStore drops such a
    // session.
    const QJsonObject first = SessionLines::nextOfBeginning(file).value_or(QJsonObject());
    const QString folder = projectOf(path);
    if (first["kind"] == "subagent" || folder.isEmpty())
        return {};
    const auto titleOf = [](const QJsonObject &line) {
        return line["type"] == "user" ? SessionLines::title(line["content"]) : std::nullopt;
    };
    return SessionSummary{.id = first["sessionId"].toString(),
                          .cwd = folder,
                          .title = SessionLines::firstTitle(file, titleOf)};
}

/// A message is written anew, under its old identifier, whenever something was added to it.
SessionTranscript transcript(QIODevice &file) {
    // Messages stay in the order in which they first appeared, and `places` has the index of each
    // identifier. Lines a, b and then a again give two messages: the newer a, then b.
    QList<QJsonObject> messages;
    QHash<QString, qsizetype> places;
    while (!file.atEnd()) {
        const QJsonObject line = SessionLines::next(file);
        const QString id = line["id"].toString();
        // Lines that hold no object come out empty and are passed over here too.
        if (id.isEmpty())
            continue;
        if (const auto place = places.constFind(id); place != places.cend()) {
            messages[*place] = line;
        } else {
            places[id] = messages.size();
            messages += line;
        }
    }
    SessionEntries entries;
    for (const QJsonObject &message : messages) {
        if (message["type"] == "user")
            entries.addUser(SessionLines::text(message["content"]));
        else if (message["type"] == "gemini")
            entries.addAssistant(SessionLines::text(message["content"]));
        // The tools follow the text of their own message, so text, tools and text of one message
        // after another keep their order.
        for (const QJsonValue call : message["toolCalls"].toArray()) {
            const ai::Tool tool = GeminiStreamParser::tool(call["name"], call["args"]);
            entries.addTool({tool.name, tool.detail});
        }
    }
    return {std::nullopt, entries.list()};
}

} // namespace

template <>
SessionReader sessionReader<AITarget::gemini>() {
    return {files, summary, transcript};
}

} // namespace vebo
