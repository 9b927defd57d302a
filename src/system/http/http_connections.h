#pragma once

#include <functional>
#include <map>

#include <curl/curl.h>
#include <QSocketNotifier>
#include <QTimer>

namespace vebo {

/// Lets libcurl's transfers go on in the event loop, and keeps their connections for the next ones.
///
/// Qt's own client reads in a second thread, at several times the cost for each piece of a stream,
/// and may take a connection that breaks for the end of an answer.
class HttpConnections {
public:
    HttpConnections();
    ~HttpConnections();

    /// `onEnd` is called from the event loop, once the transfer is removed; it may add it again.
    void add(CURL *transfer, std::function<void(CURLcode)> onEnd);
    /// Ends a transfer, if it still runs, without a call of its `onEnd`.
    void remove(CURL *transfer);

private:
    static int watchSocket(CURL *, curl_socket_t socket, int wanted, void *self, void *);
    static int setTimer(CURLM *, long delay, void *self);
    void watch(curl_socket_t socket, QSocketNotifier::Type type, bool isWanted);
    void goOn(curl_socket_t socket, int event);

    CURLM *multi_ = nullptr;
    QTimer timer_;
    /// Only ever switched off, as that happens within their signal; the numbers are used again.
    std::map<std::pair<curl_socket_t, QSocketNotifier::Type>, QSocketNotifier> notifiers_;
    std::map<CURL *, std::function<void(CURLcode)>> running_;
};

} // namespace vebo
