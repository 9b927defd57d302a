#pragma once

#include "brains/online/upper_backend.h"
#include "model/providers/provider_entry.h"

namespace vebo {

class ProviderHttp;

namespace ProviderKeys {

struct Tested {
    QString stored;     ///< what to keep as the key
    QStringList models; ///< that the provider offers with it

    bool operator==(const Tested &) const = default;
};

/// Tries a pasted key out with the cheapest request that proves it. The errors "missing-account"
/// and "bad key" are for the caller to put into words.
Task<std::expected<Tested, UpperError>> test(ProviderHttp &http, ProviderEntry entry,
                                             QString pasted);

} // namespace ProviderKeys

} // namespace vebo
