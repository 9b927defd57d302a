#pragma once

#include <QUrl>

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

class HttpConnections;
class HttpTransfer;

/// An answer that is read while it arrives. Destroying it ends the request.
class HttpReply {
public:
    HttpReply(HttpReply &&) noexcept;
    ~HttpReply();

    /// The status code, once the head of the answer is there. An error status is no failure: its
    /// body often says why.
    Task<Result<int>> status();
    QByteArray header(const char *name) const;

    /// The next bytes, or nothing at the end.
    Task<Result<std::optional<QByteArray>>> read();
    /// The next line without its line break, or nothing at the end.
    Task<Result<std::optional<QByteArray>>> readLine();
    /// All that is left, up to 64 MB.
    Task<Result<QByteArray>> readAll();

private:
    friend class HttpClient;
    explicit HttpReply(std::unique_ptr<HttpTransfer> transfer);

    std::unique_ptr<HttpTransfer> transfer_;
    LineBuffer lines_;
};

/// A redirect is followed only within the same origin, so that no key reaches another host.
class HttpClient {
public:
    HttpReply send(const HttpRequest &request);
    /// All that stands at the address; an error status is a failure.
    Task<Result<QByteArray>> get(QUrl address);

private:
    std::shared_ptr<HttpConnections> connections_; ///< made by the first request
};

} // namespace vebo
