/*
 * Finds the scripts, such as "postinstall", that an edit of a package.json would newly bring in.
 * The edit is made on a copy of the text in memory, and the scripts before and after are compared,
 * so one that was there already isn't told again.
 */
#include "model/jobs/package_scripts.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonObject>
#include <QRegularExpression>

#include "base/json.h"
#include "model/jobs/tool_kind.h"

namespace vebo {

static QStringList scriptsIn(const QString &package) {
    static const QRegularExpression running(
        R"re("((?:pre|post)[\w:-]+|install|prepare|dependencies)"\s*:\s*"((?:[^"\\]|\\.)+)")re");
    QStringList scripts;
    for (const auto &script : running.globalMatch(package))
        scripts += script.captured(1) + ": " + script.captured(2);
    return scripts;
}

static QString edited(QString text, const QJsonObject &input) {
    if (input["content"].isString())
        return input["content"].toString();
    // A single edit stands in the input itself, which then serves as the list. An empty text to
    // find is skipped, as it would match everywhere.
    for (const QJsonValue edit : input["edits"].toArray({input}))
        if (const QString before = edit["old_string"].toString(); !before.isEmpty())
            text.replace(before, edit["new_string"].toString());
    return text;
}

QStringList scriptsAddedBy(const PermissionRequest &request) {
    const QJsonObject input = Json::object(request.inputJSON);
    const QString path = input["file_path"].toString(request.summary);
    if (toolKindOf(request.toolName) != ToolKind::edit || !path.endsWith("package.json"))
        return {};
    QFile file(QDir(request.folder).filePath(path));
    const QString before = file.open(QFile::ReadOnly) ? QString::fromUtf8(file.readAll()) : "";
    const QString after = edited(before, input);
    const QStringList known = scriptsIn(before);
    // When the edit changes nothing, the request's own detail is searched instead.
    QStringList added = scriptsIn(after == before ? request.detail.value_or("") : after);
    added.removeIf([&](const QString &script) { return known.contains(script); });
    return added;
}

} // namespace vebo
