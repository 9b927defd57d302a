/*
 * Talks over HTTP with the model server on this computer, and starts that server when there is
 * none. ensureServer() comes first: it looks for an answering server, starts the program if needed
 * and polls until it answers or its time is up. chat() then returns an OllamaAnswer, whose next()
 * reads the streamed lines one after another and keeps the server's error text for later
 * questions. Before a chat and before each look for a running server, the owner of the port is
 * checked.
 */
#include "brains/local/ollama_client.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>

#include "base/log.h"
#include "brains/answer_stream.h"
#include "brains/local/server_owner.h"
#include "system/process/cli_environment.h"

namespace vebo {

static constexpr milliseconds startLimit = 6s;
static constexpr milliseconds startPoll = 250ms;
// It only bounds how much text is accepted. The request itself carries no limit when none was
// given.
static constexpr int usualTokens = 900; ///< of an answer that is given no limit

/// What was sent to the model, for a developer who asks for it.
static void dump(const QByteArray &body, const QDateTime &now) {
    const QString folder = qEnvironmentVariable("VEBO_DUMP_REQUESTS");
    if (folder.isEmpty())
        return;
    // The folder must exist, since QFile creates none. The time in milliseconds keeps the names
    // apart: chat-1000.json, chat-1250.json.
    QFile file(QString("%1/chat-%2.json").arg(folder).arg(now.toMSecsSinceEpoch()));
    if (file.open(QFile::WriteOnly))
        file.write(body);
}

/// One that only turns texts into numbers, for searching them.
static bool isForEmbeddings(const QJsonValue &model) {
    return model["name"].toString().contains("embed", Qt::CaseInsensitive) ||
           model["details"]["family"].toString().contains("bert", Qt::CaseInsensitive);
}

Task<Result<std::optional<OllamaChunk>>> OllamaAnswer::next() {
    if (!reply_)
        co_return failure(Error::Code::refused, {}, "the server is another user's");
    // The status is awaited once; later calls go straight to the lines.
    if (!isAccepted_) {
        const int status = CO_TRY(co_await reply_->status());
        if (status != 200) {
            // Kept before failing, because lacksMemory() and refusesTools() search this text
            // afterwards.
            error_ = QString::fromUtf8(CO_TRY(co_await reply_->readAll()));
            co_return failure(Error::Code::refused,
                              QString("Ollama %1: %2").arg(status).arg(error_),
                              QString("status %1").arg(status));
        }
        isAccepted_ = true;
    }
    // Lines without text or calls are passed over. A last line with text is returned first, and
    // the next call finds isWhole_ set and reports the end.
    while (!isWhole_) {
        const auto line = CO_TRY(co_await reply_->readLine());
        if (!line)
            co_return failure(Error::Code::unavailable, "no connection", "the answer is cut off");
        const OllamaChunk chunk = OllamaProtocol::parse(*line);
        // An error doesn't end the reading by itself. Its chunk isn't the last one, so the answer
        // fails when the lines run out.
        if (!chunk.error.isEmpty()) { // what follows the colon may repeat what the model wrote
            qCWarning(brainLog) << "ollama:" << chunk.error.section(':', 0, 0);
            error_ = chunk.error;
        }
        // Calls use up the room as well, or endless calls would never be stopped. With room for
        // 10, a piece of 8 leaves 2 and one of 3 more fails; a remainder of exactly 0 still
        // passes.
        room_ -= chunk.text.size();
        for (const ToolCall &call : chunk.calls)
            room_ -= call.name.size() + call.argumentsJSON.size();
        if (room_ < 0)
            co_return failure(Error::Code::invalid, {}, "the answer has no end");
        isWhole_ = chunk.isLast;
        isCutOff_ = chunk.isCutOff;
        if (!chunk.text.isEmpty() || !chunk.calls.isEmpty())
            co_return chunk;
    }
    co_return std::nullopt;
}

Task<bool> OllamaClient::ensureServer() {
    if (co_await isRunning())
        co_return true;
    // isRunning() is false for another user's server too, and no second one may be started against
    // that. A port on which nobody listens doesn't count as another's.
    if (isOthers())
        co_return false;
    if (!hasServer()) {
        const QString program = co_await CLIEnvironment::find("ollama");
        // hasServer() is asked again because another call may have started one during the search;
        // a second start would replace it.
        if (program.isEmpty() || (!hasServer() && !startServer(program)))
            co_return false;
    }
    // A call that finds the server still starting shares its deadline instead of getting 6 s of
    // its own. The loop also ends when the program dies.
    while (hasServer() && clock_.uptime() < startingUntil_) {
        co_await clock_.pause(startPoll);
        if (co_await isRunning())
            co_return true;
    }
    co_return false;
}

bool OllamaClient::startServer(const QString &program) {
    ChildCommand command{
        .program = program, .arguments = {"serve"}, .environment = CLIEnvironment::environment()};
    command.environment.insert("OLLAMA_FLASH_ATTENTION", "1");
    // The server uses a quantized cache only with flash attention on, so the two settings belong
    // together.
    command.environment.insert("OLLAMA_KV_CACHE_TYPE", "q8_0");
    auto server = std::make_unique<ChildProcess>();
    if (!server->start(command))
        return false;
    server_ = std::move(server);
    startingUntil_ = clock_.uptime() + startLimit;
    return true;
}

bool OllamaClient::isOthers() const {
    // The table is read anew each time, as the port can change hands. The address must name its
    // port: QUrl gives -1 without one, which would turn into 65535.
    return !ServerOwner::isTrusted(quint16(address_.port()));
}

Task<bool> OllamaClient::isRunning() {
    if (isOthers())
        co_return false;
    HttpReply reply = send("/api/version", {}, 1500ms);
    const auto status = co_await reply.status();
    co_return status && *status == 200;
}

Task<QStringList> OllamaClient::installedModels() {
    HttpReply reply = send("/api/tags", {}, 30s);
    const auto body = co_await reply.readAll();
    QStringList names;
    if (body)
        for (const QJsonValue &model : QJsonDocument::fromJson(*body)["models"].toArray())
            if (model["name"].isString() && !isForEmbeddings(model))
                names += model["name"].toString();
    names.sort();
    co_return names;
}

Task<Result<>> OllamaClient::pull(QString model, std::function<void(const QByteArray &)> onLine) {
    const QJsonObject request{{"model", model}, {"stream", true}};
    HttpReply reply = send("/api/pull", QJsonDocument(request).toJson(QJsonDocument::Compact), 1h);
    // Success means only that the lines came to their end. Whether the download worked is told in
    // the lines themselves, which PullProgress can read.
    while (const auto line = CO_TRY(co_await reply.readLine()))
        onLine(*line);
    co_return Result<>();
}

OllamaAnswer OllamaClient::chat(const OllamaRequest &request) {
    const QByteArray body = OllamaProtocol::chatRequest(request);
    dump(body, clock_.now());
    const qsizetype longest = AnswerStream::longest(request.maxTokens.value_or(usualTokens));
    // The answer is made without a reply, so the caller learns of the refusal from its first
    // next().
    if (isOthers())
        return OllamaAnswer({}, longest);
    return OllamaAnswer(send("/api/chat", body, 90s), longest);
}

HttpReply OllamaClient::send(const QString &path, const QByteArray &body, milliseconds idleLimit) {
    HttpRequest request{.url = address_, .body = body, .idleLimit = idleLimit};
    request.url.setPath(path);
    if (!body.isEmpty()) {
        request.method = "POST";
        request.headers = {{"Content-Type", "application/json"}};
    }
    return http_.send(request);
}

} // namespace vebo
