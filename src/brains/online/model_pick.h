#pragma once

#include "model/providers/provider_entry.h"

/// Which of a provider's models to use. Providers rename them all the time, so the catalogue holds
/// patterns, and the newest model that matches is taken.
namespace vebo::ProviderCatalog {

/// Up to `limit` models of a provider for a lane, the best first. When the patterns find none,
/// the lane's fallback.
QStringList models(Lane lane, const ProviderEntry &entry, const QStringList &available,
                   qsizetype limit);

/// The models to try a key with.
QStringList probeModels(const ProviderEntry &entry, const QStringList &available, qsizetype limit);

} // namespace vebo::ProviderCatalog
