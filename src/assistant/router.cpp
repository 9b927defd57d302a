/*
 * Turns a request into a job for a coding agent or into a question to the user. The decision comes
 * from a brain, awaited in route or handed to delegate, and passes the validator together with the
 * hints. What comes out is followed: a job is submitted, and for anything else the hints are kept
 * and the question is asked.
 */
#include "assistant/router.h"

#include "assistant/thinking.h"
#include "model/settings.h"

namespace vebo {

Router::Router(Clock &clock, AppModel &model, TurnState &turn, SpeechDesk &speech, Brains &brains,
               AgentDesk &agents, Situation &situation, VoiceController &voice)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , speech_(speech)
    , brains_(brains)
    , agents_(agents)
    , situation_(situation)
    , voice_(voice) {}

Task<> Router::route(RouteHints hints) {
    std::optional<BrainDecision> decision;
    {
        // Lives only in this block, so the thinking is over before anything is spoken or
        // submitted.
        const Thinking thinking(model_);
        decision = co_await brains_.system.decide(hints.utterance, situation_.snapshot());
    }
    // An agent named in the hints is enough to go on without a decision.
    if (!decision && !hints.agent)
        speech_.speak(brains_.whyNoLocalAnswer(), SpeechKind::answer);
    else
        follow(DecisionValidator::validate(decision, hints, context()), hints, true);
}

QString Router::delegate(const BrainDecision &decision, const RouteHints &hints, bool confirm) {
    Route route = DecisionValidator::validate(decision, hints, context());
    auto *job = std::get_if<DelegateRoute>(&route);
    // The session is set anew here: an older one is looked up only for "continue" without a wish
    // for a new session, and otherwise cleared. With resumeLatest the validator's choice stands.
    if (job && job->project && !hints.resumeLatest)
        job->resumeSessionID = decision.session == "continue" && !hints.newSession
                                   ? agents_.sessions().find(job->agent, job->project->path)
                                   : std::nullopt;
    // `job` points into `route`, so the session set above goes along.
    follow(route, hints, confirm);
    if (!job)
        return "ok";
    return localized("Avviato: ", "Started: ") + AgentDesk::describe(*job);
}

void Router::follow(const Route &route, const RouteHints &hints, bool confirm) {
    if (const auto *job = std::get_if<DelegateRoute>(&route))
        return agents_.submit(*job, hints, confirm);
    const QString &question = std::get<ClarifyRoute>(route).question;
    // Kept with the time before the question is spoken, so that the answer finds the request it
    // belongs to.
    turn_.pendingClarification = {hints, clock_.uptime()};
    model_.showToast({question, "questionmark.bubble.fill"}, 5s);
    speech_.speak(question, SpeechKind::clarification, [this] { voice_.startCommand(false); });
}

ValidationContext Router::context() const {
    return {.projects = model_.projects(),
            .installed = agents_.installed(),
            .defaultAgent = Settings::shared().defaultTarget(),
            .focusProject = brains_.system.memory().focusProject,
            .italian = Settings::shared().isItalian(),
            .languageOK = [](const QString &) { return true; }};
}

} // namespace vebo
