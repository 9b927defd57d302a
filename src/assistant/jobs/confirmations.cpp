#include "assistant/jobs/confirmations.h"

#include "agents/approvals/approvals.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/one_of.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

namespace vebo {

Confirmations::Confirmations(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                             Speaker &speaker, VoiceController &voice, Approvals &approvals)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , announcer_(announcer)
    , voice_(voice) {
    connect(&approvals, &Approvals::turnBegan, this, [this] { turn_.pendingConfirmation.reset(); });
    connect(&speaker, &Speaker::stopped, this, [this] { isComing_ = false; });
    connect(&voice_, &VoiceController::speechBegan, this, [this](milliseconds time) {
        if (auto &pending = turn_.pendingConfirmation)
            pending->answersSpeech = pending->putAt && *pending->putAt <= time;
    });
}

void Confirmations::request(const QString &question, std::function<Task<>()> action) {
    turn_.pendingConfirmation = {question, std::move(action), clock_.uptime() + 60s};
    model_.notch().showToast({question, "exclamationmark.shield.fill"}, 6s);
    ask(question);
}

void Confirmations::ask(const QString &line) {
    turn_.pendingConfirmation->answersTyping = !model_.notch().takesTyping();
    isComing_ = announcer_.speaksAloud();
    if (isComing_)
        reading_.stop();
    else
        reading_.start(letRead());
    const auto ifStillAsked = [this, number = ++asked_](const std::function<void()> &go) {
        return [=, this] {
            if (turn_.pendingConfirmation && number == asked_)
                go();
        };
    };
    announcer_.speak(line, SpeechKind::clarification, ifStillAsked([this] {
                         if (announcer_.speaksAloud())
                             voice_.listenForAnswer();
                     }),
                     ifStillAsked([this] { put(); }));
}

/// "Listening…" takes the place of a written question, and so does a page to type on.
Task<> Confirmations::letRead() {
    do
        co_await clock_.pause(1s);
    while (model_.voice().isListening() || model_.notch().takesTyping());
    put();
    co_await clock_.pause(2s);
    if (turn_.pendingConfirmation && !model_.stealth().isOn() && !voice_.isListening() &&
        !model_.notch().takesTyping())
        voice_.listenForAnswer();
}

void Confirmations::put() {
    isComing_ = false;
    if (turn_.pendingConfirmation && !turn_.pendingConfirmation->putAt)
        turn_.pendingConfirmation->putAt = clock_.uptime();
}

/// Words that began before the question came were meant for something else.
bool Confirmations::isAnsweredBy(WordsFrom source) {
    PendingConfirmation &pending = *turn_.pendingConfirmation;
    if (source == WordsFrom::microphone)
        return pending.answersSpeech;
    return std::exchange(pending.answersTyping, true) && !isComing_;
}

bool Confirmations::settle(const Intent &intent, WordsFrom source) {
    if (!isAnsweredBy(source)) {
        const bool isStrayAnswer = isOneOf<intent::Approve, intent::Confirm>(intent);
        if (isStrayAnswer && !isComing_)
            ask(turn_.pendingConfirmation->question);
        return isStrayAnswer;
    }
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
