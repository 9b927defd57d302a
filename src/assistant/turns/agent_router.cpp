/*
 * Turns a request into a validated route and follows it, either to a coding agent or to a question
 * put back to the user. route gets its decision from brains_.system, delegate is handed one; both
 * pass it through DecisionValidator and on to follow. A question leaves its hints and the time in
 * the shared TurnState, so that the user's reply can be tied to it.
 */
#include "assistant/turns/agent_router.h"

#include "assistant/brains/brains.h"
#include "assistant/jobs/coding_jobs.h"
#include "assistant/turns/brain_context.h"
#include "assistant/turns/thinking.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/settings.h"
#include "screen/perceive/screen_text.h"
#include "skills/text/text_skill.h"
#include "voice/voice_controller.h"

namespace vebo {

AgentRouter::AgentRouter(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                         Brains &brains, CodingJobs &agents, BrainContext &context,
                         VoiceController &voice, TextSkill &text)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , announcer_(announcer)
    , brains_(brains)
    , agents_(agents)
    , context_(context)
    , voice_(voice)
    , text_(text) {}

Task<> AgentRouter::route(RouteHints hints) {
    std::optional<BrainDecision> decision;
    {
        const Thinking thinking(model_);
        decision = co_await brains_.system.decide(hints.utterance, context_.snapshot());
    }
    // Without a decision, a request that names an agent still goes on, as validate takes an empty
    // one; only a request with neither stops here.
    if (!decision && !hints.agent)
        announcer_.speak(brains_.whyNoLocalAnswer(), SpeechKind::answer);
    else
        follow(DecisionValidator::validate(decision, hints, validationContext()), hints,
               Announce::yes);
}

QString AgentRouter::delegate(const BrainDecision &decision, const RouteHints &hints,
                              Announce announce) {
    Route route = DecisionValidator::validate(decision, hints, validationContext());
    auto *job = std::get_if<DelegateRoute>(&route);
    // With resumeLatest the job stays as validate made it. Otherwise a session is looked up only
    // for "continue" without newSession; any other case clears the ID.
    if (job && job->project && !hints.resumeLatest)
        job->resumeSessionID = decision.session == "continue" && !hints.newSession
                                   ? agents_.sessions().find(job->agent, job->project->path)
                                   : std::nullopt;
    // job points into route, so the session set above goes along with it.
    follow(route, hints, announce);
    if (!job)
        return "ok";
    return localized("Avviato: ", "Started: ") + CodingJobs::describe(*job);
}

void AgentRouter::follow(const Route &route, const RouteHints &hints, Announce announce) {
    const auto *job = std::get_if<DelegateRoute>(&route);
    // Reading the screen means a wait, so it runs in attaching_, and the job is submitted from
    // there.
    if (job && isCLI(job->agent) && ScreenText::refersToScreen(hints.utterance))
        return attaching_.start(submitWithScreen(*job, hints, announce));
    if (job)
        return agents_.submit(*job, hints, announce);
    const QString &question = std::get<ClarifyRoute>(route).question;
    turn_.pendingClarification = {hints, clock_.uptime()};
    model_.showToast({question, "questionmark.bubble.fill"}, 5s);
    announcer_.speak(question, SpeechKind::clarification, [this] { voice_.startCommand(false); });
}

Task<> AgentRouter::submitWithScreen(DelegateRoute job, RouteHints hints, Announce announce) {
    if (const auto screen = co_await text_.screenContext()) {
        model_.showToast({localized("Allego il testo dello schermo", "Attaching the screen's text"),
                          "text.viewfinder"},
                         2500ms);
        // Goes after the user's own words under a heading, so that the agent can tell the two
        // apart.
        job.task +=
            localized("\n\nContesto dallo schermo (OCR):\n", "\n\nScreen context (OCR):\n") +
            *screen;
    }
    // Reached with or without a text from the screen, so a reading that gives nothing doesn't lose
    // the job.
    agents_.submit(job, hints, announce);
}

ValidationContext AgentRouter::validationContext() const {
    return {.projects = model_.projects(),
            .installed = agents_.installed(),
            .defaultAgent = Settings::shared().defaultTarget(),
            .focusProject = brains_.system.memory().focusProject,
            .language = userLanguage(),
            .languageOK = [](const QString &) { return true; }};
}

} // namespace vebo
