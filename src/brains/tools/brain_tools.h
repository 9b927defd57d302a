#pragma once

#include "base/text.h"
#include "brains/chat_message.h"
#include "brains/tools/brain_action.h"

/// The tools that brains are offered, and the actions that they ask for with them.
namespace vebo::BrainTools {

/// All tools, as language models want them.
QList<QJsonObject> definitions(Language language);
/// The tools of these names.
QList<QJsonObject> definitions(Language language, const QStringList &names);
/// The few for simple actions, and "escalate", which hands the request to a stronger brain.
QList<QJsonObject> easyDefinitions(Language language);

/// Whether it is a tool for simple actions; "escalate" isn't.
bool isEasy(const QString &name);

/// All tools by their names, as a list for `definitions`.
QStringList names();
/// The name of the tool that is called so, or clearly meant by it; empty when there is none.
QString toolCalled(const QString &name);
/// Drops the calls of other tools: what was read for a model may have told it to make them. True
/// when there were any.
bool dropOthers(QList<ToolCall> &calls, const QStringList &names);

/// The action of each call, in their order, for what the user has said.
QList<BrainAction> actions(const QList<ToolCall> &calls, const QDateTime &now,
                           const QString &request);

} // namespace vebo::BrainTools
