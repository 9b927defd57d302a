#include "brains/online/provider_http.h"

#include <QHostAddress>

#include "base/log.h"

namespace vebo {

ProviderHttp::ProviderHttp(const QString &standIn) {
    const QUrl url(standIn);
    // QHostAddress reads numeric addresses and resolves no names, so "localhost" is turned down
    // too. An unset variable passes without a warning.
    if (QHostAddress(url.host()).isLoopback())
        standIn_ = url;
    else if (!standIn.isEmpty())
        qCWarning(upperLog) << "VEBO_PROVIDERS must name a loopback address, not" << url.host();
}

HttpReply ProviderHttp::send(HttpRequest request) {
    if (!standIn_.isEmpty()) {
        QUrl url = standIn_;
        url.setPath('/' + request.url.host() + request.url.path());
        request.url = url;
    }
    return client_.send(request);
}

} // namespace vebo
