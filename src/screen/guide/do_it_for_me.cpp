/*
 * Runs an AgentSession for a goal and serves as its host: what the session needs from the model,
 * the user, the voice and the drawing goes through the overrides here to GuideTools and DrawMe.
 * run() resets the state and then awaits the session. The work ends with a sentence in
 * finishAgent(), or with a question in finishAsking(), which passes on the goal and what was done
 * for it.
 */
#include "screen/guide/do_it_for_me.h"

#include <QScopeGuard>

#include "model/buddy/buddy_controller.h"
#include "platform/desktop_limits.h"
#include "screen/draw/draw_me.h"
#include "screen/guide/goal_question.h"
#include "screen/guide/guide_tools.h"
#include "screen/operate/agent_session.h"

namespace vebo {

using Grant = AgentPermissions::Grant;

DoItForMe::DoItForMe(GuideTools &tools, DrawMe &drawing, GoalQuestion &question)
    : tools_(tools)
    , drawing_(drawing)
    , question_(question) {}

Task<> DoItForMe::run(Goal goal) {
    if (const auto able = DesktopLimits::require(DesktopLimits::Ability::operate); !able)
        co_return finishAgent(able.error().message);
    isRunning_ = true;
    isModelSlow_ = false;
    goal_ = goal;
    // Covers the ways out of the coroutine that don't pass through finishAgent() or
    // finishAsking(); those clear the flag sooner, before they tell anyone.
    const QScopeGuard ending([this] { isRunning_ = false; });
    tools_.voice.notice(
        {localized("Ci penso io: %1 · Esc per fermarmi", "On it: %1 · Esc to stop me")
             .arg(goal.text),
         "cursorarrow.click.2"});
    // The session is given *this as its host, so this object must outlive run().
    AgentSession session(tools_.clock, tools_.eyes, tools_.buddy, *this, goal, traceFolder);
    co_await session.run();
}

Task<Result<QString>> DoItForMe::look(QString jpegBase64, QString system, QString request,
                                      DriverLadder::Rung rung) {
    constexpr milliseconds quick = 12s;
    const bool isPaid = rung == DriverLadder::Rung::paid;
    BrainQuestion question{.image = jpegBase64,
                           .system = system,
                           .request = request,
                           .maxTokens = 600,
                           .bestFirst = isPaid,
                           .mayBeginLate = isModelSlow_};
    if (!isPaid)
        question.timeout = isModelSlow_ ? 60s : quick;
    const milliseconds begin = tools_.clock.uptime();
    const auto reply = co_await tools_.vision.look(question);
    // Asks again only when the short timeout itself ran out: an error after 3 of the 12 seconds is
    // handed back as it is.
    if (reply || question.timeout != quick || tools_.clock.uptime() - begin < quick)
        co_return reply;
    // Stays set for the rest of the run, so the next try and later unpaid ones get 60 s. As that
    // isn't the quick timeout, a second failure is returned and the recursion ends after one
    // level.
    isModelSlow_ = true;
    tools_.voice.say(localized("Il modello ci mette più del solito: aspetto ancora un po'.",
                               "The model takes longer than usual: I'll give it more time."));
    co_return co_await look(jpegBase64, system, request, rung);
}

QString DoItForMe::lookServedBy() const {
    return tools_.vision.servedBy();
}

Task<bool> DoItForMe::allowed(RunningApp app) {
    return tools_.allowed(std::move(app));
}

Task<std::optional<bool>> DoItForMe::ask(QString question, Consent consent) {
    const auto grant = co_await tools_.question.ask(question, consent == Consent::confirm
                                                                  ? GuideQuestion::Yes::confirm
                                                                  : GuideQuestion::Yes::any);
    // notNow is a no, any other grant a yes, and no grant stays no answer.
    co_return grant ? std::optional(grant != Grant::notNow) : std::nullopt;
}

int DoItForMe::questionsAsked() const {
    return tools_.question.askedCount();
}

void DoItForMe::freeKeyboard() {
    tools_.voice.freeKeyboard();
}

void DoItForMe::leaveKeyboard() {
    tools_.voice.leaveKeyboard();
}

Task<> DoItForMe::performDraw(QString subject) {
    return drawing_.draw(std::move(subject));
}

void DoItForMe::finishAgent(const QString &sentence) {
    isRunning_ = false;
    tools_.finish(sentence);
}

void DoItForMe::finishAsking(const QString &question, const AgentHistory &done) {
    isRunning_ = false;
    // Has to precede ask(), which is given the goal together with what was done so far.
    goal_.history = done;
    question_.ask(question, goal_);
    tools_.buddy.finish(1500ms);
    tools_.buddy.clearMarks(marksStay);
}

} // namespace vebo
