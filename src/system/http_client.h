#pragma once

#include <QNetworkAccessManager>
#include <QNetworkReply>

#include "base/clock.h"
#include "base/error.h"
#include "system/line_buffer.h"

namespace vebo {

struct HttpRequest {
    QUrl url;
    QByteArray method = "GET";
    QList<std::pair<QByteArray, QByteArray>> headers;
    QByteArray body;
    milliseconds idleLimit = 30s; ///< the longest silence of the other side
};

/// An answer that is read while it arrives. Destroying it ends the request.
class HttpReply {
public:
    /// The status code, once the head of the answer is there. An error status is no failure: its
    /// body often says why.
    Task<Result<int>> status();
    QByteArray header(const QByteArray &name) const { return reply_->rawHeader(name); }
    /// Qt takes a connection that breaks for the end of a chunked answer now and then. Where this
    /// is true, only what the answer says can tell that it is whole.
    bool mayBeCut() const { return header("Transfer-Encoding").toLower() == "chunked"; }

    /// The next bytes, or nothing at the end.
    Task<Result<std::optional<QByteArray>>> read();
    /// The next line without its line break, or nothing at the end.
    Task<Result<std::optional<QByteArray>>> readLine();
    /// All that is left, up to 64 MB.
    Task<Result<QByteArray>> readAll();

private:
    friend class HttpClient;
    struct Abandon {
        void operator()(QNetworkReply *reply) const;
    };
    explicit HttpReply(QNetworkReply *reply);
    std::optional<Error> error() const;

    std::unique_ptr<QNetworkReply, Abandon> reply_;
    Channel<std::monostate> news_; ///< something of the reply has changed
    LineBuffer lines_;
};

/// A redirect is followed only within the same origin, so that no key reaches another host.
class HttpClient {
public:
    HttpReply send(const HttpRequest &request);

private:
    QNetworkAccessManager network_;
};

/// One event of a server's event stream.
struct ServerEvent {
    QByteArray name; ///< empty for an ordinary message
    QByteArray data;
    bool operator==(const ServerEvent &) const = default;
};

/// The next event, or nothing at the end of the stream.
Task<Result<std::optional<ServerEvent>>> readEvent(HttpReply &reply);

} // namespace vebo
