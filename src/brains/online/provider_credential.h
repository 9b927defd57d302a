#pragma once

#include "model/providers/provider_entry.h"

namespace vebo {

/// Gathers an account and its token that are copied one after the other, in any order.
struct AccountTokenPair {
    QString account;
    QString token;

    static bool isAccountID(const QString &text);

    /// Both joined, as they are stored, once they are there.
    std::optional<QString> take(const QString &text);
};

/// Where requests to a provider go, and with which token.
struct ProviderCredential {
    QString baseURL;
    QString token; ///< empty for a provider that needs none

    /// The two halves of a key that needs an account: 32 hexadecimal digits, then the token.
    static std::optional<AccountTokenPair> split(const QString &text);

    /// Whether a text can be sent as a token. With a line break in it, it would add a header of its
    /// own to the request.
    static bool isToken(const QString &text);

    /// Absent when the stored key can't be one.
    static std::optional<ProviderCredential> from(const ProviderEntry &entry,
                                                  const QString &storedKey);

    bool operator==(const ProviderCredential &) const = default;
};

} // namespace vebo
