#pragma once

#include "base/task_queue.h"
#include "brains/conversation_history.h"
#include "brains/local/ollama_client.h"
#include "brains/local/pull_progress.h"
#include "brains/text_in_answer.h"
#include "brains/tool_brain.h"
#include "model/brain.h"
#include "model/providers/brain_row.h"

namespace vebo {

/// The brain that answers through the model server on this computer.
///
/// All that an operation started ends with its Task. Of an answer that is cut short like that, what
/// was said is remembered. Keep this object longer than those tasks.
class LocalBrain : public ToolBrain, public Brain {
public:
    explicit LocalBrain(Clock &clock, const QUrl &server = OllamaClient::usualAddress());

    using Status = LocalBrainStatus;
    const Status &status() const { return status_; }
    bool isReady() const { return status_.state == Status::State::ready; }
    /// Somebody has just waited for it in vain. Who can do without it doesn't wait again so soon.
    bool isSlow() const { return clock_.uptime() < slowUntil_; }
    void noteTimeOut() { slowUntil_ = clock_.uptime() + 1min; }
    /// The model has read another prompt since: it reads the conversation's again, so that the next
    /// request needn't wait for that.
    void warmAgain();
    const QStringList &installedModels() const { return installedModels_; }

    QString facts;         ///< what the user asked to remember, as a part of the prompt
    bool easyOnly = false; ///< an online brain answers all but simple actions
    /// How long a full turn waits for the first word.
    milliseconds firstOutputLimit = 12s;

    /// Finds or starts the server, looks for the chosen model and loads it. `projects` is a part
    /// of the prompt, here and below.
    Task<> prepare(QString projects);
    /// Has the model read the system prompt before the first request, when that, the model or how
    /// long it stays loaded has changed.
    Task<> warm(QString projects);
    /// Downloads a model; true when all of it is there.
    Task<bool> pull(QString model, std::function<void(const PullProgress &)> onProgress);
    /// Ends the server that was started here.
    void stopServer() { client_.stopServer(); }

    // Turns. They give nothing when this brain did not answer, and then remember nothing either.

    /// Picks the tools of a simple action without a word. Gives nothing for any other request.
    Task<std::optional<TurnResult>> easyTurn(QString text, QString live);
    /// Answers any request. `live` tells of the user's situation.
    Task<std::optional<TurnResult>> turn(QString text, QString projects, QString live,
                                         SentenceHandler onSentence);

    Task<std::optional<TurnResult>> followUp(QStringList allowing,
                                             SentenceHandler onSentence) override;
    void record(const DeedOutcome &outcome) override { history_.tool(outcome.text); }
    void notePrivate(const QList<BrainAction> &actions) override;
    void noteForeignText() override { history_.noteForeignText(); }

    enum class Failure { tooSlow, lacksMemory, noAnswer };
    /// Why the last turn gave nothing.
    Failure lastFailure() const { return lastFailure_; }
    bool isInConversation() const { return !history_.messages(clock_.now()).isEmpty(); }
    void forgetConversation() { history_.clear(); }

    /// A failure has no sentence for the user.
    Task<Result<BrainAnswer>> ask(BrainQuestion question) override;

private:
    /// What the model made of one request.
    struct Round {
        QString text; ///< what was heard of it, when it was broken off
        QList<ToolCall> calls;
        bool hasSpeech = false;
        bool hasLostCalls = false;
        AnswerEnd end = AnswerEnd::whole;
        bool isEmpty() const { return !hasSpeech && calls.isEmpty(); }
    };
    Task<std::optional<Round>> round(QList<ChatMessage> messages, QList<QJsonObject> tools,
                                     milliseconds limit, SentenceHandler onSentence);
    /// Asks with the whole conversation.
    Task<std::optional<Round>> answerTo(QString request, SentenceHandler onSentence);
    void begin(const QString &request);
    TurnResult finish(const Round &round);

    using PieceHandler = std::function<void(const QString &)>;
    /// Asks without a conversation and without tools.
    Task<Result<>> write(const BrainQuestion &question, PieceHandler onPiece);

    Task<> preload(QString prompt, QList<QJsonObject> tools);
    Task<> unload(QString model);
    /// Waits until the model is loaded; false when there is none.
    Task<bool> loaded();
    /// A server that has died is started anew.
    Task<bool> revive();

    OllamaAnswer chat(const QList<ChatMessage> &messages, const QList<QJsonObject> &tools,
                      std::optional<int> maxTokens = {}, const QJsonObject &schema = {});
    bool takesTools() const { return status_.model != modelWithoutTools_; }
    QString systemPrompt() const;
    QList<QJsonObject> tools() const;

    Clock &clock_;
    OllamaClient client_;
    Status status_;
    QStringList installedModels_;
    QString lastProjects_;
    ConversationHistory history_{10, std::chrono::minutes(20)};
    int turnCount_ = 0; ///< tells a follow-up that a newer request has overtaken it
    TextInAnswer text_; ///< of this request

    Failure lastFailure_ = Failure::tooSlow;
    bool isServerGone_ = false;
    milliseconds slowUntil_ = 0ms;
    QString modelWithoutTools_; ///< it refuses every question that comes with some

    QStringList warmedWith_; ///< the model, how long it stays, and the prompt
    TaskQueue preloads_;     ///< turns wait for them
    TaskQueue rounds_;
    TaskGroup preloading_;
};

} // namespace vebo
