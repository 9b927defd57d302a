/*
 * Tells whether a ready brain may see private text; free providers count only if the catalogue
 * knows them and they don't log requests.
 */
#include "brains/online/brain_status.h"

#include "model/providers/provider_catalog.h"

namespace vebo {

bool BrainAvailability::hasPrivateBrain() const {
    const auto isPrivate = [](const QString &provider) {
        const ProviderEntry *entry = ProviderCatalog::entry(provider);
        return entry && !entry->mayLogRequests;
    };
    return claude || codex || !cli.isEmpty() || std::ranges::any_of(free.keys(), isPrivate);
}

} // namespace vebo
