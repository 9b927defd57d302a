#pragma once

#include "base/error.h"
#include "system/http/http_connections.h"
#include "system/http/http_request.h"

namespace vebo {

/// One request on its way, with its redirects, and what has come of its answer.
class HttpTransfer {
public:
    /// The most of an answer that is kept in memory.
    static constexpr qsizetype largestBody = 64 << 20;

    HttpTransfer(std::shared_ptr<HttpConnections> connections, HttpRequest request);
    ~HttpTransfer();

    std::optional<int> status() const { return status_; }
    QByteArray header(const char *name) const;
    /// What has come since the last call.
    QByteArray takeBytes() { return std::exchange(bytes_, {}); }
    /// Nothing while it runs.
    const std::optional<Result<>> &outcome() const { return outcome_; }
    /// To be awaited, until one of the above has changed.
    Completion<> change() { return change_ = {}; }

private:
    static size_t readHeadLine(char *line, size_t, size_t size, void *self);
    static size_t readBody(char *bytes, size_t, size_t size, void *self);
    static int noteProgress(void *self, curl_off_t, curl_off_t received, curl_off_t,
                            curl_off_t sent);

    Result<> setHeaders();
    void start();
    void conclude(CURLcode result);
    void follow(const QUrl &target);
    void end(Result<> outcome);
    int latestStatus() const; ///< also of a redirect

    std::shared_ptr<HttpConnections> connections_;
    HttpRequest request_;
    CURL *curl_ = curl_easy_init();
    curl_slist *headers_ = nullptr;
    QTimer silence_;
    curl_off_t moved_ = 0; ///< bytes in both directions
    int redirects_ = 0;

    std::optional<int> status_;
    QByteArray bytes_;
    std::optional<Result<>> outcome_;
    Completion<> change_;
};

} // namespace vebo
