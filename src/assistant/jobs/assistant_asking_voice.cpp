/*
 * Carries out the calls of the agents' requests on the speaker, the microphone and the list of
 * open matters. An announcement leaves its line number and its interruption callback behind, to be
 * used if it is dropped or cut off. The microphone is closed again only if it was opened from
 * here.
 */
#include "assistant/jobs/assistant_asking_voice.h"

#include "assistant/questions/open_matters.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

namespace vebo {

AssistantAskingVoice::AssistantAskingVoice(AppModel &model, TurnState &turn, OpenMatters &matters,
                                           Announcer &announcer, Speaker &speaker,
                                           VoiceController &voice)
    : model_(model)
    , turn_(turn)
    , matters_(matters)
    , announcer_(announcer)
    , speaker_(speaker)
    , voice_(voice) {
    // The callback is taken out before it is called, so it runs at most once and may itself start
    // a new announcement.
    connect(&speaker_, &Speaker::stopped, this, [this] {
        if (const auto interrupted = std::exchange(interrupted_, {}))
            interrupted();
    });
    // This can only clear the flag: once the microphone no longer listens for an answer,
    // stopListening() must leave it alone.
    connect(&voice_, &VoiceController::listeningChanged, this,
            [this] { listens_ = listens_ && voice_.listensForAnAnswer(); });
}

bool AssistantAskingVoice::announce(OpenMatter &about, const QString &line, SpeechKind kind,
                                    Progress progress) {
    // The matter is registered even when nothing is spoken aloud.
    matters_.announce(about);
    if (!announcer_.speaksAloud())
        return false;
    interrupted_ = progress.interrupted;
    const auto ended = [this, ended = progress.ended] {
        interrupted_ = {};
        ended();
    };
    // Not through the announcer, which would leave out what looks like JSON or code.
    line_ = speaker_.say(line.simplified(), kind, ended, progress.began);
    return true;
}

void AssistantAskingVoice::dropAnnouncement() {
    // Cleared first, so that a stopped signal caused by the drop is not taken for an interruption.
    interrupted_ = {};
    if (const auto line = std::exchange(line_, std::nullopt))
        speaker_.drop(*line);
}

void AssistantAskingVoice::put(OpenMatter &matter, bool isSeen) {
    matters_.put(matter, isSeen);
}

void AssistantAskingVoice::withdraw(OpenMatter &matter) {
    matters_.withdraw(matter);
}

void AssistantAskingVoice::listen(const QList<QStringList> &answers) {
    if (model_.stealth().isOn() || model_.notch().takesTyping() || voice_.isListening())
        return;
    voice_.listenForAnswer(answers);
    // Read back, because the call may not have started the microphone.
    listens_ = voice_.isListening();
}

void AssistantAskingVoice::stopListening() {
    if (std::exchange(listens_, false) && voice_.isListening())
        voice_.cancel();
}

bool AssistantAskingVoice::mayAsk() const {
    return !voice_.isListening() && !model_.voice().isListening() && !turn_.isLocked;
}

} // namespace vebo
