#pragma once

#include <QIODevice>
#include <QJsonObject>

/// The files in which coding agents keep their sessions: one JSON object a line. Vebo only reads
/// them, also while an agent writes.
namespace vebo::SessionLines {

/// The next line of the file. Empty for one that holds no object, such as one cut off in its
/// middle.
QJsonObject next(QIODevice &file, qint64 longest = 0);

/// Whether a line of `claude` is a part of the talk between the user and the agent. Others are for
/// the agent alone, or belong to a sub-agent.
bool isTalk(const QJsonObject &line);

/// Whether an agent wrote this where the user's words stand.
bool isNote(const QString &text);

} // namespace vebo::SessionLines
