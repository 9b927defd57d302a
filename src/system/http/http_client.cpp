/*
 * Sends HTTP requests with libcurl and hands out status, headers and body as they arrive. Each
 * HttpReply owns an HttpTransfer, whose libcurl callbacks store what has come and complete
 * change_; the reply's coroutines then look again and wait anew if needed. Redirects are followed
 * here and not by libcurl, and the status stays empty until the head of the final answer is
 * complete. Destroying the reply stops its request.
 */
#include "system/http/http_client.h"

#include <QHostAddress>
#include <QNetworkProxyFactory>

#include "system/http/http_connections.h"

namespace vebo {

namespace {

using Code = Error::Code;

constexpr int mostRedirects = 10;

// Goes by the text alone, without a name lookup: a host name that is no IP address makes an
// invalid QHostAddress, which is no loopback.
bool isThisMachine(const QString &host) {
    return host == "localhost" || host.endsWith(".localhost") || QHostAddress(host).isLoopback();
}

/// The proxy that the desktop or the environment names, as far as Qt understands it; else empty.
QUrl proxyFor(const QUrl &address) {
    // Only the first proxy offered is used. An empty list gives a default one without a host name,
    // and so an empty address.
    const QNetworkProxy proxy =
        QNetworkProxyFactory::proxyForQuery(QNetworkProxyQuery(address)).value(0);
    QUrl url;
    if (proxy.hostName().isEmpty())
        return url;
    // With "socks5h" the proxy looks up the host name, not this machine.
    url.setScheme(proxy.type() == QNetworkProxy::Socks5Proxy ? "socks5h" : "http");
    url.setHost(proxy.hostName());
    url.setPort(proxy.port());
    if (!proxy.user().isEmpty()) {
        url.setUserName(proxy.user());
        url.setPassword(proxy.password());
    }
    return url;
}

/// Left alone, libcurl reads the environment itself, and knows more ways to name a proxy there.
void chooseProxy(CURL *curl, const QUrl &address) {
    if (isThisMachine(address.host()))
        curl_easy_setopt(curl, CURLOPT_PROXY, "");
    else if (const QUrl proxy = proxyFor(address); !proxy.isEmpty())
        curl_easy_setopt(curl, CURLOPT_PROXY, proxy.toEncoded().constData());
}

/// From their folder only the needed certificates are read. The file that holds them all would
/// keep the main thread for several frames at each connection.
void preferCertificateFolder(CURL *curl) {
    // Without such a folder the certificate file stays set, or there would be nothing to check
    // servers against.
    const char *folder = nullptr;
    curl_easy_getinfo(curl, CURLINFO_CAPATH, &folder);
    if (folder)
        curl_easy_setopt(curl, CURLOPT_CAINFO, nullptr);
}

/// A child process would inherit libcurl's own sockets, and keep a stopped request going.
curl_socket_t openSocket(void *, curlsocktype, curl_sockaddr *address) {
    return socket(address->family, address->socktype | SOCK_CLOEXEC, address->protocol);
}

bool haveSameOrigin(const QUrl &one, const QUrl &other) {
    const int usualPort = one.scheme() == "https" ? 443 : 80;
    return one.scheme() == other.scheme() && one.host() == other.host() &&
           one.port(usualPort) == other.port(usualPort);
}

} // namespace

/// One request on its way, with its redirects, and what has come of its answer.
class HttpTransfer {
public:
    /// The most of an answer that is kept in memory.
    static constexpr qsizetype largestBody = 64 << 20;

    // libcurl keeps a pointer to this object for its callbacks, so it must stay at its address;
    // the reply therefore holds it by pointer and moves only that.
    HttpTransfer(std::shared_ptr<HttpConnections> connections, HttpRequest request)
        : connections_(std::move(connections))
        , request_(std::move(request)) {
        curl_easy_setopt(curl_, CURLOPT_PROTOCOLS_STR, "http,https");
        // With HTTP/2, libcurl tells the server of a stopped request only along with the next one.
        curl_easy_setopt(curl_, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
        curl_easy_setopt(curl_, CURLOPT_USERAGENT, "Vebo");
        // Otherwise the head of a proxy's answer to CONNECT would reach readHeadLine() and could
        // pass for the server's.
        curl_easy_setopt(curl_, CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
        curl_easy_setopt(curl_, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(curl_, CURLOPT_QUICK_EXIT, 1L); // else stopping waits for the name server
        curl_easy_setopt(curl_, CURLOPT_OPENSOCKETFUNCTION, openSocket);
        curl_easy_setopt(curl_, CURLOPT_HEADERFUNCTION, readHeadLine);
        curl_easy_setopt(curl_, CURLOPT_HEADERDATA, this);
        curl_easy_setopt(curl_, CURLOPT_WRITEFUNCTION, readBody);
        curl_easy_setopt(curl_, CURLOPT_WRITEDATA, this);
        // libcurl calls the progress function only when this is turned off.
        curl_easy_setopt(curl_, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(curl_, CURLOPT_XFERINFOFUNCTION, noteProgress);
        curl_easy_setopt(curl_, CURLOPT_XFERINFODATA, this);
        chooseProxy(curl_, request_.url);
        preferCertificateFolder(curl_);

        // Limits the silence, not the whole duration: head lines and moving bytes start it anew.
        silence_.setInterval(request_.idleLimit);
        silence_.callOnTimeout(
            [this] { end(failure(Code::timedOut, "no answer in time", "the server is silent")); });

        // A bad header is reported as the outcome too, so callers of send() learn of it like of
        // any other failure.
        if (const Result<> set = setHeaders())
            start();
        else
            end(set);
    }

    ~HttpTransfer() {
        // The handle has to leave the connections before it is cleaned up, and the header list may
        // go only after the handle that uses it. After end() this is a second removal.
        connections_->remove(curl_);
        curl_easy_cleanup(curl_);
        curl_slist_free_all(headers_);
    }

    std::optional<int> status() const { return status_; }
    QByteArray header(const char *name) const {
        // A missing header and an empty one both give an empty text.
        curl_header *found = nullptr;
        if (curl_easy_header(curl_, name, 0, CURLH_HEADER, -1, &found) != CURLHE_OK)
            return {};
        return found->value;
    }

    /// What has come since the last call.
    QByteArray takeBytes() { return std::exchange(bytes_, {}); }
    /// Nothing while it runs.
    const std::optional<Result<>> &outcome() const { return outcome_; }
    /// To be awaited, until one of the above has changed.
    Completion<> change() { return change_ = {}; }

private:
    static size_t readHeadLine(char *line, size_t, size_t size, void *self) {
        auto &transfer = *static_cast<HttpTransfer *>(self);
        transfer.silence_.start();
        // The lines come one by one, and an empty one ends the head. Interim answers below 200 and
        // redirects with a target don't count as the answer, but a 304 without a "Location" does.
        const bool endsHead = QByteArrayView(line, size).trimmed().isEmpty();
        const int status = transfer.latestStatus();
        const bool isRedirect = status / 100 == 3 && !transfer.header("Location").isEmpty();
        if (endsHead && status >= 200 && !isRedirect) {
            transfer.status_ = status;
            transfer.change_.complete();
        }
        return size;
    }

    static size_t readBody(char *bytes, size_t, size_t size, void *self) {
        auto &transfer = *static_cast<HttpTransfer *>(self);
        // Counts only bytes not yet taken, so a reader that keeps up can receive more in total.
        // The error makes libcurl end the transfer, which conclude() reports as unavailable.
        if (transfer.bytes_.size() > largestBody)
            return CURL_WRITEFUNC_ERROR;
        if (transfer.status_) { // not the page that comes with a redirect
            transfer.bytes_.append(bytes, qsizetype(size));
            transfer.change_.complete();
        }
        return size;
    }

    static int noteProgress(void *self, curl_off_t, curl_off_t received, curl_off_t,
                            curl_off_t sent) {
        auto &transfer = *static_cast<HttpTransfer *>(self);
        // libcurl calls this also while nothing moves, so only a changed sum restarts the timer:
        // after 500 received and 100 sent, another 600 lets it run on.
        if (std::exchange(transfer.moved_, received + sent) != received + sent)
            transfer.silence_.start();
        return 0;
    }

    Result<> setHeaders() {
        headers_ =
            curl_slist_append(headers_, "Expect:"); // a long body doesn't wait to be asked for
        for (const auto &[name, value] : request_.headers) {
            // A line break in a value would begin a further header line.
            const QByteArray line = name + ": " + value;
            if (line.contains('\r') || line.contains('\n'))
                return failure(Code::invalid, "the request can't be sent",
                               "a line break in a header");
            headers_ = curl_slist_append(headers_, line.constData());
        }
        curl_easy_setopt(curl_, CURLOPT_HTTPHEADER, headers_);
        return {};
    }

    // Runs again for each redirect on the same handle, whose other options stay set.
    void start() {
        curl_easy_setopt(curl_, CURLOPT_URL, request_.url.toEncoded().constData());
        curl_easy_setopt(curl_, CURLOPT_CUSTOMREQUEST, request_.method.constData());
        if (request_.method == "GET") {
            // Also turns the handle back from an earlier POST, which setting the method's name
            // alone wouldn't do.
            curl_easy_setopt(curl_, CURLOPT_HTTPGET, 1L);
        } else {
            curl_easy_setopt(curl_, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
            // libcurl doesn't copy the body, so request_ must keep it unchanged while the request
            // runs.
            curl_easy_setopt(curl_, CURLOPT_POSTFIELDS, request_.body.constData());
        }
        silence_.start();
        connections_->add(curl_, [this](CURLcode result) { conclude(result); });
    }

    // With an answer, the outcome is a success even for a status such as 404; judging that is left
    // to the caller.
    void conclude(CURLcode result) {
        if (result != CURLE_OK)
            end(failure(Code::unavailable, "no connection", curl_easy_strerror(result)));
        else if (status_)
            end({});
        else if (const QByteArray target = header("Location"); !target.isEmpty())
            follow(request_.url.resolved(QUrl::fromEncoded(target)));
        else
            end(failure(Code::invalid, "no answer"));
    }

    void follow(const QUrl &target) {
        // The request's headers go along to the new address, so they must not reach another
        // origin.
        if (!haveSameOrigin(request_.url, target))
            return end(failure(Code::refused, "the server redirects to another host"));
        // Ten redirects are followed, the eleventh ends the request.
        if (++redirects_ > mostRedirects)
            return end(failure(Code::invalid, "no answer", "too many redirects"));
        // Only 307 and 308 keep the method and body: a POST answered with 303 goes on as a GET.
        if (const int status = latestStatus(); status != 307 && status != 308)
            request_.method = "GET";
        request_.url = target;
        start();
    }

    void end(Result<> outcome) {
        // Removed first, so that no callback follows the outcome, which in turn is set before the
        // waiting reader wakes.
        connections_->remove(curl_);
        silence_.stop();
        outcome_ = std::move(outcome);
        change_.complete();
    }

    /// Also of a redirect.
    int latestStatus() const {
        // libcurl writes a long here, so an int wouldn't do.
        long status = 0;
        curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
        return int(status);
    }

    // Shared, so that a reply can outlive the client that sent it.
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

HttpReply HttpClient::send(const HttpRequest &request) {
    if (!connections_)
        connections_ = std::make_shared<HttpConnections>();
    return HttpReply(std::make_unique<HttpTransfer>(connections_, request));
}

Task<Result<QByteArray>> HttpClient::get(QUrl address) {
    HttpReply reply = send({.url = address});
    // Any status but 200 is a failure here, even 204.
    if (const int status = CO_TRY(co_await reply.status()); status != 200)
        co_return failure(Code::unavailable, {}, QString("status %1").arg(status));
    co_return co_await reply.readAll();
}

HttpReply::HttpReply(std::unique_ptr<HttpTransfer> transfer)
    : transfer_(std::move(transfer)) {}

// Defaulted here and not in the header, since destroying the pointer needs the whole HttpTransfer.
HttpReply::HttpReply(HttpReply &&) noexcept = default;
HttpReply::~HttpReply() = default;

Task<Result<int>> HttpReply::status() {
    // The status is looked at before the outcome, so it can still be read after the body has
    // failed.
    while (!transfer_->status()) {
        if (const auto &outcome = transfer_->outcome())
            co_return std::unexpected(outcome->error());
        co_await transfer_->change();
    }
    co_return *transfer_->status();
}

QByteArray HttpReply::header(const char *name) const {
    return transfer_->header(name);
}

Task<Result<std::optional<QByteArray>>> HttpReply::read() {
    while (true) {
        // Bytes go before the outcome, so those that came just before the end or a failure aren't
        // lost. An empty optional marks the end.
        if (QByteArray bytes = transfer_->takeBytes(); !bytes.isEmpty())
            co_return bytes;
        if (const auto &outcome = transfer_->outcome()) {
            CO_TRY(*outcome);
            co_return std::nullopt;
        }
        co_await transfer_->change();
    }
}

Task<Result<std::optional<QByteArray>>> HttpReply::readLine() {
    while (true) {
        // Pieces needn't end where lines do: "ab" and "c\nd" give "abc", then "d" at the end. What
        // waits in lines_ is not seen by read() or readAll(), so the ways of reading shouldn't be
        // mixed.
        auto line = lines_.takeLine();
        if (!line) {
            const auto bytes = CO_TRY(co_await read());
            if (bytes) {
                lines_.append(*bytes);
                continue;
            }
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
        // Needs its own check of the sum, because each read() empties the buffer that readBody()
        // measures.
        if (all.size() > HttpTransfer::largestBody)
            co_return failure(Error::Code::invalid, "the answer is too long");
    }
    co_return all;
}

} // namespace vebo
