/*
 * Translates one line of JSON into a list of events, keeping nothing between lines. parse()
 * chooses a reader by the line's type, and what no reader knows gives an empty list. Text, tool
 * uses and tool results of subagents are left out, while requests and results are read wherever
 * they come from. A result may give two events, itself and then its usage.
 */
#include "system/agent_programs/claude_stream.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/json.h"

namespace vebo::ClaudeStreamParser {

namespace {

using Json::text;
using Events = QList<ClaudeStreamEvent>;

// Counts afresh from the whole list, so the numbers replace earlier ones. Each task that isn't a
// "local_agent" counts as a command.
claude::BackgroundTasks readBackgroundTasks(const QJsonArray &tasks) {
    claude::BackgroundTasks running;
    for (const QJsonValue &task : tasks)
        ++(task["task_type"] == "local_agent" ? running.subAgents : running.commands);
    return running;
}

claude::Retry readRetry(const QJsonObject &line) {
    // "rate_limit" with status 429 becomes "429 rate limit". A missing status reads as 0 and is
    // left out; a missing error leaves just the number.
    QString reason = line["error"].toString().replace('_', ' ');
    if (const int status = line["error_status"].toInt())
        reason = QString::number(status) + ' ' + reason;
    return {line["attempt"].toInt(), line["max_retries"].toInt(), reason.trimmed()};
}

Events readSystem(const QJsonObject &line) {
    const QString subtype = line["subtype"].toString();
    // An "init" without a session ID falls through to the empty list.
    if (const auto sessionID = text(line["session_id"]); sessionID && subtype == "init")
        return {claude::SessionStarted{*sessionID}};
    if (subtype == "background_tasks_changed")
        return {readBackgroundTasks(line["tasks"].toArray())};
    if (subtype == "api_retry")
        return {readRetry(line)};
    return {};
}

Events readStreamEvent(const QJsonObject &line) {
    const QJsonValue event = line["event"], delta = event["delta"];
    // Pieces of anything but text, such as a tool's input, are passed over.
    if (event["type"] != "content_block_delta" || delta["type"] != "text_delta" ||
        !delta["text"].isString())
        return {};
    return {claude::TextDelta{delta["text"].toString()}};
}

Events readAssistant(const QJsonObject &line) {
    Events events;
    // One message can hold several blocks; their events keep the order of the blocks.
    for (const QJsonValue &block : line["message"]["content"].toArray()) {
        if (block["type"] == "text" && !block["text"].toString().isEmpty()) {
            events.append(claude::AssistantText{block["text"].toString()});
        } else if (block["type"] == "tool_use") {
            const QString name = block["name"].toString("Tool");
            const QJsonObject input = block["input"].toObject();
            // Notebook tools name their file under another key, which is tried when this one gives
            // nothing.
            const auto file = text(input["file_path"]);
            events.append(claude::ToolUse{name, summarize(name, input),
                                          file ? file : text(input["notebook_path"])});
        }
    }
    return events;
}

Events readToolResults(const QJsonObject &line) {
    Events events;
    // An end doesn't tell which tool it belongs to: two results in a line simply give two ends.
    for (const QJsonValue &block : line["message"]["content"].toArray())
        if (block["type"] == "tool_result")
            events.append(claude::ToolEnd());
    return events;
}

Events readControlRequest(const QJsonObject &line) {
    const auto id = text(line["request_id"]);
    const QJsonValue request = line["request"];
    const auto subtype = text(request["subtype"]);
    if (!id || !subtype)
        return {};
    // Other requests are passed on with their ID and subtype, so that the caller can still react
    // to them.
    if (*subtype != "can_use_tool")
        return {claude::ControlRequest{*id, *subtype}};
    return {claude::ToolRequest{*id, request["tool_name"].toString("Tool"),
                                request["input"].toObject(),
                                request["permission_suggestions"].toArray()}};
}

/// A rule is a pattern in a list: some commands and paths would allow others as well.
std::optional<QString> ruleFor(const QString &tool, const QJsonObject &input) {
    // A text with one of these signs gets no rule at all rather than an escaped one: "git status"
    // gives "Bash(git status)", but "rm *.o" gives none.
    static const QRegularExpression signsOfPatterns(R"([*?!,()\[\]{}\\\r\n])");
    const auto command = text(input["command"]), path = text(input["file_path"]);
    if (tool == "Bash" && command && !command->contains(signsOfPatterns))
        return "Bash(" + *command + ')';
    // The three editors share one kind of rule, so a denied "Write" to /home/me/a.txt gives
    // "Edit(//home/me/a.txt)". A relative path gives none.
    static const QStringList editors{"Edit", "MultiEdit", "Write"};
    if (editors.contains(tool) && path && path->startsWith('/') && !path->contains(signsOfPatterns))
        return "Edit(/" + *path + ')'; // two slashes begin a whole path
    return std::nullopt;
}

claude::Denial readDenial(const QJsonValue &json) {
    const QString tool = json["tool_name"].toString("Tool");
    const QJsonObject input = json["tool_input"].toObject();
    return {tool, summarize(tool, input), ruleFor(tool, input)};
}

claude::Usage readUsageByModel(const QJsonObject &models) {
    claude::Usage usage;
    // Sums up the models without their names. Tokens read from or written to the cache count as
    // input: 100 plain, 2000 read and 300 written make 2400. The cost stays empty only when there
    // is no model.
    for (const QJsonValue &model : models) {
        usage.inputTokens += Json::count(model["inputTokens"]) +
                             Json::count(model["cacheReadInputTokens"]) +
                             Json::count(model["cacheCreationInputTokens"]);
        usage.outputTokens += Json::count(model["outputTokens"]);
        usage.cost = usage.cost.value_or(0) + model["costUSD"].toDouble();
    }
    return usage;
}

claude::Usage readUsage(const QJsonObject &line) {
    // The total is that of the whole session, with all the runs before this one.
    if (const QJsonValue models = line["model_usage_since_last_result"]; models.isObject())
        return readUsageByModel(models.toObject());
    // Used when the line has no counts by model. The cost is set only from a number, so an unknown
    // cost remains distinct from a cost of zero.
    const QJsonValue counts = line["usage"];
    if (!counts.isObject())
        return {};
    claude::Usage usage{Json::count(counts["input_tokens"]) +
                            Json::count(counts["cache_read_input_tokens"]) +
                            Json::count(counts["cache_creation_input_tokens"]),
                        Json::count(counts["output_tokens"])};
    if (line["total_cost_usd"].isDouble())
        usage.cost = line["total_cost_usd"].toDouble();
    return usage;
}

Events readResult(const QJsonObject &line) {
    claude::Result result{text(line["result"]), text(line["session_id"])};
    // One of the three signs is enough. A missing subtype counts as success, so it alone makes no
    // error.
    result.isError = line["is_error"].toBool() ||
                     text(line["subtype"]).value_or("success") != "success" ||
                     line["terminal_reason"] == "api_error";
    // The error's own text wins; the first entry of the list only fills in for a missing or empty
    // one.
    if (result.isError && result.text.value_or(QString()).isEmpty())
        result.text = text(line["errors"][0]);
    for (const QJsonValue &denial : line["permission_denials"].toArray())
        result.denials.append(readDenial(denial));
    // The result must come before its usage, as readers of the events are promised.
    Events events{result};
    const claude::Usage usage = readUsage(line);
    // An empty usage is not reported. An unset cost compares as not greater than zero.
    if (usage.inputTokens + usage.outputTokens > 0 || usage.cost > 0.0)
        events.append(usage);
    return events;
}

} // namespace

QList<ClaudeStreamEvent> parse(const QString &line) {
    const QJsonObject json = Json::object(line);
    const QString type = json["type"].toString();
    // A missing or null ID marks a line of the main agent.
    const bool isOfSubagent = json["parent_tool_use_id"].isString();
    if (type == "system")
        return readSystem(json);
    if (type == "stream_event" && !isOfSubagent)
        return readStreamEvent(json);
    if (type == "assistant" && !isOfSubagent)
        return readAssistant(json);
    if (type == "user" && !isOfSubagent)
        return readToolResults(json);
    if (type == "control_request")
        return readControlRequest(json);
    if (type == "result")
        return readResult(json);
    return {};
}

QString summarize(const QString &tool, const QJsonObject &input) {
    // The order of the keys matters: the first that gives a text wins. Paths are shortened, so an
    // "Edit" of /home/me/src/main.cpp becomes "src/main.cpp".
    const auto first = [&](const QStringList &keys) {
        for (const QString &key : keys)
            if (const auto value = text(input[key]))
                return key.endsWith("_path") ? shortPath(*value) : *value;
        return QString();
    };
    static const QMap<QString, QStringList> keys{
        {"Bash", {"command"}},
        {"Edit", {"file_path", "notebook_path"}},
        {"Write", {"file_path", "notebook_path"}},
        {"Read", {"file_path", "notebook_path"}},
        {"MultiEdit", {"file_path", "notebook_path"}},
        {"NotebookEdit", {"file_path", "notebook_path"}},
        {"Grep", {"pattern"}},
        {"Glob", {"pattern"}},
        {"WebFetch", {"url"}},
        {"WebSearch", {"query"}},
        {"Task", {"description"}},
        {"Agent", {"description"}},
    };
    // Tools that the map doesn't know are tried with these three keys, and give an empty summary
    // if none fits.
    return first(keys.value(tool, {"command", "description", "file_path"}));
}

QString shortPath(const QString &path) {
    const QStringList parts = path.split('/', Qt::SkipEmptyParts);
    // Paths with fewer than two parts would give a negative start, which sliced() doesn't allow.
    // "/a/b/c.txt" becomes "b/c.txt", "c.txt" stays, and "/" becomes empty.
    return parts.sliced(std::max<qsizetype>(parts.size() - 2, 0)).join('/');
}

} // namespace vebo::ClaudeStreamParser
