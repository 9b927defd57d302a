#pragma once

#include <functional>

#include <QIODevice>
#include <QJsonObject>

/// The files in which coding agents keep their sessions: one JSON object a line.
namespace vebo::SessionLines {

/// The next line of the file. Empty for one that holds no object, such as one cut off in its
/// middle.
QJsonObject next(QIODevice &file);

/// The same in the file's beginning, in which an agent may put much of its own before the user's
/// first words. Absent after that.
std::optional<QJsonObject> nextOfBeginning(QIODevice &file);

/// Whether an agent wrote this where the user's words stand.
bool isNote(const QString &text);

/// The title that a message of the user gives to its session, if a person wrote it.
std::optional<QString> title(const QJsonValue &content);

/// What the first line that gives a title calls the session; empty without one.
QString firstTitle(QIODevice &file,
                   const std::function<std::optional<QString>(const QJsonObject &)> &titleOf);

/// The texts of a message's parts, or a text that stands for itself.
QString text(const QJsonValue &content);

} // namespace vebo::SessionLines
