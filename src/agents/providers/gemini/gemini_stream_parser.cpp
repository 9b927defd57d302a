/*
 * Builds the arguments that make `gemini` write a stream of JSON, and translates that stream line
 * by line into events. parse() chooses by the line's type and leaves messages and results to their
 * own functions. Nothing is remembered between lines, so each is understood by itself, and a type
 * not known here gives no events. The session reader uses tool() as well, so that a past call
 * reads like a live one.
 */
#include "agents/providers/gemini/gemini_stream_parser.h"

#include "agents/projects/folder_trust.h"
#include "agents/providers/agent_json.h"
#include "base/json.h"
#include "system/agent_programs/claude_stream.h"

namespace vebo::GeminiStreamParser {

namespace {

using Events = QList<AIEvent>;

/// The name that the other agents have for the same tool.
QString displayName(const QString &tool) {
    // clang-format off
    static const QHash<QString, QString> names{
        {"run_shell_command", "Shell"}, {"shell", "Shell"},
        {"replace", "Edit"}, {"write_file", "Edit"}, {"edit", "Edit"},
        {"read_file", "Read"}, {"read_many_files", "Read"}, {"list_directory", "Read"},
        {"glob", "Grep"}, {"search_file_content", "Grep"}, {"grep", "Grep"}, {"grep_search", "Grep"},
        {"google_web_search", "WebSearch"}, {"web_search", "WebSearch"},
        {"web_fetch", "WebFetch"},
    };
    // clang-format on
    return names.value(tool, tool);
}

// The first of these keys that has a text wins, so their order matters: with both `path` and
// `pattern`, the path is shown. Values of the four keys ending in "path" are shortened.
QString summary(const QJsonValue &parameters) {
    for (const QString key : {"command", "file_path", "absolute_path", "path", "pattern", "query",
                              "url", "dir_path", "prompt"})
        if (const auto value = Json::text(parameters[key]))
            return key.endsWith("path") ? ClaudeStreamParser::shortPath(*value) : *value;
    return {};
}

Events readMessage(const QJsonObject &line) {
    const QString content = line["content"].toString();
    // Messages of other roles, such as the user's own, are not reported.
    if (line["role"] != "assistant" || content.isEmpty())
        return {};
    // Without a `delta` the value reads as false, and the content counts as a whole text.
    return line["delta"].toBool() ? Events{ai::TextDelta{content}} : Events{ai::Text{content}};
}

/// Its server's errors read `[API Error: {"error": …}]`.
QString reasonOf(const QJsonValue &error) {
    constexpr QLatin1StringView start("[API Error: ");
    QString message = error["message"].toString("Gemini failed");
    // A message that passes both tests is longer than the start, which ends in a space and not in
    // a bracket, so the cuts below stay in range. "[API Error: {…}]" leaves "{…}".
    if (!message.startsWith(start) || !message.endsWith(']'))
        return message;
    return AgentJson::extractMessage(message.sliced(start.size()).chopped(1));
}

Events readResult(const QJsonObject &line) {
    Events events;
    const QJsonValue stats = line["stats"];
    // The usage goes ahead of the event that ends the run, and is left out when no tokens were
    // counted.
    if (const JobUsage used = AgentJson::tokens(stats["input_tokens"], stats["output_tokens"]);
        used != JobUsage())
        events.append(used);
    // Any status but "success" is a failure, also a missing one.
    if (line["status"] == "success")
        events.append(ai::Finished{});
    else
        events.append(ai::Failed{reasonOf(line["error"])});
    return events;
}

} // namespace

ai::Tool tool(const QJsonValue &name, const QJsonValue &parameters) {
    // Only `file_path` names a file of the tool; the other keys serve just the summary.
    const auto file = Json::text(parameters["file_path"]);
    return {displayName(name.toString("tool")), summary(parameters),
            file ? QStringList(*file) : QStringList()};
}

QStringList arguments(const RunOptions &options) {
    QStringList arguments{"--output-format", "stream-json", "--approval-mode",
                          options.fullAuto ? "yolo" : "auto_edit"};
    if (options.resumeID)
        arguments << "--resume" << *options.resumeID;
    // If the folder brings one of these, the flag is left out and the program's own trust decides.
    // GeminiRun has a message for the status with which it then refuses.
    if (!FolderTrust::brings(options.cwd, {".gemini", ".agents", ".env"}))
        arguments << "--skip-trust"; // there is nothing that this would let run
    return arguments;
}

QList<AIEvent> parse(const QString &line) {
    const QJsonObject json = Json::object(line);
    const QString type = json["type"].toString();
    if (type == "message")
        return readMessage(json);
    if (type == "init" && json["session_id"].isString())
        return {ai::Started{json["session_id"].toString()}};
    if (type == "tool_use")
        return {tool(json["tool_name"], json["parameters"])};
    if (type == "tool_result")
        return {ai::ToolEnd()};
    if (type == "error" && json["message"].isString())
        return {ai::Note{json["message"].toString()}};
    if (type == "result")
        return readResult(json);
    return {};
}

} // namespace vebo::GeminiStreamParser
