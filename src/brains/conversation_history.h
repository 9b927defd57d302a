#pragma once

#include <QDateTime>

#include "brains/chat_message.h"
#include "model/brain.h"

namespace vebo {

/// The recent turns of the conversation, whichever brain answered. A turn is what one request
/// brought about: the user's message, then answers and what came of the tools that they called.
class ConversationHistory {
public:
    explicit ConversationHistory(int maxTurns)
        : maxTurns_(maxTurns) {}

    /// Tells a follow-up that a newer request has overtaken it.
    int begunTurns() const { return begunTurns_; }

    void beginTurn(const QString &user, const QDateTime &now, const QString &openContent = {});
    void assistant(const QString &text, const QList<ToolCall> &toolCalls);
    void tool(const QString &outcome);
    /// The latest outcome, and the answer to it.
    void forgetLast();
    void clear() {
        turns_.clear();
        privateTurns_.reset();
        foreignTexts_.clear();
    }
    /// Before a brain reads it for a new request: all of it when too much time has passed or enough
    /// was said since the last private thing, else the older half of too many turns.
    void forgetOld(const QDateTime &now);

    /// What others have written comes in, and may speak out of every later answer.
    void noteForeign(const QString &text);
    QString foreignTexts() const { return foreignTexts_; }

    /// The last turn holds private things. Any answer after it may repeat them.
    void notePrivate();
    bool isPrivate() const { return privateTurns_.has_value(); }
    /// The last turn may tell of them.
    void guard();
    bool isGuarded() const { return !turns_.isEmpty() && turns_.last().isGuarded; }

    /// Of all turns that may be read.
    QList<ChatMessage> messages(const QDateTime &now,
                                Privacy privacy = Privacy::nobodyWhoLogs) const;

private:
    bool isForgotten(const QDateTime &now) const;

    int maxTurns_;
    struct Turn {
        QList<ChatMessage> messages;
        bool isGuarded = false;
    };
    QList<Turn> turns_; ///< the oldest first
    QString foreignTexts_;
    int begunTurns_ = 0;
    /// The conversation holds private things, and goes on for so many more turns.
    std::optional<int> privateTurns_;
    QDateTime lastTurn_;       ///< when it began
    qsizetype unanswered_ = 0; ///< tools called by the last answer, with no outcome yet
};

} // namespace vebo
