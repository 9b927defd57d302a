/*
 * Answers whether Vebo may act in a program by one key, looked up first in the list that the
 * settings keep and then in the answers of this run. Asking and granting build the key in the same
 * way, so an answer is found again as long as the program yields the same key.
 */
#include "screen/operate/agent_permissions.h"

#include "model/settings.h"

namespace vebo {

namespace {

/// By which the program is known again; empty for one that tells nothing of itself.
QString lastingKey(const RunningApp &app) {
    return app.id.isEmpty() ? app.frontWindow().classes.value(1) : app.id;
}

QString keyOf(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    if (const QString key = lastingKey(app); !key.isEmpty())
        return key;
    // Process and window numbers serve within a run only, so grant saves lastingKey and never
    // this.
    return window.processID ? QString("process %1").arg(window.processID)
                            : QString("window %1").arg(window.id);
}

} // namespace

AgentPermissions::Status AgentPermissions::status(const RunningApp &app) const {
    // The lasting list comes first: a notNow given in this run doesn't override it.
    if (Settings::shared().agentAlwaysApps().contains(keyOf(app)))
        return Status::allowed;
    const auto answer = thisTask_.constFind(keyOf(app));
    if (answer == thisTask_.cend())
        return Status::unknown;
    return *answer ? Status::allowed : Status::denied;
}

void AgentPermissions::grant(const RunningApp &app, Grant grant) {
    thisTask_[keyOf(app)] = grant != Grant::notNow;
    const QString key = lastingKey(app);
    if (grant != Grant::always || key.isEmpty())
        return;
    QStringList always = Settings::shared().agentAlwaysApps() + QStringList(key);
    always.removeDuplicates();
    always.sort();
    Settings::shared().setAgentAlwaysApps(always);
}

} // namespace vebo
