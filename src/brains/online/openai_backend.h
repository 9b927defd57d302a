#pragma once

#include "brains/online/provider_credential.h"
#include "brains/online/upper_backend.h"

namespace vebo {

class ProviderHttp;

/// Asks a model of an online provider.
UpperBackend openAIBackend(ProviderHttp &http, const QString &providerID, const QString &model,
                           const ProviderCredential &credential);

} // namespace vebo
