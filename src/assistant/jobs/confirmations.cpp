#include "assistant/jobs/confirmations.h"

#include "assistant/jobs/coding_jobs.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/text.h"
#include "model/app_model.h"
#include "voice/voice_controller.h"

namespace vebo {

Confirmations::Confirmations(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                             VoiceController &voice, CodingJobs &agents)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , announcer_(announcer)
    , voice_(voice)
    , agents_(agents) {}

void Confirmations::request(const QString &question, std::function<Task<>()> action) {
    turn_.approvalToConfirm.reset();
    turn_.pendingConfirmation = {question, std::move(action), clock_.uptime() + 60s};
    model_.showToast({question, "exclamationmark.shield.fill"}, 6s);
    ask(question);
}

void Confirmations::ask(const QString &question) {
    announcer_.speak(question, SpeechKind::clarification, [this] { voice_.startCommand(false); });
}

bool Confirmations::settle(const Intent &intent) {
    if (!agents_.isAwaitingAnswer()) {
        if (std::holds_alternative<intent::Approve>(intent)) {
            ask(localized("Per procedere di' «confermo».", "To go ahead, say “confirm”."));
            return true;
        }
        if (std::holds_alternative<intent::Deny>(intent)) {
            turn_.pendingConfirmation.reset();
            turn_.approvalToConfirm.reset();
            announcer_.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."),
                             SpeechKind::answer);
            return true;
        }
    }
    turn_.pendingConfirmation.reset();
    return false;
}

namespace {

/// Keeps what the action has captured until it has ended.
Task<> run(std::function<Task<>()> action) {
    co_await action();
}

} // namespace

void Confirmations::confirm() {
    const auto approval = std::exchange(turn_.approvalToConfirm, std::nullopt);
    const auto pending = std::exchange(turn_.pendingConfirmation, std::nullopt);
    // What was asked about one request never allows another.
    if (approval && agents_.allow(*approval))
        return;
    if (pending && !approval) {
        if (clock_.uptime() < pending->until)
            return actions_.start(run(pending->action));
        return announcer_.speak(localized("È passato troppo tempo: chiedimelo di nuovo.",
                                          "That was a while ago: ask me again."),
                                SpeechKind::answer);
    }
    if (!approval && agents_.isAwaitingAnswer())
        return agents_.answer(true);
    announcer_.speak(localized("Non c'è niente da confermare.", "There's nothing to confirm."),
                     SpeechKind::answer);
}

} // namespace vebo
