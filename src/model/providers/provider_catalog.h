#pragma once

#include "model/providers/provider_entry.h"

/// The online providers that can answer as brains.
namespace vebo::ProviderCatalog {

const QList<ProviderEntry> &all();

/// The easiest to set up first, and of those the most generous.
QList<ProviderEntry> setupOrder();

/// The identifiers of the providers that serve a lane, in the order in which they are asked.
const QStringList &laneOrder(Lane lane);

/// Absent when there is no such provider.
const ProviderEntry *entry(const QString &id);

/// Whether a provider that trains on free requests leaves out those from this region, such as "IT".
bool isProtectedRegion(const QString &region);

/// A desktop's language is often that of another country, so the time zone must say the same.
bool livesInProtectedRegion(const QLocale &locale, const QByteArray &timeZone);

} // namespace vebo::ProviderCatalog
