#include "model/jobs/risk_classifier.h"

#include <algorithm>

#include <QJsonArray>
#include <QJsonObject>
#include <QRegularExpression>

#include "base/json.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "model/jobs/harmless_commands.h"
#include "model/jobs/harmless_places.h"
#include "model/jobs/tool_kind.h"

namespace vebo::RiskClassifier {

namespace {

using Keys = std::initializer_list<const char *>;

// Other tools than the agent's own have their own names for them.
constexpr Keys commandKeys{"command", "cmd", "script", "args"};
constexpr Keys pathKeys{"file_path", "notebook_path", "path", "paths"};
constexpr Keys statementKeys{"sql", "query", "statement"};

QStringList texts(const QJsonObject &input, Keys keys) {
    QStringList result;
    for (const char *key : keys) {
        const QJsonValue value = input[QLatin1StringView(key)];
        for (const QJsonValue &part : value.isArray() ? value.toArray() : QJsonArray{value})
            if (part.isString())
                result.append(part.toString());
    }
    return result;
}

/// The first place that the test doesn't let pass.
Risk foreignPlace(const QStringList &paths, bool (*isHarmless)(const QString &path)) {
    const auto place = std::ranges::find_if_not(paths, isHarmless);
    return place == paths.end() ? Risk() : visible(*place);
}

/// Of a tool that the agent has from elsewhere, only its name tells what it does.
Risk assessOutsideTool(const PermissionRequest &request, const QJsonObject &input) {
    static const QRegularExpression reading(
        "^mcp__.*__(get|list|search|read|find|fetch|describe|view|show|query|count|check|resolve|"
        "execute_sql|run_query)(?![a-z])(?!.*(delete|remove|drop|write|update|create|send))",
        QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression statement(
        "^\\s*(insert|update|delete|drop|alter|create|truncate|grant|revoke|with|call|do|copy|"
        "merge|replace|vacuum|exec\\w*|select)\\b",
        QRegularExpression::CaseInsensitiveOption);
    if (!reading.match(request.toolName).hasMatch())
        return visible(request.toolName);
    for (const QString &text : texts(input, statementKeys))
        if (statement.match(text).hasMatch() && !HarmlessCommands::onlySelects(text))
            return visible(text);
    return foreignPlace(texts(input, pathKeys), HarmlessPlaces::toRead);
}

} // namespace

Risk assess(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    const QString subject = RiskClassifier::subject(request);
    if (hidesSomething(subject))
        return localized("caratteri invisibili", "invisible characters");
    if (const QStringList commands = texts(input, commandKeys); !commands.isEmpty())
        return assess(commands.join(' '));
    const QStringList paths = texts(input, pathKeys);
    switch (toolKindOf(request.toolName)) {
    case ToolKind::shell:
        return assess(subject);
    case ToolKind::edit:
        return foreignPlace(paths.isEmpty() ? QStringList{subject} : paths,
                            HarmlessPlaces::toWrite);
    case ToolKind::read:
    case ToolKind::search:
        return foreignPlace(paths, HarmlessPlaces::toRead);
    case ToolKind::web:
        return std::nullopt;
    case ToolKind::other:
        return request.toolName.startsWith("mcp__") ? assessOutsideTool(request, input)
                                                    : foreignPlace(paths, HarmlessPlaces::toWrite);
    }
    Q_UNREACHABLE();
}

Risk assess(const QString &command) {
    if (hidesSomething(command))
        return localized("caratteri invisibili", "invisible characters");
    const QStringList others = HarmlessCommands::judge(command).others;
    return others.isEmpty() ? Risk() : others.join("; ");
}

QString subject(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    const QStringList parts = texts(input, commandKeys) + texts(input, pathKeys);
    return parts.isEmpty() ? request.summary : parts.join(' ');
}

} // namespace vebo::RiskClassifier
