#pragma once

#include "base/clock.h"
#include "brains/conversation_history.h"
#include "brains/model_answer.h"
#include "brains/text_in_answer.h"
#include "brains/tool_brain.h"

namespace vebo {

/// What a brain is told of the user's situation.
struct Situation {
    QString whole;
    QString open; ///< what those may learn of it who may keep it

    Situation() = default;
    Situation(const QString &text) // NOLINT(google-explicit-constructor): often it is the same
        : Situation(text, text) {}
    Situation(const char *text) // NOLINT(google-explicit-constructor)
        : Situation(QString(text)) {}
    Situation(QString wholeText, QString openText)
        : whole(std::move(wholeText))
        , open(std::move(openText)) {}
};

/// A brain that knows what was said before. How its model is asked is up to each; what becomes of
/// an answer stands here.
///
/// All that an operation started ends with its Task. Of an answer that is cut short like that, what
/// was said is remembered. Keep this object longer than those tasks.
class ConversingBrain : public ToolBrain {
public:
    Task<std::optional<TurnResult>> followUp(QStringList allowing,
                                             SentenceHandler onSentence) override;
    void record(const DeedOutcome &outcome) override { history_.tool(outcome.text); }
    void forgetLast() override { history_.forgetLast(); }
    void notePrivate(const QList<BrainAction> &actions) override;
    void noteForeignText() override { history_.noteForeign(ConversationHistory::Foreign::texts); }
    QString told() const override;

    bool isInConversation() const { return !history_.messages(clock_.now()).isEmpty(); }
    void forgetConversation() { history_.clear(); }

    /// For several brains that answer the same user.
    using Conversation = std::shared_ptr<ConversationHistory>;
    static Conversation newConversation(int maxTurns) {
        return std::make_shared<ConversationHistory>(maxTurns, std::chrono::minutes(20));
    }

protected:
    ConversingBrain(Clock &clock, Conversation conversation)
        : clock_(clock)
        , conversation_(std::move(conversation)) {}

    /// Has the model answer the last of the messages. Without a listener nothing of it is heard
    /// before its end, for it may be a long text. Nothing when there is no answer.
    virtual Task<std::optional<ModelAnswer>> askModel(QList<ChatMessage> messages,
                                                      QList<QJsonObject> tools, Privacy privacy,
                                                      SentenceHandler onSentence) = 0;

    /// The request with the situation in which it was made.
    static ChatMessage message(const QString &request, const Situation &live);
    /// Answers a request with all that may be told of the conversation.
    Task<std::optional<TurnResult>> answer(QString text, Situation live, Privacy privacy,
                                           SentenceHandler onSentence);
    /// Its calls are none when the user only wants to read one.
    ModelAnswer understood(const QString &text, const QList<ToolCall> &calls,
                           const QString &read) const;
    void begin(const ChatMessage &request, Privacy privacy);
    TurnResult finish(ModelAnswer answer);

    Clock &clock_;

private:
    const Conversation conversation_;

protected:
    ConversationHistory &history_ = *conversation_;

private:
    Task<std::optional<ModelAnswer>> read(QList<ChatMessage> messages, QStringList tools,
                                          Privacy privacy, SentenceHandler onSentence);

    QString request_;
    TextInAnswer text_; ///< of this request
    bool readsMarked_ = false;
};

} // namespace vebo
