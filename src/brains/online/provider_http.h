#pragma once

#include "system/http/http_client.h"

namespace vebo {

/// The way to the online providers.
///
/// To try things out without them, the environment variable VEBO_PROVIDERS names a stand-in on this
/// machine, such as http://127.0.0.1:8090. It then gets all their requests, with the provider's
/// host as the first part of the path.
class ProviderHttp {
public:
    explicit ProviderHttp(const QString &standIn = qEnvironmentVariable("VEBO_PROVIDERS"));

    HttpReply send(HttpRequest request);

private:
    HttpClient client_;
    QUrl standIn_;
};

} // namespace vebo
