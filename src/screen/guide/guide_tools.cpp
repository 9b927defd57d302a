#include "screen/guide/guide_tools.h"

#include "base/text.h"
#include "model/buddy/buddy_controller.h"

namespace vebo {

Task<bool> GuideTools::allowed(RunningApp app) {
    if (permissions.status(app) == AgentPermissions::Status::unknown) {
        const auto grant = co_await question.ask(
            localized("Posso usare %1? Di' «sì» per questa volta, «sempre», o «no».",
                      "May I use %1? Say “yes” for this time, “always”, or “no”.")
                .arg(app.name));
        if (grant)
            permissions.grant(app, *grant);
    }
    co_return permissions.status(app) == AgentPermissions::Status::allowed;
}

void GuideTools::finish(const QString &sentence) {
    voice.say(sentence);
    buddy.finish(1500ms);
    buddy.clearMarks(marksStay);
}

} // namespace vebo
