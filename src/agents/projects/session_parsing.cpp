/*
 * Makes a summary of a session from the lines of its file, each read as a JSON object of its own.
 * claude() and codex() look for the folder in different places, but share userText(), which picks
 * what a person wrote, and titleOf(), which shortens it. Without a folder or a usable identifier
 * there is no summary; without a title there is one with an empty title.
 */
#include "agents/projects/session_parsing.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

#include "base/characters.h"

namespace vebo::SessionParsing {

namespace {

// A line that is no JSON object, such as one cut off, gives an empty object. Its fields are all
// undefined, so the callers simply find nothing in it.
QJsonObject read(const QByteArray &line) {
    return QJsonDocument::fromJson(line).object();
}

/// Later the identifier is an argument of the agent's program, which must not take it for an
/// option.
bool isIdentifier(const QString &id) {
    return !id.startsWith('-');
}

/// What a person wrote. Agents put text of their own into the same place, which begins with "<" or
/// "#".
std::optional<QString> userText(const QString &text) {
    const QString trimmed = text.trimmed();
    if (trimmed.isEmpty() || trimmed.startsWith('<') || trimmed.startsWith('#'))
        return {};
    return trimmed;
}

// The content is either a plain string or a list of parts, of which the first usable text counts.
std::optional<QString> userText(const QJsonValue &content) {
    if (content.isString())
        return userText(content.toString());
    std::optional<QString> first;
    for (const QJsonValue &part : content.toArray()) {
        // Such a part rules out the whole content, even when a text was found before it. That is
        // why the loop doesn't stop at the first text.
        if (!part.isObject())
            return {};
        if (!first)
            first = userText(part["text"].toString());
    }
    return first;
}

QString titleOf(const QString &text) {
    // "\r\n" counts as two breaks; the empty piece between them is skipped.
    static const QRegularExpression lineBreak(R"([\n\v\f\r\x{85}\x{2028}\x{2029}])");
    const QString line = text.split(lineBreak, Qt::SkipEmptyParts).value(0);
    const QString start = firstCharacters(line, 60);
    // The ellipsis appears only when something was cut off: a line of 80 plain letters ends after
    // 60 with "…", one of 60 stays whole.
    return start.size() < line.size() ? start + "…" : line;
}

std::optional<QString> claudeUserText(const QJsonObject &line) {
    if (line["type"] != "user" || line["isMeta"].toBool())
        return {};
    return userText(line["message"].toObject()["content"]);
}

// A user's text comes in two kinds of lines, and the first that yields a title wins.
std::optional<QString> codexUserText(const QJsonObject &line) {
    const QJsonObject payload = line["payload"].toObject();
    if (line["type"] == "response_item" && payload["type"] == "message" &&
        payload["role"] == "user")
        return userText(payload["content"]);
    if (line["type"] == "event_msg" && payload["type"] == "user_message")
        return userText(payload["message"]);
    return {};
}

} // namespace

std::optional<SessionSummary> claude(const QString &id, const QList<QByteArray> &lines,
                                     const QDateTime &modified) {
    std::optional<QString> folder, title;
    for (const QByteArray &text : lines) {
        const QJsonObject line = read(text);
        // Folder and title may stand in different lines, in either order.
        if (!folder && line["cwd"].isString())
            folder = line["cwd"].toString();
        if (!title)
            title = claudeUserText(line);
        if (folder && title)
            break;
    }
    if (!folder || !isIdentifier(id))
        return {};
    return SessionSummary{id, AITarget::claudeCode, *folder, titleOf(title.value_or(QString())),
                          modified};
}

std::optional<SessionSummary> codex(const QList<QByteArray> &lines, const QDateTime &modified) {
    // Without lines this reads an empty array, and the check of the type below fails.
    const QJsonObject first = read(lines.value(0));
    const QJsonValue id = first["payload"].toObject()["id"],
                     folder = first["payload"].toObject()["cwd"];
    if (first["type"] != "session_meta" || !id.isString() || !folder.isString() ||
        !isIdentifier(id.toString()))
        return {};
    std::optional<QString> title;
    for (qsizetype line = 1; line < lines.size() && !title; ++line)
        title = codexUserText(read(lines[line]));
    return SessionSummary{id.toString(), AITarget::codex, folder.toString(),
                          titleOf(title.value_or(QString())), modified};
}

} // namespace vebo::SessionParsing
