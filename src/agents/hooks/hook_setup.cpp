/*
 * Connects and disconnects Vebo and Claude Code, and shows the result in the jobs' state. `resume`
 * takes up the stored choice, and repairs the entries through `connectHooks` if they don't match.
 * Connecting opens the server before it writes the settings, as the commands contain the socket's
 * path; disconnecting takes the entries out before it closes the server. Every outcome ends in
 * `report`.
 */
#include "agents/hooks/hook_setup.h"

#include <filesystem>

#include <QDir>

#include "agents/hooks/external_sessions.h"
#include "agents/hooks/hook_installer.h"
#include "agents/hooks/hook_server.h"
#include "base/random_token.h"
#include "base/vebo_files.h"
#include "model/app_model.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

constexpr Text connected{"Collegato", "Connected"};
constexpr Text notConnected{"Non collegato", "Not connected"};
constexpr Text notDisconnected{"Non scollegato", "Not disconnected"};
constexpr Text noChannel{"Non riesco ad aprire il canale con Claude Code",
                         "Can't open the channel to Claude Code"};

/// The path of the file itself, also where the user keeps a link to it.
QString settingsPath() {
    const QFileInfo file(QDir::homePath() + "/.claude/settings.json");
    // `canonicalFilePath` is empty for a file that doesn't exist, so the plain path is used then.
    return file.exists() ? file.canonicalFilePath() : file.filePath();
}

/// Nothing only when there is no such file.
Result<std::optional<QByteArray>> readSettings() {
    QFile file(settingsPath());
    std::error_code error;
    // Only a clear "not there" counts as no file. If the check itself fails, the code goes on to
    // open the file, so that an unreadable file isn't taken for a missing one and replaced by a
    // new one.
    if (!std::filesystem::exists(file.filesystemFileName(), error) && !error)
        return std::nullopt;
    // `readAll` may return part of the file after an error. Such a part must not pass for the
    // whole, since it would be written back.
    if (file.open(QFile::ReadOnly))
        if (const QByteArray bytes = file.readAll(); file.error() == QFile::NoError)
            return bytes;
    return failure(Error::Code::refused, localized("non riesco a leggere ~/.claude/settings.json",
                                                   "~/.claude/settings.json can't be read"));
}

} // namespace

HookSetup::HookSetup(AppModel &model, ExternalSessions &sessions)
    : model_(model)
    , sessions_(sessions) {
    model.addActions(this);
}

HookSetup::~HookSetup() = default;

void HookSetup::resume() {
    const Settings &settings = Settings::shared();
    // The status is stored as text in one language, so it is set again when the language changes.
    connect(&settings, &Settings::localeIDChanged, this, [this] { report(status_, reason_); });
    if (!settings.externalSessions())
        return report(notConnected);
    if (!listen())
        return report(noChannel);
    const auto stored = readSettings();
    // `stored` tells whether reading worked, `*stored` whether there is a file. If curl is
    // missing, `connectHooks` runs into the same check and reports the reason.
    if (stored && *stored && QFile::exists(HookInstaller::curl) &&
        HookInstaller::isInstalled(**stored, server_->socketPath(), settings.hookToken()))
        report(connected);
    else
        connectHooks();
}

void HookSetup::connectHooks() {
    if (!listen())
        return report(noChannel);
    if (const Result<> written = writeHooks(); !written)
        return report(notConnected, written.error().message);
    // Stored only once the hooks are written, so a failed first attempt isn't resumed at the next
    // start.
    Settings::shared().setExternalSessions(true);
    report(connected);
}

void HookSetup::disconnectHooks() {
    // While the entries remain in the settings the server must stay too, so a failure ends here
    // with nothing else changed.
    if (const Result<> removed = removeHooks(); !removed)
        return report(notDisconnected, removed.error().message);
    // Comes before the reset, which deletes the connections that the sessions' requests refer to.
    sessions_.forgetAll();
    server_.reset();
    Settings::shared().setExternalSessions(false);
    report(notConnected);
}

bool HookSetup::listen() {
    // `connectHooks` may come right after `resume` has opened the server, which is then kept.
    if (server_)
        return true;
    Settings &settings = Settings::shared();
    // Created once and then kept: the token is part of each installed command, and a new one would
    // make them all outdated.
    if (settings.hookToken().isEmpty())
        settings.setHookToken(randomToken());
    server_ = std::make_unique<HookServer>(model_.clock(), settings.hookToken(),
                                           HookServer::defaultSocketPath(),
                                           std::bind_front(&ExternalSessions::handle, &sessions_));
    if (!server_->start())
        server_.reset();
    return server_ != nullptr;
}

Result<> HookSetup::writeHooks() {
    if (!QFile::exists(HookInstaller::curl)) // the hooks would fail without a word
        return failure(Error::Code::notFound,
                       localized("curl non è installato", "curl is not installed"));
    const auto before = TRY(readSettings());
    // A missing file is installed into as empty text, but `before` itself stays empty, which tells
    // `replaceSettings` to create the file without a backup.
    return replaceSettings(
        before, TRY(HookInstaller::install(before.value_or(QByteArray()), server_->socketPath(),
                                           Settings::shared().hookToken())));
}

Result<> HookSetup::removeHooks() {
    const auto before = TRY(readSettings());
    // No file means no entries, so there is nothing to remove and none is created.
    if (!before)
        return {};
    return replaceSettings(before, TRY(HookInstaller::uninstall(*before)));
}

Result<> HookSetup::replaceSettings(const std::optional<QByteArray> &before,
                                    const QByteArray &after) {
    const QFileInfo file(settingsPath());
    if (!before) {
        QDir().mkpath(file.path());
        return VeboFiles::write(after, file.filePath());
    }
    const QString time = VeboFiles::fromDate(model_.clock().now()).replace(':', '-');
    // A copy that fails stops nothing: the file itself is replaced whole or not at all.
    (void)VeboFiles::write(*before, file.path() + "/settings.json.vebo-backup-" + time);
    return VeboFiles::write(after, file.filePath(), VeboFiles::Mode::asBefore);
}

void HookSetup::report(const Text &status, const QString &reason) {
    // Kept for the repetition after a change of language.
    status_ = status;
    reason_ = reason;
    model_.jobs().setHookStatus(localized(status) + (reason.isEmpty() ? QString() : ": " + reason));
    // A failed disconnection still counts as connected, since the server and the entries are still
    // in place.
    model_.jobs().setHooksConnected(status == connected || status == notDisconnected);
}

} // namespace vebo
