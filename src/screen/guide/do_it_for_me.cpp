#include "screen/guide/do_it_for_me.h"

#include <QScopeGuard>

#include "model/buddy/buddy_controller.h"
#include "platform/desktop_limits.h"
#include "screen/guide/guide_tools.h"
#include "screen/operate/agent_session.h"

namespace vebo {

using Grant = AgentPermissions::Grant;

DoItForMe::DoItForMe(GuideTools &tools)
    : tools_(tools) {}

Task<> DoItForMe::run(QString goal) {
    if (const auto able = DesktopLimits::require(DesktopLimits::Ability::operate); !able)
        co_return finishAgent(able.error().message);
    isRunning_ = true;
    const QScopeGuard ending([this] { isRunning_ = false; });
    permissions_ = {};
    tools_.voice.notice(
        {localized("Ci penso io: %1 · Esc per fermarmi", "On it: %1 · Esc to stop me").arg(goal),
         "cursorarrow.click.2"});
    AgentSession session(tools_.clock, tools_.eyes, tools_.buddy, *this, goal, traceFolder);
    co_await session.run();
}

Task<std::optional<QString>> DoItForMe::look(QString jpegBase64, QString system, QString request,
                                             DriverLadder::Rung rung) {
    const bool isPaid = rung == DriverLadder::Rung::paid;
    return tools_.vision.look(
        {.image = jpegBase64,
         .system = system,
         .request = request,
         .maxTokens = 600,
         .paidOnly = isPaid,
         .timeout = isPaid ? std::nullopt : std::optional<milliseconds>(12s)});
}

QString DoItForMe::lookServedBy() const {
    return tools_.vision.servedBy();
}

Task<bool> DoItForMe::allowed(RunningApp app) {
    if (permissions_.status(app) == AgentPermissions::Status::unknown) {
        const auto grant = co_await tools_.question.ask(
            localized("Posso usare %1? Di' «sì» per questa volta, «sempre», o «no».",
                      "May I use %1? Say “yes” for this time, “always”, or “no”.")
                .arg(app.name));
        if (grant)
            permissions_.grant(app, *grant);
    }
    co_return permissions_.status(app) == AgentPermissions::Status::allowed;
}

Task<std::optional<bool>> DoItForMe::ask(QString question) {
    const auto grant = co_await tools_.question.ask(question);
    co_return grant ? std::optional(grant != Grant::notNow) : std::nullopt;
}

int DoItForMe::questionsAsked() const {
    return tools_.question.askedCount();
}

Task<> DoItForMe::performDraw(QString subject) {
    if (draw)
        co_return co_await draw(subject);
    finishAgent(localized("Questo non lo so ancora fare.", "I can't do that yet."));
}

void DoItForMe::finishAgent(const QString &sentence) {
    isRunning_ = false;
    tools_.voice.say(sentence);
    tools_.buddy.finish(1500ms);
    tools_.buddy.clearMarks(marksStay);
}

} // namespace vebo
