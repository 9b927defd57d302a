/*
 * Reads session files line by line and takes titles and texts from their messages. Each call goes
 * on from where the file stands. The search for a title ends after the first 256 KiB, while next()
 * reads on without a limit.
 */
#include "agents/providers/session_lines.h"

#include <QJsonArray>
#include <QJsonDocument>

#include "base/characters.h"

namespace vebo::SessionLines {

namespace {

std::optional<QString> titleOf(const QString &text) {
    const QString trimmed = text.trimmed();
    if (trimmed.isEmpty() || isNote(trimmed) || trimmed.startsWith('#'))
        return {};
    return shortened(trimmed.split(anyLineBreak(), Qt::SkipEmptyParts).value(0), 60);
}

QJsonObject read(QIODevice &file, qint64 longest) {
    return QJsonDocument::fromJson(file.readLine(longest)).object();
}

} // namespace

QJsonObject next(QIODevice &file) {
    // Zero means no limit to readLine().
    return read(file, 0);
}

std::optional<QJsonObject> nextOfBeginning(QIODevice &file) {
    constexpr qint64 longest = 256 * 1024;
    if (file.atEnd() || file.pos() + 1 >= longest) // readLine() reads no single sign
        return {};
    // The limit is what remains of the beginning. An object cut off there doesn't parse and comes
    // out empty.
    return read(file, longest - file.pos());
}

bool isNote(const QString &text) {
    return text.startsWith('<') || text.startsWith("[Request interrupted by user");
}

std::optional<QString> title(const QJsonValue &content) {
    if (content.isString())
        return titleOf(content.toString());
    std::optional<QString> first;
    for (const QJsonValue &part : content.toArray()) {
        // One part that is no object spoils the title even after a good one, so the loop goes on
        // once `first` is set.
        if (!part.isObject())
            return {};
        if (!first)
            first = titleOf(part["text"].toString());
    }
    return first;
}

QString firstTitle(QIODevice &file,
                   const std::function<std::optional<QString>(const QJsonObject &)> &titleOf) {
    // An empty object is still a line, so an unreadable one doesn't end the search.
    while (const auto line = nextOfBeginning(file))
        if (const auto title = titleOf(*line))
            return *title;
    return {};
}

QString text(const QJsonValue &content) {
    QStringList texts;
    for (const QJsonValue part : content.toArray())
        if (part["text"].isString())
            texts += part["text"].toString();
    // A plain string has no parts and is returned itself; otherwise the joined parts are the
    // default.
    return content.toString(texts.join('\n'));
}

} // namespace vebo::SessionLines
