/*
 * Keeps the turns that models read back and drops them once they are stale. beginTurn opens a
 * turn; assistant and tool append to the newest one and do nothing while there is none.
 * notePrivate starts a countdown that each new turn lowers, and forgetOld clears everything at
 * zero. So forgetOld belongs before beginTurn, or it could wipe the turn just begun.
 */
#include "brains/conversation_history.h"

namespace vebo {

using Role = ChatMessage::Role;

bool ConversationHistory::isForgotten(const QDateTime &now) const {
    return !lastTurn_.isValid() || lastTurn_.addSecs(20 * 60) < now;
}

void ConversationHistory::forgetOld(const QDateTime &now) {
    // An unset countdown doesn't equal 0, so without private things only age clears all. With a
    // maximum of 12, 13 turns shrink to the newest 6.
    if (privateTurns_ == 0 || isForgotten(now))
        clear();
    else if (turns_.size() > maxTurns_)
        turns_ = turns_.last(std::max(maxTurns_ / 2, 1));
    lastTurn_ = now;
}

void ConversationHistory::beginTurn(const QString &user, const QDateTime &now,
                                    const QString &openContent) {
    if (isForgotten(now))
        clear();
    ++begunTurns_;
    if (privateTurns_ > 0)
        --*privateTurns_;
    // Models expect an outcome for each tool that they called.
    while (!turns_.isEmpty() && unanswered_ > 0)
        tool("cancelled");
    unanswered_ = 0;
    turns_.append(
        {.messages = {{.role = Role::user, .content = user, .openContent = openContent}}});
    lastTurn_ = now;
}

void ConversationHistory::assistant(const QString &text, const QList<ToolCall> &toolCalls) {
    if (turns_.isEmpty())
        return;
    turns_.last().messages.append({Role::assistant, text, toolCalls});
    unanswered_ = toolCalls.size();
}

void ConversationHistory::tool(const QString &outcome) {
    if (turns_.isEmpty())
        return;
    turns_.last().messages.append({Role::tool, outcome});
    unanswered_ = std::max<qsizetype>(unanswered_ - 1, 0);
}

void ConversationHistory::forgetLast() {
    // Takes messages off the last turn up to and including its newest outcome: user, call,
    // outcome, answer becomes user, call.
    for (bool isOutcome = false;
         !isOutcome && !turns_.isEmpty() && !turns_.last().messages.isEmpty();)
        isOutcome = turns_.last().messages.takeLast().role == Role::tool;
}

void ConversationHistory::noteForeign(const QString &text) {
    if (!foreignTexts_.contains(text))
        foreignTexts_ += text + '\n';
}

void ConversationHistory::notePrivate() {
    privateTurns_ = maxTurns_;
    guard();
}

void ConversationHistory::guard() {
    if (!turns_.isEmpty())
        turns_.last().isGuarded = true;
}

QList<ChatMessage> ConversationHistory::messages(const QDateTime &now, Privacy privacy) const {
    QList<ChatMessage> messages;
    if (!isForgotten(now))
        for (const Turn &turn : turns_)
            if (privacy != Privacy::anybody || !turn.isGuarded)
                messages += turn.messages;
    return messages;
}

} // namespace vebo
