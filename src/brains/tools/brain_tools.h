#pragma once

#include "base/text.h"
#include "brains/chat_message.h"
#include "model/actions/brain_action.h"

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

/// Whether a text holds something that was meant as the call of a tool, however badly written.
bool mentionsCall(const QString &text);

/// The action of each call, in their order.
QList<BrainAction> actions(const QList<ToolCall> &calls);

} // namespace vebo::BrainTools
