#pragma once

#include "base/text.h"
#include "brains/chat_message.h"
#include "brains/tools/brain_action.h"

/// The tools that brains are offered, and the actions that they ask for with them.
namespace vebo::BrainTools {

/// All tools, as language models want them.
QList<QJsonObject> definitions(Language language);
/// The few for simple actions, and "escalate", which hands the request to a stronger brain.
QList<QJsonObject> easyDefinitions(Language language);

/// Whether it is a tool for simple actions; "escalate" isn't.
bool isEasy(const QString &name);

/// All tools by their names
QStringList names();
/// The name of the tool that is called so, or clearly meant by it; empty when there is none.
QString toolCalled(const QString &name);

/// The action of each call, in their order, for what the user has said.
QList<BrainAction> actions(const QList<ToolCall> &calls, const QDateTime &now,
                           const QString &request);

} // namespace vebo::BrainTools
