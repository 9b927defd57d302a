#pragma once

#include "brains/online/provider_credential.h"
#include "brains/online/upper_backend.h"

namespace vebo {

class HttpReply;
class ProviderHttp;

/// Asks a model of an online provider.
class OpenAIBackend : public UpperBackend {
public:
    OpenAIBackend(ProviderHttp &http, const QString &providerID, QString model,
                  ProviderCredential credential)
        : http_(http)
        , providerID_(providerID)
        , model_(std::move(model))
        , credential_(std::move(credential)) {}

    Task<UpperResult> run(QString system, QList<ChatMessage> messages, int maxTokens,
                          TextHandler onText) override;

private:
    HttpReply send(const QByteArray &body);

    SystemClock clock_;
    ProviderHttp &http_;
    QString providerID_;
    QString model_;
    ProviderCredential credential_;
};

} // namespace vebo
