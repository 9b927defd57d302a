#pragma once

#include <functional>

#include "base/clock.h"
#include "brains/conversation_history.h"
#include "brains/model_answer.h"
#include "brains/text_in_answer.h"
#include "brains/tools/brain_action.h"
#include "model/deeds/deed_outcome.h"

namespace vebo {

/// What a brain made of a request.
struct TurnResult {
    QString text; ///< what it said, handed out sentence by sentence
    QList<BrainAction> actions;
    bool hasLostActions = false; ///< it asked for more, which could not be read or isn't allowed
    AnswerEnd end = AnswerEnd::whole;
    QString written = {};  ///< the answer in Markdown, when part of it can only be read
    bool isAgreed = false; ///< the user has said yes to the actions

    bool operator==(const TurnResult &) const = default;
};

/// Gets an answer's sentences while it is being written.
using SentenceHandler = std::function<void(const QString &)>;

/// What a brain is told of the user's situation.
struct Situation {
    QString whole;
    QString open = whole; ///< what those may learn of it who may keep it
    QString others = {};  ///< what others have written of it
};

/// A brain that knows what was said before. How its model is asked is up to each; what becomes of
/// an answer stands here.
///
/// All that an operation started ends with its Task. Of an answer that is cut short like that, what
/// was said is remembered. Keep this object longer than those tasks.
class ToolBrain {
public:
    virtual ~ToolBrain() = default;

    /// What the user asked to remember, as a part of the prompt for this request. `mayBeMisled`: it
    /// reads a text that others have written.
    using Facts = std::function<QString(const QString &request, bool mayBeMisled)>;
    Facts facts;

    /// Lets it go on after the outcomes recorded last. Nothing when it has nothing to add.
    Task<std::optional<TurnResult>> followUp(SentenceHandler onSentence = [](const QString &) {});

    /// What came of one of its calls. Call it once for each, in their order. Once that is private,
    /// nobody who may keep it hears of this turn.
    void record(const BrainAction &action, const DeedOutcome &outcome);
    /// What it is told instead.
    void record(const QString &note) { history_.tool(note); }
    /// What it says from now on is meant to be said, and no text that the user has asked for.
    void expectNoText() { text_ = {}; }
    /// Forgets what was recorded last, and the answer to it.
    void forgetLast() { history_.forgetLast(); }

    /// It was told what others have written, which stays in its conversation.
    void noteForeignText(const QString &text) { history_.noteForeign(text); }
    QString foreignTexts() const { return history_.foreignTexts(); }

    /// Whether that keeps it from asking a model which might answer.
    virtual bool isHeldBackByPrivacy() const { return false; }

    bool isInConversation() const { return !history_.messages(clock_.now()).isEmpty(); }
    void forgetConversation() { history_.clear(); }

protected:
    /// Several brains that answer the same user share one conversation.
    ToolBrain(Clock &clock, ConversationHistory &history)
        : clock_(clock)
        , history_(history) {}

    /// Has the model answer the last of the messages. Without a listener nothing of it is heard
    /// before its end, for it may be a long text. Nothing when there is no answer.
    virtual Task<std::optional<ModelAnswer>> askModel(QList<ChatMessage> messages,
                                                      QList<QJsonObject> tools, Privacy privacy,
                                                      SentenceHandler onSentence) = 0;

    /// The request with the situation in which it was made.
    ChatMessage message(const QString &request, const Situation &live);
    /// Answers a request with all that may be told of the conversation.
    Task<std::optional<TurnResult>> answer(QString text, Situation live, Privacy privacy,
                                           SentenceHandler onSentence);
    void begin(const ChatMessage &request, Privacy privacy);
    TurnResult finish(ModelAnswer answer);

    QString toldFacts() const {
        return facts ? facts(request_, !history_.foreignTexts().isEmpty()) : QString();
    }

    Clock &clock_;
    ConversationHistory &history_;
    QString lastProjects_; ///< a part of the prompt, too

private:
    Task<std::optional<ModelAnswer>> read(QList<ChatMessage> messages, Privacy privacy,
                                          SentenceHandler onSentence);

    QString request_;
    TextInAnswer text_; ///< which this request may want
};

} // namespace vebo
