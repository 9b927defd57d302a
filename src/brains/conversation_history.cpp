#include "brains/conversation_history.h"

namespace vebo {

using Role = ChatMessage::Role;

bool ConversationHistory::isForgotten(const QDateTime &now) const {
    return !lastTurn_.isValid() || lastTurn_.addSecs(idleReset_.count()) < now;
}

void ConversationHistory::beginTurn(const QString &user, const QDateTime &now,
                                    const QString &openContent) {
    if (isForgotten(now))
        turns_.clear();
    // Models expect an outcome for each tool that they called.
    while (!turns_.isEmpty() && unanswered_ > 0)
        tool("cancelled");
    unanswered_ = 0;
    turns_.append({{.role = Role::user, .content = user, .openContent = openContent}});
    if (turns_.size() > maxTurns_)
        turns_ = turns_.last(std::max(maxTurns_ / 2, 1));
    lastTurn_ = now;
}

void ConversationHistory::assistant(const QString &text, const QList<ToolCall> &toolCalls) {
    if (turns_.isEmpty())
        return;
    turns_.last().append({Role::assistant, text, toolCalls});
    unanswered_ = toolCalls.size();
}

void ConversationHistory::tool(const QString &outcome) {
    if (turns_.isEmpty())
        return;
    turns_.last().append({Role::tool, outcome});
    unanswered_ = std::max<qsizetype>(unanswered_ - 1, 0);
}

QList<ChatMessage> ConversationHistory::messages(const QDateTime &now) const {
    QList<ChatMessage> messages;
    if (!isForgotten(now))
        for (const QList<ChatMessage> &turn : turns_)
            messages += turn;
    return messages;
}

} // namespace vebo
