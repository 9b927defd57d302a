#pragma once

#include "brains/online/chain_runner.h"
#include "brains/tool_brain.h"

namespace vebo {

/// The brain that answers through online models: the first of them that can, free ones first or the
/// best first, as the user likes. To ask it for a turn, and to cancel that turn:
///
///     const auto result = co_await upper.turn(text, projects, live, lane, onSentence);
///
///     turn_.stop(); // the TaskSlot in which that line runs; starting the next turn does the same
///
/// What would have been held against a provider ends with its Task, too.
class UpperBrain : public ToolBrain {
public:
    UpperBrain(OnlineServices services, ConversationHistory &history, BrainHealth &health,
               const QString &ledgerPath);

    bool isAvailable() const;

    /// Answers a request and picks the tools for it. `projects` is a part of the prompt, `live`
    /// tells of the user's situation, and `onSentence` gets what is to be spoken while the answer
    /// is being written. Nothing when no brain answered.
    Task<std::optional<TurnResult>> turn(QString text, QString projects, Situation live, Lane lane,
                                         SentenceHandler onSentence);

    bool isHeldBackByPrivacy() const override;

    /// For single requests, which no conversation remembers.
    ChainRunner &runner() { return runner_; }

private:
    Task<std::optional<ModelAnswer>> askModel(QList<ChatMessage> messages, QList<QJsonObject> tools,
                                              Privacy privacy, SentenceHandler onSentence) override;

    OnlineServices services_;
    BrainHealth &health_;
    ChainRunner runner_;
    Lane lastLane_ = Lane::quick;
};

} // namespace vebo
