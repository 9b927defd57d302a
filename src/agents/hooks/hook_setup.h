#pragma once

#include <QObject>

#include "base/error.h"
#include "base/text.h"
#include "model/jobs/hook_actions.h"

namespace vebo {

class AppModel;
class ExternalSessions;
class HookServer;

/// Keeps the channel to sessions in a terminal: Vebo's socket, and the hooks in the settings of
/// `claude` that post to it.
class HookSetup : public QObject, public HookActions {
public:
    HookSetup(AppModel &model, ExternalSessions &sessions);
    ~HookSetup() override;

    /// At the start: connects again if the user has done so before.
    void resume();

    void connectHooks() override;
    void disconnectHooks() override;

private:
    bool listen();
    Result<> writeHooks();
    Result<> removeHooks();
    Result<> replaceSettings(const std::optional<QByteArray> &before, const QByteArray &after);
    void report(const Text &status, const QString &reason = {});

    AppModel &model_;
    ExternalSessions &sessions_;
    std::unique_ptr<HookServer> server_;
    Text status_;
    QString reason_;
};

} // namespace vebo
