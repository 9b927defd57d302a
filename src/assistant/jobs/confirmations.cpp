#include "assistant/jobs/confirmations.h"

#include "agents/approvals/approvals.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/one_of.h"
#include "base/text.h"
#include "model/app_model.h"
#include "voice/voice_controller.h"

namespace vebo {

Confirmations::Confirmations(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                             VoiceController &voice, Approvals &approvals)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , announcer_(announcer)
    , voice_(voice) {
    connect(&approvals, &Approvals::turnBegan, this, [this] { turn_.pendingConfirmation.reset(); });
    connect(&voice_, &VoiceController::listeningChanged, this, [this](bool on) {
        if (on && turn_.pendingConfirmation)
            turn_.pendingConfirmation->wasAskedBeforeListening = true;
    });
}

void Confirmations::request(const QString &question, std::function<Task<>()> action) {
    turn_.pendingConfirmation = {question, std::move(action), clock_.uptime() + 60s};
    model_.showToast({question, "exclamationmark.shield.fill"}, 6s);
    ask(question);
}

void Confirmations::ask(const QString &question) {
    announcer_.speak(question, SpeechKind::clarification, [this] {
        if (announcer_.speaksAloud())
            voice_.startCommand(false);
        else
            reading_.start(listenOnceRead());
    });
}

/// "Listening…" takes the place of a written question.
Task<> Confirmations::listenOnceRead() {
    co_await clock_.pause(3s);
    if (turn_.pendingConfirmation && !voice_.isListening() && !model_.takesTyping())
        voice_.startCommand(false);
}

bool Confirmations::settle(const Intent &intent, WordsFrom source) {
    if (source == WordsFrom::microphone && !turn_.pendingConfirmation->wasAskedBeforeListening)
        return isOneOf<intent::Approve, intent::Confirm>(intent); // meant for something else
    if (isOneOf<intent::Confirm>(intent)) {
        confirm();
        return true;
    }
    if (isOneOf<intent::Approve>(intent)) {
        ask(localized("Per procedere di' «confermo».", "To go ahead, say “confirm”."));
        return true;
    }
    turn_.pendingConfirmation.reset();
    if (!isOneOf<intent::Deny>(intent))
        return false;
    announcer_.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."), SpeechKind::answer);
    return true;
}

namespace {

/// Keeps what the action has captured until it has ended.
Task<> run(std::function<Task<>()> action) {
    co_await action();
}

} // namespace

void Confirmations::confirm() {
    const auto pending = std::exchange(turn_.pendingConfirmation, std::nullopt);
    if (clock_.uptime() < pending->until)
        return actions_.start(run(pending->action));
    announcer_.speak(localized("È passato troppo tempo: chiedimelo di nuovo.",
                               "That was a while ago: ask me again."),
                     SpeechKind::answer);
}

} // namespace vebo
