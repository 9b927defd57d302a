#pragma once

#include "model/providers/provider_entry.h"

/// Whether a copied text is a key, and of which provider.
namespace vebo::ProviderCatalog {

/// Whether it answers everybody.
bool isKeyless(const QString &provider);

bool looksLikeKey(const QString &text, const ProviderEntry &entry);

/// The same of the first characters alone: keys may get longer, but begin as they did.
bool beginsLikeKey(const QString &text, const ProviderEntry &entry);

/// The provider whose keys alone look like this, or none.
const ProviderEntry *providerOfKey(const QString &text);

/// Whether it begins like a secret that is for others than this provider.
bool isForAnother(const QString &text, const ProviderEntry &provider);

/// Whether it could be anybody's key: a long word of letters and digits.
bool isTokenLike(const QString &text);

/// The provider that a text belongs to which was copied while `current` is being set up and `queue`
/// is still to come, or none.
std::optional<ProviderEntry> setupCandidate(const QString &text, const ProviderEntry &current,
                                            const QList<ProviderEntry> &queue);

} // namespace vebo::ProviderCatalog
