/*
 * Keeps a stream open to a server to hear the phone's replies, and posts documents to it. Starting
 * replaces the listener that runs, which reads line by line until the stream ends or falls silent
 * and then opens it again after a pause. Parsed replies go to onReply, which must be set before
 * the first one arrives. Both directions accept an address only if isServer does: otherwise start
 * leaves nothing listening, and publish gives false.
 */
#include "agents/phone/phone_bridge.h"

#include <QHostAddress>

namespace vebo {

namespace {

constexpr milliseconds firstBackOff = 2s;
constexpr milliseconds longestBackOff = 60s;
/// A server sends a line every 45 seconds. A connection that has died says nothing.
constexpr milliseconds longestSilence = 120s;

/// On this computer, or in the same house.
bool isNear(const QString &host) {
    const QHostAddress address(host);
    if (address.isNull())
        return !host.contains('.') || host.endsWith(".local") || host.endsWith(".lan") ||
               host.endsWith(".home.arpa");
    return address.isLoopback() || address.isLinkLocal() || address.isUniqueLocalUnicast() ||
           address.isInSubnet(QHostAddress("10.0.0.0"), 8) ||
           address.isInSubnet(QHostAddress("172.16.0.0"), 12) ||
           address.isInSubnet(QHostAddress("192.168.0.0"), 16);
}

} // namespace

bool PhoneBridge::isServer(const QUrl &address) {
    return address.isValid() && !address.host().isEmpty() &&
           (address.scheme() == "https" || (address.scheme() == "http" && isNear(address.host())));
}

void PhoneBridge::start(const QString &server, const QString &topic) {
    stop();
    if (const QUrl address = NtfyMessage::subscribeURL(server, topic); isServer(address))
        listener_.start(listen(address));
}

/// Each attempt uses up some of the allowance that publishing needs too.
Task<> PhoneBridge::listen(QUrl address) {
    // While attempts fail, the pauses are 2, 4, 8, 16, 32 and then 60 seconds.
    for (milliseconds backOff = firstBackOff;; backOff = std::min(2 * backOff, longestBackOff)) {
        if (co_await readStream(address))
            backOff = firstBackOff;
        co_await clock_.pause(backOff);
    }
}

/// False when the stream didn't open.
Task<bool> PhoneBridge::readStream(QUrl address) {
    HttpReply stream = http_.send({.url = address, .idleLimit = 2 * longestSilence});
    const auto status = co_await withTimeLimit(clock_, longestSilence, stream.status());
    if (!status || status->value_or(0) != 200)
        co_return false;
    while (true) {
        // Whichever of the three is missing, the stream had opened before, so this counts as a
        // success and the next pause is short.
        const auto line = co_await withTimeLimit(clock_, longestSilence, stream.readLine());
        if (!line || !*line || !**line)
            co_return true;
        if (const auto reply = NtfyMessage::parseReply(***line))
            onReply(*reply);
    }
}

Task<bool> PhoneBridge::publish(QByteArray document, QString server) {
    if (!isServer(QUrl(server)))
        co_return false;
    HttpReply reply = http_.send({.url = QUrl(server),
                                  .method = "POST",
                                  .headers = {{"Content-Type", "application/json"}},
                                  .body = document,
                                  .idleLimit = 60s});
    co_return (co_await reply.status()).value_or(0) == 200;
}

} // namespace vebo
