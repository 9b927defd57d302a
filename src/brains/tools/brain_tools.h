#pragma once

#include "model/values/brain_action.h"
#include "model/values/chat_message.h"

/// The tools that brains are offered, and the actions that they ask for with them.
namespace vebo::BrainTools {

/// All tools, as language models want them.
QList<QJsonObject> definitions(bool italian);
/// Those of these names.
QList<QJsonObject> definitions(bool italian, const QStringList &names);
/// The few for simple actions, and "escalate", which hands the request to a stronger brain.
QList<QJsonObject> easyDefinitions(bool italian);

/// Whether it is a tool for simple actions; "escalate" isn't.
bool isEasy(const QString &name);

/// The action of each call, in their order.
QList<BrainAction> actions(const QList<ToolCall> &calls);

} // namespace vebo::BrainTools
