#include "assistant/requests/follow_up.h"

#include "assistant/requests/listening_control.h"
#include "assistant/turns/brain_turns.h"
#include "assistant/voice/turn_state.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/stealth_state.h"
#include "screen/guide/screen_guide.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

namespace vebo {

FollowUp::FollowUp(Clock &clock, AppModel &model, TurnState &turn, Speaker &speaker,
                   VoiceController &voice, ListeningControl &listening, BrainTurns &turns,
                   ScreenGuide &guide)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , speaker_(speaker)
    , voice_(voice)
    , listening_(listening)
    , turns_(turns)
    , guide_(guide) {}

void FollowUp::listenAfter(SpeechKind kind) {
    if (kind == SpeechKind::clarification || (guide_.isWaiting() && !voice_.canListen()))
        offerTyping();
    const Settings &settings = Settings::shared();
    const bool isQuestion = kind == SpeechKind::clarification || kind == SpeechKind::permission;
    if (!settings.listenAfterReply() || !settings.wakeWordEnabled() || model_.stealth().isOn() ||
        (!isQuestion && !guide_.isWaiting()))
        return;
    // "Listening…" takes the place of a written question.
    const milliseconds reading = settings.spokenReplies() == SpokenReplies::off ? 3000ms : 700ms;
    opening_ = clock_.after(reading, [this, kind] {
        if (!isTimeToListen())
            return;
        turn_.replyListening = kind;
        if (turn_.lastSpokenByGuide && !guide_.isWaiting())
            turn_.heldForGuide = true;
        voice_.startCommand(false);
    });
}

/// Whoever asks opens the microphone, also without the wake word. Silence then leads to the reply
/// page; where Vebo can't listen, that opens at once. An agent's question has its own card.
void FollowUp::offerTyping() {
    if (voice_.isTakingCommand()) {
        if (!turn_.dictating && !turn_.heldForGuide)
            turn_.replyListening = SpeechKind::clarification;
    } else if (!voice_.canListen() && (turn_.pendingClarification || turn_.pendingConfirmation ||
                                       turn_.pendingResume || guide_.isWaiting())) {
        model_.notch().setReplyPrompt(turn_.lastSpoken);
        model_.notch().open(NotchPage::reply);
    }
}

bool FollowUp::isTimeToListen() const {
    const bool heardLately = turn_.lastHeardAt && clock_.uptime() - *turn_.lastHeardAt < 90s;
    return speaker_.isIdle() && !turns_.isRunning() && !turn_.dictating && !turn_.heldForGuide &&
           !listening_.isChordHeld() && !guide_.isWalking() &&
           (!guide_.isAgentRunning() || guide_.isWaiting()) &&
           !(model_.notch().isExpanded() && model_.notch().page() == NotchPage::reply) &&
           !turn_.lastSpoken.isEmpty() && (heardLately || guide_.isWaiting());
}

} // namespace vebo
