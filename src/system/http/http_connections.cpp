/*
 * Drives libcurl's multi interface from the Qt event loop. libcurl says through two callbacks
 * which sockets and which delay it waits for; notifiers and a single-shot timer then call goOn(),
 * which lets libcurl work and hands the results of ended transfers to the functions stored by
 * add().
 */
#include "system/http/http_connections.h"

namespace vebo {

HttpConnections::HttpConnections() {
    curl_global_init(CURL_GLOBAL_DEFAULT); // only the first call does anything
    multi_ = curl_multi_init();
    timer_.setSingleShot(true);
    timer_.setTimerType(Qt::PreciseTimer);
    timer_.callOnTimeout([this] { goOn(CURL_SOCKET_TIMEOUT, 0); });
    curl_multi_setopt(multi_, CURLMOPT_SOCKETFUNCTION, watchSocket);
    curl_multi_setopt(multi_, CURLMOPT_SOCKETDATA, this);
    curl_multi_setopt(multi_, CURLMOPT_TIMERFUNCTION, setTimer);
    curl_multi_setopt(multi_, CURLMOPT_TIMERDATA, this);
}

HttpConnections::~HttpConnections() {
    curl_multi_cleanup(multi_);
}

void HttpConnections::add(CURL *transfer, std::function<void(CURLcode)> onEnd) {
    running_[transfer] = std::move(onEnd);
    curl_multi_add_handle(multi_, transfer);
}

void HttpConnections::remove(CURL *transfer) {
    // A transfer that has ended or was never added isn't in the map, so a second call does
    // nothing.
    if (running_.erase(transfer))
        curl_multi_remove_handle(multi_, transfer);
}

int HttpConnections::watchSocket(CURL *, curl_socket_t socket, int wanted, void *self, void *) {
    auto &connections = *static_cast<HttpConnections *>(self);
    // CURL_POLL_REMOVE matches none of these values, so it switches both notifiers off.
    const bool wantsBoth = wanted == CURL_POLL_INOUT;
    connections.watch(socket, QSocketNotifier::Read, wantsBoth || wanted == CURL_POLL_IN);
    connections.watch(socket, QSocketNotifier::Write, wantsBoth || wanted == CURL_POLL_OUT);
    return 0;
}

int HttpConnections::setTimer(CURLM *, long delay, void *self) {
    QTimer &timer = static_cast<HttpConnections *>(self)->timer_;
    // libcurl sends -1 to drop the timer. A delay of 0 still goes through the event loop, as
    // libcurl must not be entered again from its own callback.
    if (delay < 0)
        timer.stop();
    else
        timer.start(int(delay));
    return 0;
}

void HttpConnections::watch(curl_socket_t socket, QSocketNotifier::Type type, bool isWanted) {
    const auto [entry, isNew] = notifiers_.try_emplace({socket, type}, socket, type);
    QSocketNotifier &notifier = entry->second;
    if (isNew)
        QObject::connect(&notifier, &QSocketNotifier::activated, [this, socket, type] {
            goOn(socket, type == QSocketNotifier::Read ? CURL_CSELECT_IN : CURL_CSELECT_OUT);
        });
    notifier.setEnabled(isWanted);
}

void HttpConnections::goOn(curl_socket_t socket, int event) {
    int count = 0;
    curl_multi_socket_action(multi_, socket, event, &count);
    while (const CURLMsg *end = curl_multi_info_read(multi_, &count)) {
        const CURLcode result = end->data.result; // the message goes with its transfer
        // A copy, as remove() erases the entry, and the function may add the same handle again
        // while it runs.
        const auto onEnd = running_.at(end->easy_handle);
        remove(end->easy_handle);
        onEnd(result);
    }
}

} // namespace vebo
