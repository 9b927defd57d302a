/*
 * Makes a session's summary from the beginning of a file of Claude or Codex. Both go through
 * nextLine(), which stops after 256 KiB, and both take the first text that userText() accepts as
 * the title. For Claude the folder may stand in any of these lines and the identifier is given by
 * the caller; for Codex both must be in the first line. A session without a title still counts,
 * with an empty one, but one without a folder doesn't.
 */
#include "agents/sessions/session_parsing.h"

#include <QJsonArray>

#include "agents/sessions/session_lines.h"
#include "base/characters.h"

namespace vebo::SessionParsing {

namespace {

/// The next line of the file's beginning, in which an agent may put much of its own before the
/// user's first words.
std::optional<QJsonObject> nextLine(QIODevice &file) {
    constexpr qint64 longest = 256 * 1024;
    if (file.atEnd() || file.pos() + 1 >= longest) // readLine() reads no single sign
        return {};
    // What remains of the beginning is the limit for the line, so reading never goes past it. A
    // longer line is cut, and as a broken object it comes out empty.
    return SessionLines::next(file, longest - file.pos());
}

/// Later the identifier is an argument of the agent's program, which must not take it for an
/// option.
bool isIdentifier(const QString &id) {
    return !id.startsWith('-');
}

/// What a person wrote.
std::optional<QString> userText(const QString &text) {
    const QString trimmed = text.trimmed();
    if (trimmed.isEmpty() || SessionLines::isNote(trimmed) || trimmed.startsWith('#'))
        return {};
    return trimmed;
}

std::optional<QString> userText(const QJsonValue &content) {
    if (content.isString())
        return userText(content.toString());
    std::optional<QString> first;
    for (const QJsonValue &part : content.toArray()) {
        // A list with anything but objects is taken as no text of a person, even if an earlier
        // part had one; therefore all parts are looked at.
        if (!part.isObject())
            return {};
        if (!first)
            first = userText(part["text"].toString());
    }
    return first;
}

QString titleOf(const QString &text) {
    // Blank lines at the start don't count. value(0) gives an empty text for an empty list, so a
    // missing title needs no case of its own.
    return shortened(text.split(anyLineBreak(), Qt::SkipEmptyParts).value(0), 60);
}

std::optional<QString> claudeUserText(const QJsonObject &line) {
    if (line["type"] != "user" || !SessionLines::isTalk(line))
        return {};
    return userText(line["message"].toObject()["content"]);
}

std::optional<QString> codexUserText(const QJsonObject &line) {
    const QJsonObject payload = line["payload"].toObject();
    // A user's message can stand in the file in two forms, here with its content and below as an
    // event. Whichever comes first with a fitting text gives the title.
    if (line["type"] == "response_item" && payload["type"] == "message" &&
        payload["role"] == "user")
        return userText(payload["content"]);
    if (line["type"] == "event_msg" && payload["type"] == "user_message")
        return userText(payload["message"]);
    return {};
}

} // namespace

std::optional<SessionSummary> claude(const QString &id, QIODevice &file,
                                     const QDateTime &modified) {
    std::optional<QString> folder, title;
    while (const auto line = nextLine(file)) {
        // Lines of a sub-agent give neither folder nor title, so its folder can't be taken for the
        // session's.
        if ((*line)["isSidechain"].toBool())
            continue;
        // The first folder stays, even if later lines name another.
        if (!folder && (*line)["cwd"].isString())
            folder = (*line)["cwd"].toString();
        if (!title)
            title = claudeUserText(*line);
        // With both found there is no need to read the rest of the beginning.
        if (folder && title)
            break;
    }
    if (!folder || !isIdentifier(id))
        return {};
    return SessionSummary{id, AITarget::claudeCode, *folder, titleOf(title.value_or(QString())),
                          modified};
}

std::optional<SessionSummary> codex(QIODevice &file, const QDateTime &modified) {
    const QJsonObject first = nextLine(file).value_or(QJsonObject());
    const QJsonObject session = first["payload"].toObject();
    const QString id = session["id"].toString();
    // The types are checked as well, since toString() would turn a missing identifier or folder
    // into an empty text.
    if (first["type"] != "session_meta" || session["thread_source"] == "subagent" ||
        !session["id"].isString() || !session["cwd"].isString() || !isIdentifier(id))
        return {};
    std::optional<QString> title;
    // The search goes on after the first line. Lines that give nothing, also unreadable ones, are
    // passed over until the beginning ends.
    while (!title) {
        const auto line = nextLine(file);
        if (!line)
            break;
        title = codexUserText(*line);
    }
    return SessionSummary{id, AITarget::codex, session["cwd"].toString(),
                          titleOf(title.value_or(QString())), modified};
}

} // namespace vebo::SessionParsing
