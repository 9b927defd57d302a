/*
 * Keeps secrets in a map and lets a test choose how the store behaves: reading, writing and
 * removing all await answer() first, so a refusal leaves the map as it was.
 */
#pragma once

#include "platform/keychain_store.h"

namespace vebo {

/// A key store for tests, which can fail like a real one.
class MemoryKeychain : public KeychainStore {
public:
    using KeychainStore::KeychainStore;

    enum class Mood { works, refuses, asksForItsPassword };
    Mood mood = Mood::works;
    QMap<QString, QString> stored;
    Completion<> passwordTyped;

private:
    // Suspends until the test completes passwordTyped. The mood is read again afterwards, so a
    // test can switch to `refuses` during the wait.
    Task<Result<>> answer() {
        if (mood == Mood::asksForItsPassword)
            co_await passwordTyped;
        co_return mood == Mood::refuses ? failure(Error::Code::refused, {}) : Result<>();
    }
    Task<Result<Secret>> read(QString account) override {
        CO_TRY(co_await answer());
        // An unknown account is no failure: it gives an empty Secret.
        co_return stored.contains(account) ? Secret(stored[account]) : Secret();
    }
    Task<Result<>> write(QString account, QString secret) override {
        CO_TRY(co_await answer());
        stored[account] = secret;
        co_return Result<>();
    }
    Task<Result<>> remove(QString account) override {
        CO_TRY(co_await answer());
        stored.remove(account);
        co_return Result<>();
    }
};

} // namespace vebo
