/*
 * Reads, writes and removes secrets in the desktop's key store through QtKeychain. Each operation
 * hands run a function that makes a job, since a job serves once and a second try needs a new one.
 * start turns the job's finished signal into something to await, and Outcome turns QtKeychain's
 * error into a Result. Reading and removing first ask Plasma's wallet whether it lacks the key,
 * and take a missing entry for no failure.
 */
#include "platform/system_keychain.h"

#include <QLibrary>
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
        // EntryNotFound would fall under unavailable here, so read and remove deal with it
        // themselves.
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
        // The values are taken out here, as the job doesn't outlive its end by long. Only a
        // reading job has a secret; for others the cast gives null and the secret stays empty.
        end.complete({finished->error(), finished->errorString(),
                      reading ? reading->textData() : QString()});
    });
    job->setKey(account);
    job->start();
    return end;
}

/// libsecret keeps its session with the service, which means nothing to one that has restarted.
void forgetSession() {
    // Looked up while running, so that without the library this does nothing.
    static const QFunctionPointer disconnect =
        QLibrary("secret-1", 0).resolve("secret_service_disconnect");
    if (disconnect)
        disconnect();
}

Task<Outcome> run(std::function<QKeychain::Job *()> makeJob, QString account) {
    const Outcome outcome = co_await start(makeJob(), account);
    // OtherError is the one that may come from a stale session. The session is then dropped and a
    // new job tried once; the second outcome stands, whatever it is.
    if (outcome.error != QKeychain::OtherError)
        co_return outcome;
    forgetSession();
    co_return co_await start(makeJob(), account);
}

/// Plasma's wallet tells that without being opened. Opening it asks for its password, or starts the
/// wizard that makes one.
Task<bool> walletLacks(QString folder, QString key) {
    if (!DesktopLimits::isDesktop("KDE"))
        co_return false;
    const DBus::Object wallets{QDBusConnection::sessionBus(), "org.kde.kwalletd5",
                               "/modules/kwalletd5", "org.kde.KWallet"};
    const QVariant wallet = co_await DBus::ask(wallets, "networkWallet");
    // No answer says nothing about the key, so the job itself has to find out.
    if (!wallet.isValid())
        co_return false;
    co_return (co_await DBus::ask(wallets, "keyDoesNotExist", {wallet, folder, key})).toBool();
}

} // namespace

Task<Result<KeychainStore::Secret>> SystemKeychain::read(QString account) {
    if (co_await walletLacks(service_, account))
        co_return Secret();
    const auto makeJob = [this] { return new QKeychain::ReadPasswordJob(service_); };
    const Outcome outcome = co_await run(makeJob, account);
    if (outcome.error == QKeychain::EntryNotFound)
        co_return Secret();
    CO_TRY(outcome.result());
    co_return outcome.secret;
}

Task<Result<>> SystemKeychain::write(QString account, QString secret) {
    // The references hold for both tries, as this coroutine keeps account and secret until run is
    // done. The wallet isn't asked first, since a key that it lacks may be written all the same.
    const auto makeJob = [&] {
        auto *job = new QKeychain::WritePasswordJob(service_);
        job->setTextData(secret);
        return job;
    };
    const Outcome outcome = co_await run(makeJob, account);
    co_return outcome.result();
}

Task<Result<>> SystemKeychain::remove(QString account) {
    if (co_await walletLacks(service_, account))
        co_return Result<>();
    const auto makeJob = [this] { return new QKeychain::DeletePasswordJob(service_); };
    const Outcome outcome = co_await run(makeJob, account);
    co_return outcome.error == QKeychain::EntryNotFound ? Result<>() : outcome.result();
}

} // namespace vebo
