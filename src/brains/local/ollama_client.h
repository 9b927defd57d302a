#pragma once

#include "brains/local/ollama_protocol.h"
#include "system/http/http_client.h"
#include "system/process/child_process.h"

namespace vebo {

/// An answer that is read while the model writes it. Destroying it stops the model.
class OllamaAnswer {
public:
    /// An answer of more than `longest` characters fails. So does one without a reply, which was
    /// never asked for.
    OllamaAnswer(std::optional<HttpReply> reply, qsizetype longest)
        : reply_(std::move(reply))
        , room_(longest) {}

    /// The next piece with text or tool calls, or nothing at the end.
    Task<Result<std::optional<OllamaChunk>>> next();

    /// Whether the server has said that the model doesn't fit into the memory.
    bool lacksMemory() const { return error_.contains("memory", Qt::CaseInsensitive); }
    /// Whether it has refused the question for the tools that came with it.
    bool refusesTools() const { return error_.contains("does not support tools"); }
    bool isCutOff() const { return isCutOff_; }

private:
    std::optional<HttpReply> reply_;
    bool isAccepted_ = false;
    bool isWhole_ = false;
    bool isCutOff_ = false;
    QString error_;  ///< in the server's words
    qsizetype room_; ///< for so many more characters
};

/// The local model server, the `ollama` program.
class OllamaClient {
public:
    static QUrl usualAddress() { return QUrl("http://127.0.0.1:11434"); }

    OllamaClient(Clock &clock, QUrl address)
        : clock_(clock)
        , address_(std::move(address)) {}

    /// Whether a server answers, after starting one when there was none or it has died.
    Task<bool> ensureServer();
    /// Another user has put a server in its place. Nothing is ever sent to that.
    bool isOthers() const;
    /// Ends the server that was started here, never one that ran before.
    void stopServer() { server_.reset(); }

    /// Those that can answer, sorted; empty when there is no answer.
    Task<QStringList> installedModels();
    /// `onLine` gets the server's progress.
    Task<Result<>> pull(QString model, std::function<void(const QByteArray &)> onLine);
    OllamaAnswer chat(const OllamaRequest &request);

private:
    Task<bool> isRunning();
    bool hasServer() const { return server_ && server_->isRunning(); }
    bool startServer(const QString &program);
    HttpReply send(const QString &path, const QByteArray &body, milliseconds idleLimit);

    Clock &clock_;
    QUrl address_;
    HttpClient http_;
    std::unique_ptr<ChildProcess> server_; ///< the one started here
    milliseconds startingUntil_ = 0ms;     ///< it is given this long to answer
};

} // namespace vebo
