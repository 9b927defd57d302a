/*
 * Keeps secrets in memory in front of a key store that may be slow: load() fills the copy, key()
 * answers from it without waiting, and setKey() changes the store first and the copy only on
 * success.
 */
#include "platform/keychain_store.h"

namespace vebo {

/// A key store that asks for its password waits for it as long as it takes.
static Task<Result<>> inTime(Clock &clock, Task<Result<>> work) {
    // An empty result means that the 5 seconds ran out. Only setKey() comes through here; load()
    // waits without limit.
    const auto result = co_await withTimeLimit(clock, 5s, std::move(work));
    co_return result ? *result
                     : failure(Error::Code::timedOut, {}, "the key store does not answer");
}

Task<Result<>> KeychainStore::load(QStringList accounts) {
    for (const QString &account : accounts) {
        // The first failure ends the loading; accounts read before it stay in memory.
        const Secret secret = CO_TRY(co_await read(account));
        if (secret && !secret->isEmpty())
            secrets_[account] = *secret;
    }
    co_return Result<>();
}

std::optional<QString> KeychainStore::key(const QString &account) const {
    const auto secret = secrets_.find(account);
    return secret == secrets_.end() ? std::nullopt : std::optional(*secret);
}

Task<Result<>> KeychainStore::setKey(std::optional<QString> value, QString account) {
    // An empty value means removal, just as none does, so no empty key is stored.
    if (!value || value->isEmpty()) {
        const Result<> removed = co_await inTime(clock_, remove(account));
        if (removed)
            secrets_.remove(account);
        co_return removed;
    }
    const Result<> written = co_await inTime(clock_, write(account, *value));
    if (written)
        secrets_[account] = *value;
    co_return written;
}

} // namespace vebo
