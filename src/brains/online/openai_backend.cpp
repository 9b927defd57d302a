/*
 * Asks one model over HTTP and gathers its streamed answer into an UpperReply. openAIBackend binds
 * the provider, the model and the credential to the coroutine ask, which sends the request, waits
 * for the status and then reads line by line. OpenAIProtocol turns each line into a chunk, whose
 * text is both added to the answer and passed to onText. A status other than 200 goes through
 * refusal, which builds the error from the body and the Retry-After header.
 */
#include "brains/online/upper_backend.h"

#include "brains/answer_stream.h"
#include "brains/online/openai_protocol.h"
#include "brains/online/provider_http.h"

namespace vebo {

namespace {

using Kind = UpperError::Kind;

constexpr double temperature = 0.3;
/// How long some providers take for what they send after the end mark.
constexpr milliseconds afterTheEnd = 1s;

/// Reads no more than an error message needs, however long the page is.
Task<UpperError> refusal(HttpReply &reply, int status) {
    QByteArray body;
    // The size is checked before each line, so the last one may take the body past 2000 bytes. A
    // broken connection ends the loop as well, and the message is then made from what has come so
    // far.
    while (body.size() <= 2000) {
        const auto line = co_await reply.readLine();
        if (!line || !*line)
            break;
        body += **line;
    }
    co_return UpperError{
        Kind::http, OpenAIProtocol::errorMessage(body), status,
        OpenAIProtocol::retryAfter(reply.header("Retry-After"), QDateTime::currentDateTimeUtc())};
}

HttpReply send(ProviderHttp &http, const QString &providerID, const ProviderCredential &credential,
               const QByteArray &body) {
    HttpRequest request{.url = QUrl(credential.baseURL + "/chat/completions"),
                        .method = "POST",
                        .headers = {{"Content-Type", "application/json"}},
                        .body = body,
                        .idleLimit = 90s};
    if (!credential.token.isEmpty())
        request.headers.append({"Authorization", "Bearer " + credential.token.toUtf8()});
    if (providerID == "openrouter") {
        request.headers.emplaceBack("HTTP-Referer", "https://quorvane.com/vebo");
        request.headers.emplaceBack("X-Title", "Vebo");
    }
    return http.send(request);
}

// All but the HTTP client are taken by value: the coroutine outlives the call that starts it, and
// references to the caller's texts could dangle once it is suspended.
Task<UpperResult> ask(ProviderHttp &http, QString providerID, QString model,
                      ProviderCredential credential, QString system, QList<ChatMessage> messages,
                      int maxTokens, TextHandler onText) {
    SystemClock clock;
    messages.prepend({ChatMessage::Role::system, system});
    HttpReply reply = send(http, providerID, credential,
                           OpenAIProtocol::request(model, messages, maxTokens, temperature));
    const auto status = co_await reply.status();
    if (!status)
        co_return upperFailure(Kind::silent, status.error().message);
    if (*status != 200)
        co_return std::unexpected(co_await refusal(reply, *status));

    // The accepted request is a first sign of life, before there is any text.
    onText({});
    UpperReply answer;
    bool hasEnded = false; // then the connection may break, or stay open for nothing
    while (true) {
        // Before the end mark only the request's own idle limit applies. After it, each further
        // line gets one second, and an empty optional means that this second has passed.
        const auto next = hasEnded ? co_await withTimeLimit(clock, afterTheEnd, reply.readLine())
                                   : std::optional(co_await reply.readLine());
        if (!next)
            co_return answer;
        const auto &line = *next;
        // A failed read and the end of the stream are both harmless after the end mark, but before
        // it the answer is incomplete and counts as failed.
        if (!line || !*line) {
            if (hasEnded)
                co_return answer;
            co_return upperFailure(Kind::failed,
                                   line ? "the answer has no end" : line.error().message);
        }
        const OpenAIProtocol::Chunk chunk = OpenAIProtocol::parse(**line);
        // The HTTP status was already 200 here, so an error within the stream gets 500 in its
        // place.
        if (!chunk.error.isEmpty())
            co_return std::unexpected(UpperError{Kind::http, chunk.error, 500});
        // Checked before appending, so the answer stays within the limit: the chunk that would
        // cross it is dropped whole, and the stream isn't read any further.
        if (answer.text.size() + chunk.text.size() > AnswerStream::longest(maxTokens)) {
            answer.isCutOff = true;
            co_return answer;
        }
        answer.text += chunk.text;
        if (chunk.isThought || !chunk.text.isEmpty())
            onText(chunk.text);
        // The usage may come in a chunk after the one with the finish reason, which is why reading
        // goes on after the end. A chunk without it keeps the earlier one.
        answer.usage = chunk.usage ? chunk.usage : answer.usage;
        answer.isCutOff |= chunk.isCutOff;
        hasEnded |= chunk.isLast; // though some providers send more after the end mark
    }
}

} // namespace

UpperBackend openAIBackend(ProviderHttp &http, const QString &providerID, const QString &model,
                           const ProviderCredential &credential) {
    // The texts and the credential are copied into the backend, but the HTTP client is held by
    // reference and must outlive it.
    return std::bind_front(ask, std::ref(http), providerID, model, credential);
}

} // namespace vebo
