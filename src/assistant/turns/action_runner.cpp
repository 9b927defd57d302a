#include "assistant/turns/action_runner.h"

#include "assistant/assistant_log.h"
#include "assistant/services.h"
#include "assistant/turns/agent_router.h"
#include "assistant/turns/thinking.h"
#include "base/characters.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "language/calculator.h"
#include "language/music_mix.h"
#include "language/spoken_text.h"
#include "language/text_normalizer.h"
#include "model/notch/notch.h"
#include "model/state/voice_state.h"

namespace vebo {

namespace {

/// Of one round. No request needs more, but a model that repeats itself asks for hundreds.
constexpr qsizetype mostActions = 12;

bool isLook(const BrainAction &action) {
    return std::holds_alternative<LookSource>(action);
}

/// What to say when not all was done that the brain has asked for, or an empty text.
QString shortfall(const TurnResult &result) {
    if (!result.hasLostActions && std::ranges::none_of(result.actions, isUnknown))
        return {};
    if (!std::ranges::all_of(result.actions, isUnknown))
        return localized("Ne ho fatto solo una parte.", "I did only part of that.");
    if (result.text.isEmpty())
        return localized("Questo non riesco a farlo.", "I can't do that.");
    return localized("Anzi no: non sono riuscito a farlo.", "Actually, I couldn't do that.");
}

} // namespace

Task<> ActionRunner::finish(TurnResult result, ToolBrain &brain, RouteHints hints) {
    const int request = hints.turn.value_or(0);
    for (int round = 1;; ++round) {
        if (result.actions.isEmpty() && !result.hasLostActions) {
            services_.turn.isInTalk = true;
            co_return show(SpokenText::clean(result.text));
        }
        if (result.actions.size() > mostActions) {
            result.actions = result.actions.first(mostActions);
            result.hasLostActions = true;
        }
        brain.notePrivate(result.actions); // before any outcome enters the conversation
        QList<ToolOutcome> outcomes;
        for (const BrainAction &action : std::as_const(result.actions)) {
            const ToolOutcome outcome = co_await run(action, {hints, !result.text.isEmpty()});
            brain.record(outcome);
            outcomes.append(outcome);
        }
        say(shortfall(result), request);
        if (!std::ranges::any_of(outcomes, &ToolOutcome::isObservation))
            co_return;
        if (!BrainLoop::needsFollowUp(outcomes, round))
            co_return say(BrainLoop::fallbackSpeech(outcomes), request);
        const auto next = co_await followUp(brain, result.actions, outcomes, request);
        if (!next)
            co_return;
        result = *next;
    }
}

Task<std::optional<TurnResult>> ActionRunner::followUp(ToolBrain &brain, QList<BrainAction> actions,
                                                       QList<ToolOutcome> outcomes, int request) {
    bool hasSpoken = false;
    Thinking thinking(services_.model, services_.turn);
    const auto next =
        co_await brain.followUp(BrainLoop::followUpTools(actions), [&](const QString &sentence) {
            hasSpoken = true;
            thinking.end();
            say(sentence, request);
        });
    if (next)
        co_return next;
    if (hasSpoken)
        say(localized("La risposta si è interrotta, e non ho fatto altro.",
                      "The answer broke off, and I haven't done anything more."),
            request);
    else if (brain.isHeldBackByPrivacy() && std::ranges::any_of(actions, isLook))
        say(Brains::noPrivateBrainLine(), request);
    else
        say(BrainLoop::fallbackSpeech(outcomes), request);
    co_return std::nullopt;
}

void ActionRunner::say(const QString &line, int request) {
    if (!line.isEmpty())
        services_.announcer.speakAnswer(line, request);
}

void ActionRunner::show(const QString &answer) {
    const milliseconds readingTime(1000 * characterCount(answer) / 22 + 2500);
    if (!answer.isEmpty())
        services_.model.notch().showToast({answer, "sparkle"},
                                          std::min<milliseconds>(readingTime, 9s));
}

/// One line for each action. A forgotten one does not compile.
struct ActionRunner::Handlers {
    ActionRunner &self;
    const Context &context;
    Services &services = self.services_;
    Announce announce = context.hasSpoken ? Announce::no : Announce::yes;

    // The desktop
    auto operator()(const action::OpenApp &a) const { return self.openApp(a.app); }
    auto operator()(const action::QuitApp &a) const {
        return ready(self.performOn(intent::QuitApp{TextNormalizer::normalize(a.app)}, a.app));
    }
    auto operator()(const action::WebSearch &a) const {
        return ready(self.perform(intent::WebSearch{a.query}));
    }
    auto operator()(const action::PlayMusic &a) const {
        return ready(MusicMix::isVague(a.query)
                         ? self.perform(intent::PlayMix{MusicMix::mood(a.query)})
                         : self.perform(intent::PlayMusic{a.query}));
    }
    auto operator()(const VolumeChange &a) const {
        services.microphone.restoreVolume();
        return ready(self.perform(intent::Volume{a}));
    }
    auto operator()(MediaKey a) const { return ready(self.perform(intent::Media{a})); }
    auto operator()(WindowAction a) const { return ready(self.perform(intent::Window{a})); }
    auto operator()(ComputerAction a) const { return services.computer.handle(a, announce); }
    auto operator()(const action::RunShortcut &a) const {
        return services.computer.runShortcut(a.name, announce);
    }

    // Skills
    auto operator()(const MemoryRequest &a) const {
        return ready(services.memory.handle(a, announce));
    }
    auto operator()(const TimerRequest &a) const {
        return ready(services.timers.handle(a, announce));
    }
    auto operator()(const CalendarRequest &a) const {
        return services.calendar.handle(a, announce);
    }
    auto operator()(const ReminderRequest &a) const {
        return services.calendar.handle(a, announce);
    }
    auto operator()(LookSource a) const { return services.text.look(a); }
    auto operator()(const action::WriteText &a) const { return services.result.put(a.text); }
    auto operator()(const FileRequest &a) const {
        if (const auto *open = std::get_if<OpenFile>(&a))
            return services.files.open(open->index, open->query);
        const auto &find = std::get<FindFiles>(a);
        return services.files.find(find.query, find.kind);
    }
    auto operator()(const action::Weather &a) const {
        return services.weather.handle(a.city, a.day, true);
    }
    auto operator()(const action::MakeNote &a) const {
        return services.computer.makeNote(a.text, a.title, announce);
    }
    auto operator()(const action::Calculate &a) const {
        return ready(self.calculate(a.expression));
    }

    // Coding agents
    auto operator()(const action::Delegate &a) const {
        const BrainDecision decision{.agent = a.agent ? enumName(*a.agent) : QString(),
                                     .project = a.project,
                                     .session = a.session};
        return ready<ToolOutcome>({self.router_.delegate(decision, context.hints, announce)});
    }
    auto operator()(const action::Jobs &a) const {
        return ready(services.agents.perform(a.action, a.id));
    }
    auto operator()(const action::Usage &) const {
        return ready<ToolOutcome>({services.agents.usage(), services.agents.usage()});
    }
    auto operator()(const action::Git &a) const { // a summary is the brain's to tell
        return services.git.handle(a.command, a.project, Announce::no);
    }
    auto operator()(const OrchestrationPlan &a) const {
        return ready<ToolOutcome>({services.agents.orchestrate(a, context.hints, announce)});
    }

    auto operator()(const action::Unknown &a) const {
        qCWarning(assistantLog, "unknown tool %s", qPrintable(a.tool));
        return ready<ToolOutcome>({"unknown tool"});
    }
};

Task<ToolOutcome> ActionRunner::run(BrainAction action, Context context) {
    const Completion<ToolOutcome> done;
    running_.start(complete(std::visit(Handlers{*this, context}, action), done));
    co_return co_await done;
}

Task<> ActionRunner::complete(Task<ToolOutcome> action, Completion<ToolOutcome> done) {
    done.complete(co_await action);
}

Task<ToolOutcome> ActionRunner::openApp(QString name) {
    const ToolOutcome outcome = performOn(intent::OpenApp{TextNormalizer::normalize(name)}, name);
    co_await services_.commands.openedWindow(); // the next action may write into it
    co_return outcome;
}

ToolOutcome ActionRunner::performOn(const Intent &intent, const QString &name) {
    if (services_.commands.perform(intent) != LocalOutcome::notFound)
        return {"ok"};
    say(localized("Non trovo %1.", "I can't find %1.").arg(name));
    return {"not found: " + name};
}

ToolOutcome ActionRunner::perform(const Intent &intent) {
    services_.commands.perform(intent);
    return {"ok"};
}

ToolOutcome ActionRunner::calculate(const QString &expression) {
    const auto value = Calculator::evaluate(expression);
    if (!value) {
        say(localized("Non riesco a fare questo calcolo.", "I can't work that out."));
        return {"error"};
    }
    const QString number = Calculator::format(*value, userLanguage());
    const QString equation = expression + " = " + number;
    services_.model.notch().showToast({equation, "equal"}, 4s);
    say(localized("Fa %1.", "That's %1.").arg(number));
    return {equation};
}

} // namespace vebo
