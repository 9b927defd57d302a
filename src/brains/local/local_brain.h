#pragma once

#include "base/task_queue.h"
#include "brains/conversation_history.h"
#include "brains/local/live_question.h"
#include "brains/local/ollama_client.h"
#include "brains/local/pull_progress.h"
#include "brains/tool_brain.h"
#include "model/values/brain_row.h"

namespace vebo {

class Settings;

/// The brain that answers through the model server on this computer.
///
/// All that an operation started ends with its Task: the request, and what it would have said or
/// remembered. Keep this object longer than the tasks.
class LocalBrain : public ToolBrain {
public:
    LocalBrain(const Settings &settings, Clock &clock,
               const QUrl &server = OllamaClient::usualAddress());

    using Status = LocalBrainStatus;
    const Status &status() const { return status_; }
    bool isReady() const { return status_.state == Status::State::ready; }
    const QStringList &installedModels() const { return installedModels_; }

    /// Finds or starts the server, looks for the chosen model and loads it.
    Task<> prepare(QString projects);
    /// Has the server read the system prompt before the first request, when it has changed.
    Task<> warm(QString projects);
    /// Downloads a model; true when it is there.
    Task<bool> pull(QString model, std::function<void(const PullProgress &)> onProgress);
    /// Ends the server that was started here.
    void stopServer() { client_.stopServer(); }

    QString facts;         ///< what the user asked to remember, as a part of the prompt
    bool easyOnly = false; ///< an online brain answers all but simple actions
    /// How long a full turn waits for the first word.
    milliseconds firstOutputLimit = 12s;

    // Turns. They give nothing when this brain did not answer; then nothing is remembered either.

    /// Carries out a simple action without a word. Gives nothing for any other request.
    Task<std::optional<TurnResult>> easyTurn(QString text, QString live);
    /// Answers any request; `projects` and `live` tell of the user's situation.
    Task<std::optional<TurnResult>> turn(QString text, QString projects, QString live,
                                         SentenceHandler onSentence);

    Task<std::optional<TurnResult>> followUp(QStringList allowing,
                                             SentenceHandler onSentence) override;
    void record(const ToolOutcome &outcome) override { history_.tool(outcome.text); }
    void notePrivate(const QList<BrainAction> &) override {} // nothing leaves this computer

    // Single requests, which no conversation remembers.

    /// Takes pieces of an answer while it is being written.
    using PieceHandler = std::function<void(const QString &)>;

    /// A question about a picture, a JPEG in base64.
    struct Look {
        QString image;
        QString system;
        QString request;
        QList<ChatMessage> earlier;
        int maxTokens = 300;
        PieceHandler onPiece = {};
    };
    /// What was written, even when the rest is missing.
    Task<std::optional<QString>> see(Look look);

    /// One line.
    Task<std::optional<QString>> complete(QString prompt, int maxTokens);

    /// Answers a question that was heard in a call or in the room; true when anything came.
    Task<bool> answerLive(LiveQuestion question, PieceHandler onPiece);
    /// Explains an answer that was given.
    Task<bool> explainLive(LiveQuestion question, QString answer, PieceHandler onPiece);

private:
    const Settings &settings_;
    Clock &clock_;
    OllamaClient client_;
    Status status_;
    QStringList installedModels_;
    ConversationHistory history_{10, std::chrono::minutes(20)};
};

} // namespace vebo
