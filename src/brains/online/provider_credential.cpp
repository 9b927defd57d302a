/*
 * Turns a stored or pasted key into the address and token for requests. A key for a provider with
 * accounts is "account:token": take builds that form from separate pastes, and split takes it
 * apart again when from fills the account into the base URL.
 */
#include "brains/online/provider_credential.h"

#include <QRegularExpression>

namespace vebo {

std::optional<AccountTokenPair> ProviderCredential::split(const QString &text) {
    static const QRegularExpression separators(R"([:\s]+)");
    const QStringList pieces = text.split(separators, Qt::SkipEmptyParts);
    // A lone token, a third piece or a first piece that isn't an account ID all give nothing.
    if (pieces.size() != 2 || !AccountTokenPair::isAccountID(pieces[0]))
        return std::nullopt;
    return AccountTokenPair{pieces[0], pieces[1]};
}

bool ProviderCredential::isToken(const QString &text) {
    static const QRegularExpression unsafe(R"([\s\p{C}])");
    return !text.contains(unsafe);
}

std::optional<ProviderCredential> ProviderCredential::from(const ProviderEntry &entry,
                                                           const QString &storedKey) {
    ProviderCredential credential{entry.baseURL, storedKey};
    if (entry.setup == SetupEase::keyless) {
        // Whatever is stored is ignored, and the empty token passes isToken below.
        credential.token.clear();
    } else if (entry.needsAccount) {
        const auto halves = split(storedKey);
        if (!halves)
            return std::nullopt;
        credential = {QString(entry.baseURL).replace("{account}", halves->account), halves->token};
    }
    return isToken(credential.token) ? std::optional(credential) : std::nullopt;
}

bool AccountTokenPair::isAccountID(const QString &text) {
    static const QRegularExpression account(R"(\A[0-9A-Fa-f]{32}\z)");
    return account.match(text.trimmed()).hasMatch();
}

// What was found stays in the struct between calls. A pasted pair replaces both halves, a single
// piece replaces its own half, and the result is absent until both are there.
std::optional<QString> AccountTokenPair::take(const QString &text) {
    const QString trimmed = text.trimmed();
    if (const auto halves = ProviderCredential::split(trimmed)) {
        account = halves->account.toLower();
        token = halves->token;
    } else if (isAccountID(trimmed)) {
        account = trimmed.toLower();
    } else {
        token = trimmed;
    }
    if (account.isEmpty() || token.isEmpty())
        return std::nullopt;
    return account + ':' + token;
}

} // namespace vebo
