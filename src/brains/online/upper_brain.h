#pragma once

#include "brains/conversation_history.h"
#include "brains/online/chain_runner.h"
#include "brains/online/upper_protocol.h"
#include "brains/text_in_answer.h"
#include "brains/tool_brain.h"

namespace vebo {

/// What a brain is told of the user's situation.
struct Situation {
    QString whole;
    QString open; ///< what those may learn of it who may keep it

    Situation(const QString &text) // NOLINT(google-explicit-constructor): often it is the same
        : Situation(text, text) {}
    Situation(QString wholeText, QString openText)
        : whole(std::move(wholeText))
        , open(std::move(openText)) {}
};

/// The brain that answers through online models: the first of them that can, free ones first or the
/// best first, as the user likes. To ask it for a turn, and to cancel that turn:
///
///     const auto result = co_await upper.turn(text, projects, live, lane, onSentence);
///
///     turn_.stop(); // the TaskSlot in which that line runs; starting the next turn does the same
///
/// All that an operation started ends with its Task, also what would have been held against a
/// provider. Of an answer that is cut short like that, what was said is remembered. Keep this
/// object longer than those tasks.
class UpperBrain : public ToolBrain {
public:
    UpperBrain(OnlineServices services, BrainHealth &health, const QString &ledgerPath);

    QString facts; ///< what the user asked to remember, as a part of the prompt

    bool isAvailable() const;

    /// Answers a request and picks the tools for it. `projects` is a part of the prompt, `live`
    /// tells of the user's situation, and `onSentence` gets what is to be spoken while the answer
    /// is being written. Nothing when no brain answered.
    Task<std::optional<TurnResult>> turn(QString text, QString projects, Situation live, Lane lane,
                                         SentenceHandler onSentence);

    Task<std::optional<TurnResult>> followUp(QStringList allowing,
                                             SentenceHandler onSentence) override;
    void record(const DeedOutcome &outcome) override { history_.tool(outcome.text); }
    void notePrivate(const QList<BrainAction> &actions) override;
    void noteForeignText() override { history_.noteForeignText(); }
    bool isHeldBackByPrivacy() const override;
    bool isInConversation() const;
    void forgetConversation();

    /// For single requests, which no conversation remembers.
    ChainRunner &runner() { return runner_; }

private:
    struct Reply : UpperProtocol::Reply {
        QString written; ///< see `TurnResult`, for this and the next
        AnswerEnd end = AnswerEnd::whole;
        bool isByAnybody = false; ///< who answers without the user having set it up
    };
    Task<std::optional<Reply>> ask(QList<QJsonObject> tools, QList<ChatMessage> messages,
                                   Privacy privacy, SentenceHandler onSentence);
    TurnResult finish(const Reply &reply);
    Language language() const;

    OnlineServices services_;
    BrainHealth &health_;
    ChainRunner runner_;
    ConversationHistory history_{6, std::chrono::minutes(20)};
    QString lastProjects_;
    Lane lastLane_ = Lane::quick;
    TextInAnswer text_; ///< of this request
    int turnCount_ = 0; ///< tells a follow-up that a newer request has overtaken it
    /// The conversation holds private things, and goes on for so many more turns.
    std::optional<int> privateTurns_;
};

} // namespace vebo
