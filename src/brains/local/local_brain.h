#pragma once

#include "base/task_queue.h"
#include "brains/local/ollama_client.h"
#include "brains/local/pull_progress.h"
#include "brains/tool_brain.h"
#include "model/brain.h"
#include "model/providers/brain_row.h"

namespace vebo {

/// The brain that answers through the model server on this computer.
class LocalBrain : public ToolBrain, public Brain {
public:
    LocalBrain(Clock &clock, ConversationHistory &history, const QUrl &server);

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
    Task<std::optional<TurnResult>> easyTurn(QString text, Situation live);
    /// Answers any request. `live` tells of the user's situation.
    Task<std::optional<TurnResult>> turn(QString text, QString projects, Situation live,
                                         SentenceHandler onSentence);

    enum class Failure { tooSlow, lacksMemory, noAnswer };
    /// Why the last turn gave nothing.
    Failure lastFailure() const { return lastFailure_; }

    /// A failure has no sentence for the user.
    Task<Result<BrainAnswer>> ask(BrainQuestion question) override;

private:
    Task<std::optional<ModelAnswer>> askModel(QList<ChatMessage> messages, QList<QJsonObject> tools,
                                              Privacy privacy, SentenceHandler onSentence) override;
    Task<std::optional<ModelAnswer>> round(QList<ChatMessage> messages, QList<QJsonObject> tools,
                                           milliseconds limit, SentenceHandler onSentence);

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
                      std::optional<int> maxTokens = {});
    bool takesTools() const { return status_.model != modelWithoutTools_; }
    QString systemPrompt() const;
    QList<QJsonObject> tools() const;

    OllamaClient client_;
    Status status_;
    QStringList installedModels_;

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
