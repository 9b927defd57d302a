/*
 * Sends requests through Qt's network manager and lets coroutines read the answer while it
 * arrives. The reply's signals only push a note into news_; the reading functions look at the
 * reply's state first and wait for a note when it has nothing for them. readLine() and readAll()
 * take their bytes from read(), and readEvent() builds on readLine(). Bytes held in lines_ aren't
 * seen by read() or readAll(), so an answer is read either by lines or by pieces.
 */
#include "system/http_client.h"

#include <QPointer>

namespace vebo {

namespace {

constexpr qsizetype largestBody = 64 << 20;

QNetworkRequest networkRequest(const HttpRequest &request) {
    QNetworkRequest result(request.url);
    result.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
                        QNetworkRequest::SameOriginRedirectPolicy);
    // Qt starts this time anew when bytes move, so 30 s becomes 30000 ms of silence, not of total
    // duration.
    result.setTransferTimeout(int(request.idleLimit.count()));
    result.setHeader(QNetworkRequest::UserAgentHeader, "Vebo"); // else Qt calls itself a browser
    for (const auto &[name, value] : request.headers)
        result.setRawHeader(name, value);
    return result;
}

} // namespace

HttpReply HttpClient::send(const HttpRequest &request) {
    return HttpReply(
        network_.sendCustomRequest(networkRequest(request), request.method, request.body));
}

HttpReply::HttpReply(QNetworkReply *reply)
    : reply_(reply) {
    // What is read too slowly waits at the other side, not in our memory.
    reply->setReadBufferSize(4 << 20);
    // Holds a copy of the channel and not this, so the connections stay valid when the HttpReply
    // is moved.
    const auto tell = [news = news_] { news.push({}); };
    QObject::connect(reply, &QNetworkReply::metaDataChanged, reply, tell);
    QObject::connect(reply, &QNetworkReply::readyRead, reply, tell);
    QObject::connect(reply, &QNetworkReply::finished, reply, tell);
}

void HttpReply::Abandon::operator()(QNetworkReply *reply) const {
    reply->abort();
    // Not deleted at once, as this may run within a signal of the reply itself.
    reply->deleteLater();
}

std::optional<Error> HttpReply::error() const {
    using Code = Error::Code;
    const QNetworkReply::NetworkError error = reply_->error();
    const QString detail = reply_->errorString();
    if (error == QNetworkReply::NoError)
        return std::nullopt;
    if (error == QNetworkReply::OperationCanceledError || error == QNetworkReply::TimeoutError)
        return Error{Code::timedOut, "no answer in time", detail};
    if (error == QNetworkReply::InsecureRedirectError)
        return Error{Code::refused, "the server redirects to another host", detail};
    // Qt numbers the errors it makes of a status from ContentAccessDenied upwards. A 404 is
    // therefore no error here and its body can be read, while a host that isn't found is one.
    const bool isStatus = error >= QNetworkReply::ContentAccessDenied;
    const bool isBroken = error == QNetworkReply::RemoteHostClosedError;
    if (isStatus && !isBroken)
        return std::nullopt;
    return Error{Code::unavailable, "no connection", detail};
}

Task<Result<int>> HttpReply::status() {
    while (true) {
        const QVariant status = reply_->attribute(QNetworkRequest::HttpStatusCodeAttribute);
        // A redirect has a status of its own before the answer's.
        if (status.isValid() && (status.toInt() / 100 != 3 || reply_->isFinished()) &&
            reply_->error() != QNetworkReply::InsecureRedirectError)
            co_return status.toInt();
        // A refused redirect gets here in spite of its valid status, so that error() can name the
        // reason.
        if (reply_->isFinished())
            co_return std::unexpected(
                error().value_or(Error{Error::Code::invalid, "no answer", {}}));
        co_await news_.next();
    }
}

Task<Result<std::optional<QByteArray>>> HttpReply::read() {
    while (true) {
        // Bytes come before the outcome: what arrived ahead of a failure is still handed out, and
        // a later call reports the failure.
        if (reply_->bytesAvailable() > 0)
            co_return reply_->readAll();
        if (reply_->isFinished()) {
            if (auto failed = error())
                co_return std::unexpected(*failed);
            co_return std::nullopt;
        }
        co_await news_.next();
    }
}

Task<Result<std::optional<QByteArray>>> HttpReply::readLine() {
    while (true) {
        auto line = lines_.takeLine();
        if (!line) {
            const auto bytes = CO_TRY(co_await read());
            if (bytes) {
                lines_.append(*bytes);
                continue;
            }
            // A last line without a line break still counts; an empty rest means the end.
            line = lines_.takeRest();
            if (line->isEmpty())
                co_return std::nullopt;
        }
        if (line->endsWith('\r'))
            line->chop(1);
        co_return line;
    }
}

Task<Result<QByteArray>> HttpReply::readAll() {
    QByteArray all;
    while (const auto bytes = CO_TRY(co_await read())) {
        all += *bytes;
        // Exactly 64 << 20 bytes pass, one more fails.
        if (all.size() > largestBody)
            co_return failure(Error::Code::invalid, "the answer is too long");
    }
    co_return all;
}

// Gathers lines until an empty one ends the event. The lines "event: a", "data: x", "data: y" and
// an empty one give the name "a" and the data "x\ny".
Task<Result<std::optional<ServerEvent>>> readEvent(HttpReply &reply) {
    ServerEvent event;
    bool hasData = false;
    while (const auto line = CO_TRY(co_await reply.readLine())) {
        if (line->isEmpty()) {
            // Without a data line there is no event, so a name that stands alone is forgotten.
            if (hasData)
                co_return event;
            event = {};
            continue;
        }
        // A line without a colon is a field with an empty value. One that begins with a colon has
        // an empty field name and is passed over, as are fields other than the two below.
        const qsizetype colon = line->indexOf(':');
        const QByteArray field = line->first(colon < 0 ? line->size() : colon);
        QByteArray value = colon < 0 ? QByteArray() : line->sliced(colon + 1);
        // Only one space belongs to the separator; a second one is part of the value.
        if (value.startsWith(' '))
            value.remove(0, 1);
        if (field == "event") {
            event.name = value;
        } else if (field == "data") {
            // hasData decides, not the length of the data, so an empty first data line counts:
            // "data:" and then "data: x" give "\nx".
            event.data += (hasData ? "\n" : "") + value;
            hasData = true;
        }
    }
    // Servers that end without the last empty line meant the event all the same.
    co_return hasData ? std::optional(event) : std::nullopt;
}

} // namespace vebo
