#pragma once

#include "brains/local/ollama_protocol.h"
#include "system/http/http_client.h"
#include "system/process/child_process.h"

namespace vebo {

/// An answer that is read while the model writes it. Destroying it stops the model.
class OllamaAnswer {
public:
    explicit OllamaAnswer(HttpReply reply)
        : reply_(std::move(reply)) {}

    /// The next piece with text or tool calls, or nothing at the end.
    Task<Result<std::optional<OllamaChunk>>> next();

private:
    HttpReply reply_;
    bool isAccepted_ = false;
    bool isWhole_ = false;
};

/// The local model server, the `ollama` program.
class OllamaClient {
public:
    static QUrl usualAddress() { return QUrl("http://127.0.0.1:11434"); }

    OllamaClient(Clock &clock, QUrl address)
        : clock_(clock)
        , address_(std::move(address)) {}

    /// Whether a server answers, after starting one when there was none.
    Task<bool> ensureServer();
    /// Ends the server that was started here, never one that ran before.
    void stopServer() { server_.reset(); }

    /// Sorted; empty when there is no answer.
    Task<QStringList> installedModels();
    /// `onLine` gets the server's progress.
    Task<Result<>> pull(QString model, std::function<void(const QByteArray &)> onLine);
    OllamaAnswer chat(const OllamaRequest &request);

private:
    Task<bool> isRunning();
    bool startServer(const QString &program);
    HttpReply send(const QString &path, const QByteArray &body, milliseconds idleLimit);

    Clock &clock_;
    QUrl address_;
    HttpClient http_;
    std::unique_ptr<ChildProcess> server_; ///< the one started here
    milliseconds startingUntil_ = 0ms;     ///< it is given this long to answer
};

} // namespace vebo
