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

QStringList allTexts(const QJsonValue &value) {
    QStringList result;
    if (value.isString())
        result += value.toString();
    for (const QJsonValue &part : value.toArray())
        result += allTexts(part);
    for (const QJsonValue &part : value.toObject())
        result += allTexts(part);
    return result;
}

/// The first place that the test doesn't let pass.
Risk foreignPlace(const PermissionRequest &request, const QStringList &paths,
                  bool (*isHarmless)(const QString &path)) {
    const auto place = std::ranges::find_if_not(paths, [&](const QString &path) {
        return isHarmless(HarmlessPlaces::seenFrom(request.folder, path));
    });
    return place == paths.end() ? Risk() : visible(*place);
}

/// Of a tool that the agent has from elsewhere, only its name tells what it does, and whether its
/// input is a statement that changes something.
Risk assessOutsideTool(const PermissionRequest &request, const QJsonObject &input) {
    static const QRegularExpression reading(
        "^mcp__.*__(get|list|search|read|find|fetch|describe|view|show|query|count|resolve|"
        "execute_sql|run_query)(?![a-z])",
        QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression changing(
        "(?<![a-z])(add|alter|call|copy|create|delete|do|drop|exec\\w*|grant|insert|merge|mutation|"
        "purge|remove|replace|revoke|send|set|share|truncate|update|vacuum|write)(?![a-z])",
        QRegularExpression::CaseInsensitiveOption);
    const QString name = request.toolName.section("__", -1);
    if (!reading.match(request.toolName).hasMatch() || name.contains(changing))
        return visible(request.toolName);
    for (const QString &text : allTexts(input))
        if (text.contains(changing) && !HarmlessCommands::onlySelects(text))
            return visible(text);
    return foreignPlace(request, texts(input, pathKeys), HarmlessPlaces::toSearch);
}

} // namespace

Risk assess(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    const QString subject = RiskClassifier::subject(request);
    if (hidesSomething(subject))
        return localized("caratteri invisibili", "invisible characters");
    if (const QStringList commands = texts(input, commandKeys); !commands.isEmpty())
        return assess(commands.join(' '), request.folder);
    const QStringList paths = texts(input, pathKeys);
    switch (toolKindOf(request.toolName)) {
    case ToolKind::shell:
        return assess(subject, request.folder);
    case ToolKind::edit:
        return foreignPlace(request, paths.isEmpty() ? QStringList{subject} : paths,
                            HarmlessPlaces::toWrite);
    case ToolKind::read:
        return foreignPlace(request, paths, HarmlessPlaces::toRead);
    case ToolKind::search:
        return foreignPlace(request, QStringList{request.folder} + paths, HarmlessPlaces::toSearch);
    case ToolKind::web:
        return std::nullopt;
    case ToolKind::other:
        return request.toolName.startsWith("mcp__")
                   ? assessOutsideTool(request, input)
                   : foreignPlace(request, paths, HarmlessPlaces::toWrite);
    }
    Q_UNREACHABLE();
}

Risk assess(const QString &command, const QString &folder) {
    if (hidesSomething(command))
        return localized("caratteri invisibili", "invisible characters");
    const QStringList others = HarmlessCommands::judge(command, folder).others;
    return others.isEmpty() ? Risk() : others.join("; ");
}

QString subject(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    const QStringList parts = texts(input, commandKeys) + texts(input, pathKeys);
    return parts.isEmpty() ? request.summary : parts.join(' ');
}

} // namespace vebo::RiskClassifier
