#pragma once

#include <QHostAddress>

#include "base/log.h"
#include "system/http/http_client.h"

namespace vebo {

/// The way to the online providers.
///
/// To try things out without them, the environment variable VEBO_PROVIDERS names a stand-in on this
/// machine, such as http://127.0.0.1:8090. It then gets all their requests, with the provider's
/// host as the first part of the path.
class ProviderHttp {
public:
    explicit ProviderHttp(const QString &standIn = qEnvironmentVariable("VEBO_PROVIDERS")) {
        const QUrl url(standIn);
        if (QHostAddress(url.host()).isLoopback())
            standIn_ = url;
        else if (!standIn.isEmpty())
            qCWarning(upperLog) << "VEBO_PROVIDERS must name a loopback address, not" << url.host();
    }

    HttpReply send(HttpRequest request) {
        if (!standIn_.isEmpty()) {
            QUrl url = standIn_;
            url.setPath('/' + request.url.host() + request.url.path());
            request.url = url;
        }
        return client_.send(request);
    }

private:
    HttpClient client_;
    QUrl standIn_;
};

} // namespace vebo
