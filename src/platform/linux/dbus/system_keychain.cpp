#include "platform/system_keychain.h"

#include <qt6keychain/keychain.h>

#include "platform/desktop_limits.h"
#include "platform/linux/dbus/dbus.h"

namespace vebo {

namespace {

/// What a job came to. The job destroys itself, however late it ends.
struct Outcome {
    QKeychain::Error error = QKeychain::NoError;
    QString detail;
    QString secret;

    Result<> result() const {
        switch (error) {
        case QKeychain::NoError:
            return {};
        case QKeychain::AccessDenied:
        case QKeychain::AccessDeniedByUser:
            return failure(Error::Code::refused, {}, detail);
        default:
            return failure(Error::Code::unavailable, {}, detail);
        }
    }
};

Completion<Outcome> start(QKeychain::Job *job, const QString &account) {
    const Completion<Outcome> end;
    QObject::connect(job, &QKeychain::Job::finished, job, [end](QKeychain::Job *finished) {
        const auto *reading = qobject_cast<QKeychain::ReadPasswordJob *>(finished);
        end.complete({finished->error(), finished->errorString(),
                      reading ? reading->textData() : QString()});
    });
    job->setKey(account);
    job->start();
    return end;
}

/// Plasma's wallet tells that without being opened. Opening it asks for its password, or starts the
/// wizard that makes one.
Task<bool> walletLacks(QString folder, QString key) {
    if (!DesktopLimits::isDesktop("KDE"))
        co_return false;
    const DBus::Object wallets{QDBusConnection::sessionBus(), "org.kde.kwalletd5",
                               "/modules/kwalletd5", "org.kde.KWallet"};
    const auto wallet = co_await DBus::call(wallets, "networkWallet");
    if (!wallet)
        co_return false;
    const auto lacks =
        co_await DBus::call(wallets, "keyDoesNotExist", {wallet->value(0), folder, key});
    co_return lacks && lacks->value(0).toBool();
}

} // namespace

Task<Result<KeychainStore::Secret>> SystemKeychain::read(QString account) {
    if (co_await walletLacks(service_, account))
        co_return Secret();
    const Outcome outcome = co_await start(new QKeychain::ReadPasswordJob(service_), account);
    if (outcome.error == QKeychain::EntryNotFound)
        co_return Secret();
    CO_TRY(outcome.result());
    co_return outcome.secret;
}

Task<Result<>> SystemKeychain::write(QString account, QString secret) {
    auto *job = new QKeychain::WritePasswordJob(service_);
    job->setTextData(secret);
    const Outcome outcome = co_await start(job, account);
    co_return outcome.result();
}

Task<Result<>> SystemKeychain::remove(QString account) {
    if (co_await walletLacks(service_, account))
        co_return Result<>();
    const Outcome outcome = co_await start(new QKeychain::DeletePasswordJob(service_), account);
    co_return outcome.error == QKeychain::EntryNotFound ? Result<>() : outcome.result();
}

} // namespace vebo
