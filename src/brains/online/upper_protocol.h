#pragma once

#include <QJsonObject>

#include "base/text.h"
#include "brains/chat_message.h"

/// Tools for models that are only asked in plain text: they are listed in the system prompt, and
/// called by a JSON object {"actions": […]} at the end of an answer.
namespace vebo::UpperProtocol {

/// One line for each tool, from its definition for models that know tools.
QString toolList(const QList<QJsonObject> &definitions);

/// The same conversation in plain text: calls as the JSON that made them, results as messages of
/// the user.
QList<ChatMessage> plain(QList<ChatMessage> messages, Language language);

/// The conversation as a single text.
QString transcript(const QList<ChatMessage> &messages, Language language);

/// All that a program gets which takes nothing but a single text.
QString prompt(const QString &system, const QList<ChatMessage> &messages, Language language);

} // namespace vebo::UpperProtocol
