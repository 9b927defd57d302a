#pragma once

#include "agents/phone/ntfy_message.h"
#include "system/http/http_client.h"

namespace vebo {

/// The connection to the ntfy server.
class PhoneBridge {
public:
    explicit PhoneBridge(Clock &clock)
        : clock_(clock) {}

    /// Whether the topic may go there: who knows it can allow what an agent asks. So it takes TLS
    /// beyond the own network.
    static bool isServer(const QUrl &address);

    std::function<void(const NtfyMessage::Reply &)> onReply;

    /// Listens for replies until it is stopped or started anew, whatever the network does.
    void start(const QString &server, const QString &topic);
    void stop() { listener_.stop(); }

    /// Whether the server has taken the document.
    Task<bool> publish(QByteArray document, QString server);

private:
    Task<> listen(QUrl address);
    Task<bool> readStream(QUrl address);

    Clock &clock_;
    HttpClient http_;
    TaskSlot listener_;
};

} // namespace vebo
