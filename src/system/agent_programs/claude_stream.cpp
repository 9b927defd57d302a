#include "system/agent_programs/claude_stream.h"

#include <QJsonDocument>

namespace vebo::ClaudeStreamParser {

namespace {

using Events = QList<ClaudeStreamEvent>;

std::optional<QString> text(const QJsonValue &json) {
    return json.isString() ? std::optional(json.toString()) : std::nullopt;
}

Events readSystem(const QJsonObject &line) {
    const auto sessionID = text(line["session_id"]);
    if (line["subtype"] != "init" || !sessionID)
        return {};
    return {claude::SessionStarted{*sessionID}};
}

Events readStreamEvent(const QJsonObject &line) {
    const QJsonValue event = line["event"], delta = event["delta"];
    if (event["type"] != "content_block_delta" || delta["type"] != "text_delta" ||
        !delta["text"].isString())
        return {};
    return {claude::TextDelta{delta["text"].toString()}};
}

Events readAssistant(const QJsonObject &line) {
    Events events;
    for (const QJsonValue &block : line["message"]["content"].toArray()) {
        if (block["type"] == "text" && !block["text"].toString().isEmpty()) {
            events.append(claude::AssistantText{block["text"].toString()});
        } else if (block["type"] == "tool_use") {
            const QString name = block["name"].toString("Tool");
            events.append(claude::ToolUse{name, summarize(name, block["input"].toObject())});
        }
    }
    return events;
}

Events readControlRequest(const QJsonObject &line) {
    const auto id = text(line["request_id"]);
    const QJsonValue request = line["request"];
    const auto subtype = text(request["subtype"]);
    if (!id || !subtype)
        return {};
    if (*subtype != "can_use_tool")
        return {claude::ControlRequest{*id, *subtype}};
    return {claude::ToolRequest{*id, request["tool_name"].toString("Tool"),
                                request["input"].toObject(),
                                request["permission_suggestions"].toArray()}};
}

claude::Denial readDenial(const QJsonValue &json) {
    const QString tool = json["tool_name"].toString("Tool");
    const QJsonObject input = json["tool_input"].toObject();
    const auto command = text(input["command"]);
    return {tool, summarize(tool, input),
            tool == "Bash" && command ? "Bash(" + *command + ')' : tool};
}

claude::Usage readUsage(const QJsonObject &line) {
    const auto tokens = [usage = line["usage"]](const char *key) {
        constexpr qint64 most = 1'000'000'000'000;
        return std::clamp<qint64>(usage[QLatin1StringView(key)].toInteger(), 0, most);
    };
    claude::Usage usage{tokens("input_tokens") + tokens("cache_read_input_tokens") +
                            tokens("cache_creation_input_tokens"),
                        tokens("output_tokens")};
    if (line["total_cost_usd"].isDouble())
        usage.cost = line["total_cost_usd"].toDouble();
    return usage;
}

Events readResult(const QJsonObject &line) {
    claude::Result result{text(line["result"]), text(line["session_id"])};
    result.isError = line["is_error"].toBool() ||
                     text(line["subtype"]).value_or("success") != "success" ||
                     line["terminal_reason"] == "api_error";
    for (const QJsonValue &denial : line["permission_denials"].toArray())
        result.denials.append(readDenial(denial));
    Events events{result};
    if (line["usage"].isObject()) {
        const claude::Usage usage = readUsage(line);
        if (usage.inputTokens + usage.outputTokens > 0 || usage.cost > 0.0)
            events.append(usage);
    }
    return events;
}

} // namespace

QList<ClaudeStreamEvent> parse(const QString &line) {
    const QJsonObject json = QJsonDocument::fromJson(line.toUtf8()).object();
    const QString type = json["type"].toString();
    const bool isOfSubagent = json["parent_tool_use_id"].isString();
    if (type == "system")
        return readSystem(json);
    if (type == "stream_event" && !isOfSubagent)
        return readStreamEvent(json);
    if (type == "assistant" && !isOfSubagent)
        return readAssistant(json);
    if (type == "control_request")
        return readControlRequest(json);
    if (type == "result")
        return readResult(json);
    return {};
}

QString summarize(const QString &tool, const QJsonObject &input) {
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
    return first(keys.value(tool, {"description", "command", "file_path"}));
}

QString shortPath(const QString &path) {
    const QStringList parts = path.split('/', Qt::SkipEmptyParts);
    return parts.sliced(std::max<qsizetype>(parts.size() - 2, 0)).join('/');
}

} // namespace vebo::ClaudeStreamParser
