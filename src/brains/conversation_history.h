#pragma once

#include <chrono>

#include <QDateTime>

#include "brains/chat_message.h"
#include "model/brain.h"

namespace vebo {

/// The recent turns of a brain's conversation. A turn is what one request brought about: the user's
/// message, then answers and what came of the tools that they called.
class ConversationHistory {
public:
    /// The older half is forgotten when there are more than `maxTurns`, and everything when no turn
    /// has begun for `idleReset`.
    ConversationHistory(int maxTurns, std::chrono::seconds idleReset)
        : maxTurns_(maxTurns)
        , idleReset_(idleReset) {}

    int maxTurns() const { return maxTurns_; }

    void beginTurn(const QString &user, const QDateTime &now, const QString &openContent = {});
    void assistant(const QString &text, const QList<ToolCall> &toolCalls);
    void tool(const QString &outcome);
    void clear() {
        turns_.clear();
        holdsForeignText_ = false;
    }

    /// What others have written comes in, and may speak out of every later answer.
    void noteForeignText() { holdsForeignText_ = true; }
    bool holdsForeignText() const { return holdsForeignText_; }

    /// The last turn holds private things, or what was told of them before.
    void guard();
    bool isGuarded() const { return !turns_.isEmpty() && turns_.last().isGuarded; }

    /// Of all turns that may be read.
    QList<ChatMessage> messages(const QDateTime &now,
                                Privacy privacy = Privacy::nobodyWhoLogs) const;

private:
    bool isForgotten(const QDateTime &now) const;

    int maxTurns_;
    std::chrono::seconds idleReset_;
    struct Turn {
        QList<ChatMessage> messages;
        bool isGuarded = false;
    };
    QList<Turn> turns_; ///< the oldest first
    bool holdsForeignText_ = false;
    QDateTime lastTurn_;       ///< when it began
    qsizetype unanswered_ = 0; ///< tools called by the last answer, with no outcome yet
};

} // namespace vebo
