#include "screen/guide/guide_tools.h"

#include "base/text.h"
#include "model/buddy/buddy_controller.h"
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
    return window.processID ? QString("process %1").arg(window.processID)
                            : QString("window %1").arg(window.id);
}

} // namespace

Task<bool> GuideTools::allowed(RunningApp app) {
    const QString key = keyOf(app);
    if (Settings::shared().agentAlwaysApps().contains(key))
        co_return true;
    if (!permissions.contains(key)) {
        const auto grant = co_await question.ask(
            localized("Posso usare %1? Di' «sì» per questa volta, «sempre», o «no».",
                      "May I use %1? Say “yes” for this time, “always”, or “no”.")
                .arg(app.name));
        if (!grant)
            co_return false;
        permissions[key] = grant != GuideQuestion::Grant::notNow;
        if (const QString lasting = lastingKey(app);
            grant == GuideQuestion::Grant::always && !lasting.isEmpty()) {
            QStringList always = Settings::shared().agentAlwaysApps() + QStringList(lasting);
            always.removeDuplicates();
            always.sort();
            Settings::shared().setAgentAlwaysApps(always);
        }
    }
    co_return permissions[key];
}

void GuideTools::finish(const QString &sentence) {
    voice.say(sentence);
    buddy.finish(1500ms);
    buddy.clearMarks(marksStay);
}

} // namespace vebo
