/*
 * Finds the session files that Codex keeps in the user's home and reads them for a list or a full
 * transcript. files(), summary() and transcript() are handed out together as the SessionReader at
 * the end. summary() needs only the beginning of a file, while transcript() goes through all of
 * it. The files come in two forms, read by readItem() and readEvent(); a file can hold both, and
 * then only the items count.
 */
#include <QDirIterator>
#include <QJsonArray>

#include "agents/providers/codex/codex_rpc.h"
#include "agents/providers/codex/codex_stream_parser.h"
#include "agents/providers/coding_agent.h"
#include "agents/providers/session_entries.h"
#include "agents/providers/session_lines.h"
#include "base/json.h"

namespace vebo {

namespace {

// A prompt of the user can stand in either of two kinds of line. Any other line gives nothing,
// which tells the search for a title to look further.
std::optional<QString> titleOf(const QJsonObject &line) {
    const QJsonObject payload = line["payload"].toObject();
    if (line["type"] == "response_item" && payload["type"] == "message" &&
        payload["role"] == "user")
        return SessionLines::title(payload["content"]);
    if (line["type"] == "event_msg" && payload["type"] == "user_message")
        return SessionLines::title(payload["message"]);
    return {};
}

/// The command without the shell around it.
QString commandOf(const QJsonValue &command) {
    // In a list such as ["bash", "-lc", "ls"] the last word is the command itself. A plain string
    // is used whole.
    const QJsonArray words = command.toArray();
    return CodexStreamParser::unwrapShell(words.isEmpty() ? command.toString()
                                                          : words.last().toString());
}

QStringList pathsOf(const QJsonValue &changes) {
    // The changes are either an object with the paths as keys or a list of objects with a "path".
    // The conversion that doesn't fit gives an empty result, so both can be tried in turn.
    QStringList paths = changes.toObject().keys();
    for (const QJsonValue change : changes.toArray())
        if (const auto path = Json::text(change["path"]))
            paths += *path;
    return paths;
}

void readItem(const QJsonObject &item, SessionEntries &entries) {
    // Types that aren't listed add no entry. An extension without a query is shown by its kind.
    const QString type = item["type"].toString();
    if (type == "UserMessage")
        entries.addUser(SessionLines::text(item["content"]));
    else if (type == "AgentMessage")
        entries.addAssistant(SessionLines::text(item["content"]));
    else if (type == "CommandExecution")
        entries.addTool({"Shell", commandOf(item["command"])});
    else if (type == "McpToolCall")
        entries.addTool({"MCP", item["server"].toString() + '.' + item["tool"].toString()});
    else if (type == "FileChange")
        entries.addTool({"Edit", CodexRPC::shortPaths(pathsOf(item["changes"]))});
    else if (type == "Extension")
        entries.addTool({"Web", item["query"].toString(item["kind"].toString())});
}

/// The older form of the files.
void readEvent(const QString &type, const QJsonObject &payload, SessionEntries &entries) {
    const QString event = payload["type"].toString();
    if (type == "event_msg" && event == "user_message") {
        entries.addUser(payload["message"].toString());
    } else if (type == "event_msg" && event == "agent_message") {
        entries.addAssistant(payload["message"].toString());
    } else if (type == "response_item" &&
               (event == "function_call" || event == "custom_tool_call")) {
        const QString name = payload["name"].toString("Tool");
        // The arguments are JSON inside a string and need parsing of their own. The command is
        // then a list in "command", or else the string in "cmd", or else the one in "command".
        const QJsonObject arguments = Json::object(payload["arguments"].toString());
        const QJsonValue command =
            arguments["command"].isArray()
                ? arguments["command"]
                : QJsonValue(arguments["cmd"].toString(arguments["command"].toString()));
        // Both names of the shell tool become "Shell", so that the older form looks like the one
        // from readItem().
        entries.addTool(
            {name == "shell" || name == "exec_command" ? "Shell" : name, commandOf(command)});
    }
}

QFileInfoList files(const QString &home) {
    QFileInfoList files;
    // Sessions lie in nested folders, hence the recursion. The iterator promises no order, and a
    // missing folder simply gives an empty list.
    QDirIterator file(home + "/.codex/sessions", {"rollout-*.jsonl"}, QDir::Files,
                      QDirIterator::Subdirectories);
    while (file.hasNext())
        files += QFileInfo(file.next());
    return files;
}

std::optional<SessionSummary> summary(QIODevice &file, const QString &) {
    // An empty file gives an empty object here and fails the test of the type below. Sessions of
    // sub-agents and those without a folder are left out as well.
    const QJsonObject first = SessionLines::nextOfBeginning(file).value_or(QJsonObject());
    const QJsonObject session = first["payload"].toObject();
    if (first["type"] != "session_meta" || session["thread_source"] == "subagent" ||
        !session["cwd"].isString())
        return {};
    // The search for the title goes on in the same file, after the line that was just read.
    return SessionSummary{.id = session["id"].toString(),
                          .cwd = session["cwd"].toString(),
                          .title = SessionLines::firstTitle(file, titleOf)};
}

SessionTranscript transcript(QIODevice &file) {
    SessionEntries entries;
    bool hasItems = false;
    while (!file.atEnd()) {
        const QJsonObject line = SessionLines::next(file);
        const QJsonObject payload = line["payload"].toObject();
        const bool isItem = line["type"] == "event_msg" && payload["type"] == "item_completed" &&
                            payload["item"].isObject();
        // The first item discards what readEvent() has gathered so far, and from then on older
        // lines are skipped. If a user_message is followed by an item with the same text, only the
        // item's entry remains.
        if (isItem && !std::exchange(hasItems, true))
            entries.clear(); // else all would stand there twice
        if (isItem)
            readItem(payload["item"].toObject(), entries);
        else if (!hasItems)
            readEvent(line["type"].toString(), payload, entries);
    }
    return {std::nullopt, entries.list()};
}

} // namespace

template <>
SessionReader sessionReader<AITarget::codex>() {
    return {files, summary, transcript};
}

} // namespace vebo
