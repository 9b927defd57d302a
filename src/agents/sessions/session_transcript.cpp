/*
 * Turns the JSON lines of a Claude Code or Codex session file into one list of entries. Both loops
 * take a line from SessionLines::next and pick a reader by its type; the reader hands texts and
 * tool calls to an Entries, which filters the user's texts and joins what belongs together. The
 * order of the lines is therefore the order of the entries. Only Claude lines give a title. Both
 * functions leave isWhole at true, even when the device did not stand at the start of the file.
 */
#include "agents/sessions/session_transcript.h"

#include <QJsonArray>

#include "agents/providers/codex/codex_rpc.h"
#include "agents/providers/codex/codex_stream_parser.h"
#include "agents/providers/permission_details.h"
#include "agents/sessions/session_lines.h"
#include "base/json.h"

namespace vebo {

namespace {

using Kind = SessionEntry::Kind;

/// Makes entries of what comes one after the other.
class Entries {
public:
    void addUser(const QString &text) {
        const QString trimmed = text.trimmed();
        // The prefixes are compared after trimming, so blank lines in front don't hide them. A
        // text dropped here leaves no trace: assistant texts before and after it still join into
        // one entry.
        if (!trimmed.isEmpty() && !SessionLines::isNote(trimmed) &&
            !trimmed.startsWith("# AGENTS.md") && !trimmed.startsWith("Caveat: "))
            list_ += {.kind = Kind::user, .text = trimmed};
    }
    void addAssistant(const QString &text) {
        const QString trimmed = text.trimmed();
        if (trimmed.isEmpty())
            return;
        // "a" and then "b" become one entry, "a\n\nb". With a tool call between them there are
        // three entries: assistant, tools, assistant.
        if (endsWith(Kind::assistant))
            list_.last().text += "\n\n" + trimmed;
        else
            list_ += {.kind = Kind::assistant, .text = trimmed};
    }
    void addTool(const SessionEntry::Tool &tool) {
        // Calls in a row share one entry. After this step last() exists and is of kind tools,
        // which the append below relies on.
        if (!endsWith(Kind::tools))
            list_ += {.kind = Kind::tools};
        list_.last().tools += tool;
    }
    void clear() { list_.clear(); }
    QList<SessionEntry> list() const { return list_; }

private:
    // The empty check has to come first, as last() must not be called on an empty list.
    bool endsWith(Kind kind) const { return !list_.isEmpty() && list_.last().kind == kind; }

    QList<SessionEntry> list_;
};

// Claude Code

void readClaudeUser(const QJsonValue &content, Entries &entries) {
    // The content is either a string or an array of blocks. toArray() of a string is empty, so
    // only one of the two ways adds anything. Each text block becomes an entry of its own.
    if (content.isString())
        entries.addUser(content.toString());
    for (const QJsonValue block : content.toArray())
        if (block["type"] == "text")
            entries.addUser(block["text"].toString());
}

void readClaudeAssistant(const QJsonValue &content, Entries &entries) {
    for (const QJsonValue block : content.toArray()) {
        if (block["type"] == "text") {
            entries.addAssistant(block["text"].toString());
        } else if (block["type"] == "tool_use") {
            // The name is both the label and what the summary is made by; a block without one is
            // shown as "Tool".
            const QString tool = block["name"].toString("Tool");
            entries.addTool(
                {tool, PermissionDetails::claude(tool, block["input"].toObject(), {}).summary});
        }
    }
}

// Codex

/// The texts of a message's parts, or a text that stands for itself.
QString codexText(const QJsonValue &content) {
    QStringList texts;
    for (const QJsonValue part : content.toArray())
        if (const auto text = Json::text(part["text"]))
            texts += *text;
    // toString() falls back to the joined parts only if the content is no string: parts "a" and
    // "b" give "a\nb".
    return content.toString(texts.join('\n'));
}

/// The command without the shell around it.
QString codexCommand(const QJsonValue &command) {
    // Of an array like ["bash", "-lc", "ls"] the last word is the script, "ls". A plain string
    // still has its shell in front, which unwrapShell takes off.
    const QJsonArray words = command.toArray();
    return CodexStreamParser::unwrapShell(words.isEmpty() ? command.toString()
                                                          : words.last().toString());
}

// The changes come as an object with the paths as its keys or as an array of objects with a
// "path". The conversion that doesn't fit yields nothing, so one body serves both.
QStringList pathsOf(const QJsonValue &changes) {
    QStringList paths = changes.toObject().keys();
    for (const QJsonValue change : changes.toArray())
        if (const auto path = Json::text(change["path"]))
            paths += *path;
    return paths;
}

// An item of a type not named here adds nothing.
void readCodexItem(const QJsonObject &item, Entries &entries) {
    const QString type = item["type"].toString();
    if (type == "UserMessage")
        entries.addUser(codexText(item["content"]));
    else if (type == "AgentMessage")
        entries.addAssistant(codexText(item["content"]));
    else if (type == "CommandExecution")
        entries.addTool({"Shell", codexCommand(item["command"])});
    else if (type == "McpToolCall")
        entries.addTool({"MCP", item["server"].toString() + '.' + item["tool"].toString()});
    else if (type == "FileChange")
        entries.addTool({"Edit", CodexRPC::shortPaths(pathsOf(item["changes"]))});
    else if (type == "Extension")
        entries.addTool({"Web", item["query"].toString(item["kind"].toString())});
}

/// The older form of the files.
void readCodexEvent(const QString &type, const QJsonObject &payload, Entries &entries) {
    const QString event = payload["type"].toString();
    if (type == "event_msg" && event == "user_message") {
        entries.addUser(payload["message"].toString());
    } else if (type == "event_msg" && event == "agent_message") {
        entries.addAssistant(payload["message"].toString());
    } else if (type == "response_item" &&
               (event == "function_call" || event == "custom_tool_call")) {
        const QString name = payload["name"].toString("Tool");
        // The arguments are JSON inside a JSON string, hence parsed once more.
        const QJsonObject arguments = Json::object(payload["arguments"].toString());
        // An array in "command" goes first, then a string in "cmd", then a string in "command".
        // With none of them the command is empty and the tool is listed by its name alone.
        const QJsonValue command =
            arguments["command"].isArray()
                ? arguments["command"]
                : QJsonValue(arguments["cmd"].toString(arguments["command"].toString()));
        entries.addTool(
            {name == "shell" || name == "exec_command" ? "Shell" : name, codexCommand(command)});
    }
}

} // namespace

SessionTranscript SessionTranscript::claude(QIODevice &file) {
    // The last custom title wins over all else. A summary only fills a gap, so the first one
    // stays: summaries A and B, then the custom title C, give C; without C it is A.
    std::optional<QString> title;
    Entries entries;
    while (!file.atEnd()) {
        const QJsonObject line = SessionLines::next(file);
        const QString type = line["type"].toString();
        if (const QString name = line["customTitle"].toString();
            type == "custom-title" && !name.isEmpty())
            title = name;
        if (const QString summary = line["summary"].toString();
            type == "summary" && !title && !summary.isEmpty())
            title = summary;
        // The titles are looked for before this test, so a line that is no talk can still give
        // one.
        if (!SessionLines::isTalk(line))
            continue;
        const QJsonValue content = line["message"].toObject()["content"];
        if (type == "user")
            readClaudeUser(content, entries);
        else if (type == "assistant")
            readClaudeAssistant(content, entries);
    }
    return {title, entries.list()};
}

SessionTranscript SessionTranscript::codex(QIODevice &file) {
    Entries entries;
    bool hasItems = false;
    while (!file.atEnd()) {
        const QJsonObject line = SessionLines::next(file);
        const QJsonObject payload = line["payload"].toObject();
        const bool isItem = line["type"] == "event_msg" && payload["type"] == "item_completed" &&
                            payload["item"].isObject();
        // exchange() returns the old value, so the list is cleared at the first item only. Of
        // event, item, event, item just the two items remain; a file without items is read from
        // its events alone.
        if (isItem && !std::exchange(hasItems, true))
            entries.clear(); // else all would stand there twice
        if (isItem)
            readCodexItem(payload["item"].toObject(), entries);
        else if (!hasItems)
            readCodexEvent(line["type"].toString(), payload, entries);
    }
    return {std::nullopt, entries.list()};
}

} // namespace vebo
