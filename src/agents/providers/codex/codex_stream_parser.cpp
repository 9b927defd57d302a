/*
 * Turns one line of JSON into the events it stands for, keeping nothing from one call to the next.
 * parse chooses by the line's type: a started item becomes a tool, a completed one becomes text,
 * an edit or the end of a tool, and a completed turn gives its tokens before it finishes. Types
 * without a branch give an empty list. Commands lose their shell wrapper on the way, when they
 * have one.
 */
#include "agents/providers/codex/codex_stream_parser.h"

#include <QJsonArray>
#include <QRegularExpression>

#include "agents/providers/agent_json.h"
#include "base/json.h"
#include "base/text.h"
#include "system/agent_programs/claude_stream.h"

namespace vebo::CodexStreamParser {

namespace {

using Events = QList<AIEvent>;

/// The text without its quoting, when a shell would read it as one single word.
std::optional<QString> shellWord(const QString &text) {
    QString word;
    QChar quote;
    for (qsizetype place = 0; place < text.size(); ++place) {
        const QChar character = text[place];
        // Within single quotes a backslash is plain text. Within double quotes it escapes just the
        // four characters listed here, and outside quotes whatever follows. One at the very end
        // has nothing to escape and stays.
        const bool escapes = character == '\\' && quote != '\'' && place + 1 < text.size() &&
                             (quote.isNull() || QStringView(u"\"\\$`").contains(text[place + 1]));
        if (escapes)
            word += text[++place];
        else if (!quote.isNull() && character == quote)
            quote = QChar();
        else if (quote.isNull() && (character == '\'' || character == '"'))
            quote = character;
        else if (quote.isNull() && character.isSpace())
            return std::nullopt;
        else
            word += character;
    }
    // A quote still open means that this was not one whole word. `'ls -la'` gives `ls -la`, while
    // a bare `ls -la` has already failed at its space.
    return quote.isNull() ? std::optional(word) : std::nullopt;
}

Events readStartedItem(const QJsonValue &item) {
    const QString type = item["type"].toString();
    if (type == "command_execution")
        return {ai::Tool{"Shell", unwrapShell(item["command"].toString())}};
    if (type == "mcp_tool_call")
        return {ai::Tool{"MCP", item["server"].toString("mcp") + '.' + item["tool"].toString()}};
    if (type == "web_search")
        return {ai::Tool{"Web", item["query"].toString()}};
    return {};
}

Events readCompletedItem(const QJsonValue &item) {
    const QString type = item["type"].toString();
    if (const QString text = item["text"].toString().trimmed();
        type == "agent_message" && !text.isEmpty())
        return {ai::Text{text}};
    // readStartedItem decides whether a tool was begun and so needs an end. A type added there
    // gets its ToolEnd here without further work. A message with blank text comes this way too and
    // gives nothing.
    if (type != "file_change")
        return readStartedItem(item).isEmpty() ? Events() : Events{ai::ToolEnd()};
    QStringList files;
    for (const QJsonValue change : item["changes"].toArray())
        if (const auto path = Json::text(change["path"]))
            files.append(*path);
    // The start of a file change gives no event, so the tool and its end are both sent now.
    return {ai::Tool{"Edit", textsOf(files, ClaudeStreamParser::shortPath).join(", "), files},
            ai::ToolEnd()};
}

Events readCompletedTurn(const QJsonValue &usage) {
    const JobUsage total = AgentJson::tokens(usage["input_tokens"], usage["output_tokens"]);
    // Totals of zero are left out, so that a turn without usage doesn't report any.
    return total == JobUsage() ? Events{ai::Finished{}} : Events{total, ai::Finished{}};
}

} // namespace

QList<AIEvent> parse(const QString &line) {
    const QJsonObject json = Json::object(line);
    const QString type = json["type"].toString();
    if (type == "thread.started" && json["thread_id"].isString())
        return {ai::Started{json["thread_id"].toString()}};
    if (type == "item.started")
        return readStartedItem(json["item"]);
    if (type == "item.completed")
        return readCompletedItem(json["item"]);
    if (type == "error" && json["message"].isString())
        return {ai::Note{AgentJson::extractMessage(json["message"].toString())}};
    if (type == "turn.completed")
        return readCompletedTurn(json["usage"]);
    if (type == "turn.failed")
        return {ai::Failed{
            AgentJson::extractMessage(json["error"]["message"].toString("Codex failed"))}};
    return {};
}

QString unwrapShell(const QString &command) {
    // Any other program of that name is worth seeing.
    static const QRegularExpression shell("^((/usr|/usr/local)?/bin/)?(bash|zsh) -lc ");
    const QRegularExpressionMatch wrapper = shell.match(command);
    if (!wrapper.hasMatch())
        return command;
    // For `/usr/bin/bash -lc 'ls -la'` the match ends after 18 characters, which leaves `'ls -la'`
    // to unquote. A script that isn't a single shell word stays as it is.
    const QString script = command.sliced(wrapper.capturedEnd());
    return shellWord(script).value_or(script);
}

bool isModelRefusal(const QString &error) {
    return error.contains("not supported when using Codex with a ChatGPT account") ||
           error.contains("model is not supported", Qt::CaseInsensitive);
}

} // namespace vebo::CodexStreamParser
