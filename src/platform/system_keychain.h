#pragma once

#include "platform/keychain_store.h"

namespace vebo {

/// The key store of the desktop: the Secret Service, or KWallet.
class SystemKeychain : public KeychainStore {
public:
    /// The service is the name under which all the accounts stand.
    SystemKeychain(Clock &clock, QString service)
        : KeychainStore(clock)
        , service_(std::move(service)) {}

private:
    Task<Result<Secret>> read(QString account) override;
    Task<Result<>> write(QString account, QString secret) override;
    Task<Result<>> remove(QString account) override;

    QString service_;
};

} // namespace vebo
