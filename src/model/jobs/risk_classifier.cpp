/*
 * Decides whether a request may do harm, and returns the text of what may, or nothing. Input that
 * holds commands is judged by these, whatever the tool; otherwise the kind of tool decides which
 * test its paths must pass. Paths go through foreignPlace, commands through HarmlessCommands, and
 * tools from outside must convince by their name and input. A tool that fits none of these is
 * itself the risk.
 */
#include "model/jobs/risk_classifier.h"

#include <algorithm>

#include <QJsonArray>
#include <QJsonObject>
#include <QRegularExpression>
#include <QUrl>

#include "base/json.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "model/jobs/harmless_commands.h"
#include "model/jobs/harmless_places.h"
#include "model/jobs/package_scripts.h"
#include "model/jobs/shell_reader.h"
#include "model/jobs/tool_kind.h"

namespace vebo::RiskClassifier {

namespace {

using Keys = std::initializer_list<const char *>;

// Other tools than the agent's own have their own names for them.
constexpr Keys commandKeys{"command", "cmd", "script", "args"};
constexpr Keys pathKeys{"file_path", "notebook_path", "path", "paths"};

QStringList texts(const QJsonValue &value) {
    QStringList result;
    // A single value is wrapped so that it takes the same way as a list. A missing key has no
    // string to give and adds nothing.
    for (const QJsonValue &part : value.isArray() ? value.toArray() : QJsonArray{value})
        if (part.isString())
            result.append(part.toString());
    return result;
}

QStringList pathsIn(const QJsonObject &input) {
    QStringList result;
    for (const char *key : pathKeys)
        result += texts(input[QLatin1StringView(key)]);
    return result;
}

QStringList commandsIn(const QJsonObject &input) {
    QStringList result;
    for (const char *key : commandKeys) {
        const QJsonValue value = input[QLatin1StringView(key)];
        // An array holds the words of one command, so they go through shellText together instead
        // of each counting as a command.
        result += value.isArray() ? QStringList(shellText(texts(value))) : texts(value);
    }
    return result;
}

QStringList allTexts(const QJsonValue &value) {
    QStringList result;
    if (value.isString())
        result += value.toString();
    // toArray and toObject are empty for values of another type, so numbers and booleans end the
    // recursion without a text.
    for (const QJsonValue &part : value.toArray())
        result += allTexts(part);
    for (const QJsonValue &part : value.toObject())
        result += allTexts(part);
    return result;
}

/// The first place that the test doesn't let pass.
Risk foreignPlace(const PermissionRequest &request, const QStringList &paths,
                  bool (*isHarmless)(const QString &path)) {
    // The test sees each place as it looks from the request's folder, while the result names the
    // place itself.
    for (const QString &path : paths)
        for (const QString &place :
             HarmlessPlaces::behindLinks(path, request.folder, request.folder))
            if (!isHarmless(HarmlessPlaces::seenFrom(request.folder, place)))
                return visible(place);
    return std::nullopt;
}

/// A tool that the agent has from elsewhere is harmless where its name says that it only reads, and
/// each word of its input no more than what of.
Risk assessOutsideTool(const PermissionRequest &request, const QJsonObject &input) {
    // The name must start with a reading verb that ends there, and no changing word may follow:
    // "get_issue" passes, "get_or_create_issue" doesn't. "list" also needs a name that ends in "s"
    // or "directory". A key of the input passes by its last word, so "repo_name" and "issueIds" do
    // and "body" doesn't.
    static const QRegularExpression reading(
        "^((get|list(?=.*(s|directory)$)|search|read|find|fetch|describe|view|show|query|count|"
        "resolve)"
        "(?![a-z])|execute_sql$|run_query$)(?!.*(?<![a-z])(and|or|then|add|create|delete|"
        "drop|exec\\w*|insert|remove|replace|send|set|update|write)(?![a-z]))",
        QRegularExpression::CaseInsensitiveOption),
        telling("(^|_|(?<=[a-z])(?=[A-Z]))(?i:q|query|sql|pattern|term|text|topic|name|title|ids?|"
                "owner|repo|repository|org|project|team|branch|ref|sha|version|paths?|file|folder|"
                "box|channel|table|schema|database|ur[il]|languages?|frameworks?|page|limit|count|"
                "offset|cursor|tokens|depth|sort|order|state|status|labels?|since|until|date)$"),
        searching("^(search|find|list|resolve)", QRegularExpression::CaseInsensitiveOption);
    // "mcp__notes__get_page" is judged as "get_page".
    const QString name = request.toolName.section("__", -1);
    if (!name.contains(reading))
        return visible(request.toolName);
    QStringList places;
    for (const auto &[key, value] : input.toVariantMap().asKeyValueRange()) {
        const QStringList words = allTexts(QJsonValue::fromVariant(value));
        // For "execute_sql" a "query" is a statement, and each of its texts must only select. For
        // "search_pages" it is just what to look for and is judged by its key. Without words there
        // is no statement to test, so the key decides as well.
        const bool isStatement =
            (key == "query" || key == "sql") && !name.contains(searching) && !words.isEmpty();
        if (isStatement ? !std::ranges::all_of(words, HarmlessCommands::onlySelects)
                        : !key.contains(telling))
            return visible(words.isEmpty() ? key : words.join(' '));
        for (const QString &word : words) {
            const QUrl address(word);
            places += address.isLocalFile() ? address.toLocalFile() : word;
        }
    }
    // Each text of the input is tested as a place to read, whatever its key. The values of the
    // path keys must pass the test for searching too.
    const Risk secret = foreignPlace(request, places, HarmlessPlaces::toRead);
    return secret ? secret : foreignPlace(request, pathsIn(input), HarmlessPlaces::toSearch);
}

} // namespace

Risk assess(const PermissionRequest &request) {
    // What they lead to is asked about by itself
    static const QRegularExpression asking("^(Agent|Task\\w*|Todo\\w*|Skill|SlashCommand|KillShell|"
                                           "BashOutput|ToolSearch|Permissions)$");
    const QJsonObject input = Json::object(request.inputJSON);
    // The local name hides the function from here on, so the call has to be qualified.
    const QString subject = RiskClassifier::subject(request);
    // Comes before questions and plans are let through. The reason is given in words, as the
    // characters themselves can't be seen.
    if (hidesSomething(subject))
        return localized("caratteri invisibili", "invisible characters");
    if (!request.questions.isEmpty() || request.plan)
        return std::nullopt;
    // Joined into one text, so that "git" under "command" and "status" under "args" are judged as
    // "git status".
    if (const QStringList commands = commandsIn(input); !commands.isEmpty())
        return assess(commands.join(' '), request.folder);
    const QStringList paths = pathsIn(input);
    switch (toolKindOf(request.toolName)) {
    case ToolKind::shell:
        return assess(subject, request.folder);
    case ToolKind::edit: {
        // Without a path the subject is the request's summary, which is then tested as the place.
        const Risk place = foreignPlace(request, paths.isEmpty() ? QStringList{subject} : paths,
                                        HarmlessPlaces::toWrite);
        // Scripts matter only when the place has passed. "postinstall: node setup.js" is judged as
        // "node setup.js", but reported whole.
        for (const QString &script : place ? QStringList() : scriptsAddedBy(request))
            if (assess(script.section(": ", 1), request.folder))
                return visible(script);
        return place;
    }
    case ToolKind::read:
        return foreignPlace(request, paths, HarmlessPlaces::toRead);
    case ToolKind::search:
        // The request's folder is tested even when the input names other paths.
        return foreignPlace(request, QStringList{request.folder} + paths, HarmlessPlaces::toSearch);
    case ToolKind::web:
        return std::nullopt;
    case ToolKind::other:
        // The order matters: only tools without the "mcp__" prefix can pass by a name in the list
        // above, and their paths are still tested as places to write.
        return request.toolName.startsWith("mcp__") ? assessOutsideTool(request, input)
               : request.toolName.contains(asking)
                   ? foreignPlace(request, paths, HarmlessPlaces::toWrite)
                   : visible(request.toolName);
    }
    Q_UNREACHABLE();
}

Risk assess(const QString &command, const QString &folder) {
    if (hidesSomething(command))
        return localized("caratteri invisibili", "invisible characters");
    // Whatever judge leaves in others is the risk; two of them read "first; second".
    const QStringList others = HarmlessCommands::judge(command, folder).others;
    return others.isEmpty() ? Risk() : others.join("; ");
}

QString subject(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    // Commands come before paths, each in the order of its keys, not in that of the input.
    const QStringList parts = commandsIn(input) + pathsIn(input);
    return parts.isEmpty() ? request.summary : parts.join(' ');
}

} // namespace vebo::RiskClassifier
