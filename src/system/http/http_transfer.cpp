/*
 * Carries one request through libcurl, from its options to its outcome. start() hands the handle
 * to the shared connections; libcurl's callbacks then store status and body and complete change_,
 * which wakes a waiting reader. When libcurl is done, conclude() either ends the request or
 * follows a redirect by starting the same handle again. Success, failure and silence all finish in
 * end().
 */
#include "system/http/http_transfer.h"

#include <QHostAddress>
#include <QNetworkProxyFactory>

namespace vebo {

namespace {

using Code = Error::Code;

constexpr int mostRedirects = 10;

bool isThisMachine(const QString &host) {
    return host == "localhost" || host.endsWith(".localhost") || QHostAddress(host).isLoopback();
}

/// The proxy that the desktop or the environment names, as far as Qt understands it; else empty.
QUrl proxyFor(const QUrl &address) {
    const QNetworkProxy proxy =
        QNetworkProxyFactory::proxyForQuery(QNetworkProxyQuery(address)).value(0);
    QUrl url;
    if (proxy.hostName().isEmpty())
        return url;
    // With socks5h the proxy looks up the host name, with plain socks5 this machine would.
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
    const char *folder = nullptr;
    curl_easy_getinfo(curl, CURLINFO_CAPATH, &folder);
    // Without a built-in folder the file stays in use, as there would be nothing else to check a
    // server against.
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

HttpTransfer::HttpTransfer(std::shared_ptr<HttpConnections> connections, HttpRequest request)
    : connections_(std::move(connections))
    , request_(std::move(request)) {
    // These options last for the redirects too, as the handle is never reset. libcurl isn't told
    // to follow redirects itself, so one ends like any other transfer and conclude() decides.
    curl_easy_setopt(curl_, CURLOPT_PROTOCOLS_STR, "http,https");
    // With HTTP/2, libcurl tells the server of a stopped request only along with the next one.
    curl_easy_setopt(curl_, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
    curl_easy_setopt(curl_, CURLOPT_USERAGENT, "Vebo");
    // Otherwise the head of a proxy's answer to CONNECT would pass through readHeadLine() too.
    curl_easy_setopt(curl_, CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
    curl_easy_setopt(curl_, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl_, CURLOPT_QUICK_EXIT, 1L); // else stopping waits for the name server
    curl_easy_setopt(curl_, CURLOPT_OPENSOCKETFUNCTION, openSocket);
    curl_easy_setopt(curl_, CURLOPT_HEADERFUNCTION, readHeadLine);
    curl_easy_setopt(curl_, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(curl_, CURLOPT_WRITEFUNCTION, readBody);
    curl_easy_setopt(curl_, CURLOPT_WRITEDATA, this);
    // libcurl calls noteProgress() only with this switched off.
    curl_easy_setopt(curl_, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl_, CURLOPT_XFERINFOFUNCTION, noteProgress);
    curl_easy_setopt(curl_, CURLOPT_XFERINFODATA, this);
    // Once is enough, since follow() never leaves the origin and so the host stays the same.
    chooseProxy(curl_, request_.url);
    preferCertificateFolder(curl_);

    // Head lines and moved bytes start this timer anew, so it limits the silence and not the whole
    // duration. A long answer may take far more than 30 s.
    silence_.setInterval(request_.idleLimit);
    silence_.callOnTimeout(
        [this] { end(failure(Code::timedOut, "no answer in time", "the server is silent")); });

    // If a header is refused, nothing is sent, and the outcome is there before the constructor
    // returns.
    if (const Result<> set = setHeaders())
        start();
    else
        end(set);
}

HttpTransfer::~HttpTransfer() {
    // The order matters: the handle has to leave the multi handle before its cleanup, and libcurl
    // uses the header list without a copy, so the list goes last.
    connections_->remove(curl_);
    curl_easy_cleanup(curl_);
    curl_slist_free_all(headers_);
}

QByteArray HttpTransfer::header(const char *name) const {
    curl_header *found = nullptr;
    // Index 0 is the first field of that name, and -1 means the latest request of the handle. A
    // missing field gives an empty result.
    if (curl_easy_header(curl_, name, 0, CURLH_HEADER, -1, &found) != CURLHE_OK)
        return {};
    return found->value;
}

Result<> HttpTransfer::setHeaders() {
    headers_ = curl_slist_append(headers_, "Expect:"); // a long body doesn't wait to be asked for
    for (const auto &[name, value] : request_.headers) {
        // A line break would end this field and begin another, so the whole request is refused.
        const QByteArray line = name + ": " + value;
        if (line.contains('\r') || line.contains('\n'))
            return failure(Code::invalid, "the request can't be sent", "a line break in a header");
        headers_ = curl_slist_append(headers_, line.constData());
    }
    curl_easy_setopt(curl_, CURLOPT_HTTPHEADER, headers_);
    return {};
}

void HttpTransfer::start() {
    curl_easy_setopt(curl_, CURLOPT_URL, request_.url.toEncoded().constData());
    // This changes only the word in the request line. How libcurl treats the body is set below,
    // and HTTPGET also undoes an earlier POSTFIELDS after a redirect.
    curl_easy_setopt(curl_, CURLOPT_CUSTOMREQUEST, request_.method.constData());
    if (request_.method == "GET") {
        curl_easy_setopt(curl_, CURLOPT_HTTPGET, 1L);
    } else {
        curl_easy_setopt(curl_, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
        // libcurl keeps only the pointer, so the body in request_ must stay unchanged while the
        // transfer runs.
        curl_easy_setopt(curl_, CURLOPT_POSTFIELDS, request_.body.constData());
    }
    silence_.start();
    connections_->add(curl_, [this](CURLcode result) { conclude(result); });
}

// Called for single head lines, and the empty one ends a head. There may be several heads: a 100
// is passed over, a 302 with a Location is left to conclude(), and a 304 without one counts as the
// answer.
size_t HttpTransfer::readHeadLine(char *line, size_t, size_t size, void *self) {
    auto &transfer = *static_cast<HttpTransfer *>(self);
    transfer.silence_.start();
    const bool endsHead = QByteArrayView(line, size).trimmed().isEmpty();
    const int status = transfer.latestStatus();
    const bool isRedirect = status / 100 == 3 && !transfer.header("Location").isEmpty();
    if (endsHead && status >= 200 && !isRedirect) {
        transfer.status_ = status;
        transfer.change_.complete();
    }
    return size;
}

size_t HttpTransfer::readBody(char *bytes, size_t, size_t size, void *self) {
    auto &transfer = *static_cast<HttpTransfer *>(self);
    // Only bytes not yet fetched by takeBytes() count, so a longer answer passes if it is read in
    // time. The test comes before the append: at exactly 64 << 20 bytes one more piece is taken,
    // and the next one makes the transfer fail.
    if (transfer.bytes_.size() > largestBody)
        return CURL_WRITEFUNC_ERROR;
    if (transfer.status_) { // not the page that comes with a redirect
        transfer.bytes_.append(bytes, qsizetype(size));
        transfer.change_.complete();
    }
    return size;
}

int HttpTransfer::noteProgress(void *self, curl_off_t, curl_off_t received, curl_off_t,
                               curl_off_t sent) {
    auto &transfer = *static_cast<HttpTransfer *>(self);
    // libcurl also calls this when nothing moves. With 500 bytes received and 100 sent, the first
    // call stores 600 and restarts the timer; a second call with the same sum lets it run on.
    if (std::exchange(transfer.moved_, received + sent) != received + sent)
        transfer.silence_.start();
    return 0;
}

void HttpTransfer::conclude(CURLcode result) {
    if (result != CURLE_OK)
        end(failure(Code::unavailable, "no connection", curl_easy_strerror(result)));
    else if (status_)
        end({});
    else if (const QByteArray target = header("Location"); !target.isEmpty())
        follow(request_.url.resolved(QUrl::fromEncoded(target)));
    else
        end(failure(Code::invalid, "no answer"));
}

void HttpTransfer::follow(const QUrl &target) {
    // start() sends the same headers again, keys included, so the origin is compared before
    // anything of the request changes.
    if (!haveSameOrigin(request_.url, target))
        return end(failure(Code::refused, "the server redirects to another host"));
    // Ten redirects are followed, the eleventh fails.
    if (++redirects_ > mostRedirects)
        return end(failure(Code::invalid, "no answer", "too many redirects"));
    // 307 and 308 repeat method and body. After another status, such as 303, a POST goes on as
    // GET, and start() then leaves the body out.
    if (const int status = latestStatus(); status != 307 && status != 308)
        request_.method = "GET";
    request_.url = target;
    start();
}

void HttpTransfer::end(Result<> outcome) {
    // Needed when the silence timer ends a running transfer; after conclude() the handle is
    // already out. The waiting reader is woken last, so that it finds the outcome set.
    connections_->remove(curl_);
    silence_.stop();
    outcome_ = std::move(outcome);
    change_.complete();
}

int HttpTransfer::latestStatus() const {
    // libcurl writes a long here, so an int would be too small. It stays 0 until a status has
    // come.
    long status = 0;
    curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
}

} // namespace vebo
