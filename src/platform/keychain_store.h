#pragma once

#include <QMap>

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// Secrets, such as the keys of online providers, in the system's key store. They are read once and
/// from then on answered from memory. Nothing is ever written anywhere else: when the key store is
/// missing, refuses, or doesn't answer in time, the caller gets the error and the user is to hear
/// of it.
class KeychainStore {
public:
    explicit KeychainStore(Clock &clock)
        : clock_(clock) {}
    virtual ~KeychainStore() = default;

    /// Reads these accounts' secrets, of which any may be absent. It has no time limit, since the
    /// user may be typing the key store's password.
    Task<Result<>> load(QStringList accounts);

    std::optional<QString> key(const QString &account) const;

    /// Replaces the account's secret, or removes it when there is no value. After an error the old
    /// one still holds.
    Task<Result<>> setKey(std::optional<QString> value, QString account);

protected:
    using Secret = std::optional<QString>;

    virtual Task<Result<Secret>> read(QString account) = 0;
    virtual Task<Result<>> write(QString account, QString secret) = 0;
    virtual Task<Result<>> remove(QString account) = 0; ///< no error when there is none

private:
    Clock &clock_;
    QMap<QString, QString> secrets_;
};

} // namespace vebo
