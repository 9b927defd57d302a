#include "screen/operate/agent_permissions.h"

#include "model/settings.h"

namespace vebo {

namespace {

QString keyOf(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    if (!app.id.isEmpty())
        return app.id;
    return window.processID ? QString("process %1").arg(window.processID)
                            : QString("window %1").arg(window.id);
}

} // namespace

AgentPermissions::Status AgentPermissions::status(const RunningApp &app) const {
    if (!app.id.isEmpty() && Settings::shared().agentAlwaysApps().contains(app.id))
        return Status::allowed;
    const auto answer = thisTask_.constFind(keyOf(app));
    if (answer == thisTask_.cend())
        return Status::unknown;
    return *answer ? Status::allowed : Status::denied;
}

void AgentPermissions::grant(const RunningApp &app, Grant grant) {
    thisTask_[keyOf(app)] = grant != Grant::notNow;
    if (grant != Grant::always || app.id.isEmpty())
        return;
    QStringList always = Settings::shared().agentAlwaysApps() + QStringList(app.id);
    always.removeDuplicates();
    always.sort();
    Settings::shared().setAgentAlwaysApps(always);
}

} // namespace vebo
