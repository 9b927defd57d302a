/*
 * Decides when the wake microphone is closed, paused or guarded, and when other sound is turned
 * down. Three sources feed it: the monitor of microphone use, the monitor of presence, and the
 * settings. Their signals end in calls to the voice controller, the voice training and the model,
 * from which the pages take what they show. start() wires all this up and only then starts the
 * monitors. The reason for sleep is kept, because the text that explains it is built anew whenever
 * something that it depends on changes.
 */
#include "assistant/voice/microphone_policy.h"

#include "assistant/voice/voice_training.h"
#include "base/log.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "platform/output_volume.h"
#include "skills/music/music_player.h"
#include "voice/voice_controller.h"

namespace vebo {

namespace {

// There is no fallback after the switch, so a new kind needs its own text here. Only the away text
// uses the minutes: 15 gives "nobody at the computer for 15 min".
QString describe(const MicSleepReason &reason) {
    switch (reason.kind) {
    case MicSleepReason::Kind::locked:
        return localized("Microfono chiuso: schermo bloccato", "Mic closed: screen locked");
    case MicSleepReason::Kind::displayAsleep:
        return localized("Microfono chiuso: schermo spento", "Mic closed: display asleep");
    case MicSleepReason::Kind::away:
        return localized("Microfono chiuso: nessuno al computer da %1 min",
                         "Mic closed: nobody at the computer for %1 min")
            .arg(reason.minutes);
    }
}

// Shows the music player to the ducker through the small interface that it knows, without owning
// the player.
class PlayerVolume : public MusicVolume {
public:
    explicit PlayerVolume(MusicPlayer &player)
        : player_(player) {}

    // This and isPlayingCatalog() split the playing state by catalogActive(), so for one state of
    // the player at most one of them is true, and neither is when it is silent.
    bool isPlaying() const override { return player_.isPlaying() && !player_.catalogActive(); }
    bool isPlayingCatalog() const override {
        return player_.isPlaying() && player_.catalogActive();
    }
    std::optional<int> volume() const override { return player_.volume(); }
    void setVolume(int volume) override { player_.setVolume(volume); }
    void release() override { player_.releaseVolume(); }

private:
    MusicPlayer &player_;
};

} // namespace

// The ducker takes *music_, so music_ must stay declared before ducker_ in the class: members are
// built in the order of declaration, whatever this list says.
MicrophonePolicy::MicrophonePolicy(Clock &clock, AppModel &model, VoiceController &voice,
                                   VoiceTraining &training, OutputVolume &volume,
                                   MusicPlayer &music, std::unique_ptr<AudioUse> audioUse,
                                   std::unique_ptr<Presence> presence)
    : model_(model)
    , voice_(voice)
    , training_(training)
    , music_(std::make_unique<PlayerVolume>(music))
    , ducker_(clock, volume, *music_)
    , microphone_(clock, std::move(audioUse))
    , presence_(clock, std::move(presence)) {
    // Binds the bare address of the player, which must therefore outlive the monitor.
    microphone_.playsASong = std::bind_front(&MusicPlayer::playsASong, &music);
}

// The monitors start last, so that their first reports already find listeners and settings in
// place.
void MicrophonePolicy::start() {
    watchCalls();
    watchMedia();
    watchPresence();
    // The three signals need no arguments here: duck() reads the whole state again whichever of
    // them fired.
    for (const auto signal : {&VoiceState::isListeningChanged, &VoiceState::isThinkingChanged,
                              &VoiceState::speechCaptionChanged})
        connect(&model_.voice(), signal, this, &MicrophonePolicy::duck);
    // These change the text or the choice of it: the label of the key appears in the message, and
    // a failure may mean that listening is no longer possible.
    connect(&model_.notch(), &Notch::isExpandedChanged, this, &MicrophonePolicy::showWhyDeaf);
    connect(&model_.voice(), &VoiceState::hotKeyLabelChanged, this, &MicrophonePolicy::showWhyDeaf);
    connect(&voice_, &VoiceController::failed, this, &MicrophonePolicy::showWhyDeaf);
    microphone_.start();
    presence_.start();
}

void MicrophonePolicy::watchCalls() {
    const auto update = [this] {
        const Settings &settings = Settings::shared();
        // Both settings are needed: without the wake word there is nothing to pause during a call.
        microphone_.enabled = settings.pauseWakeOnCalls() && settings.wakeWordEnabled();
    };
    connect(&Settings::shared(), &Settings::pauseWakeOnCallsChanged, this, update);
    connect(&Settings::shared(), &Settings::wakeWordEnabledChanged, this, update);
    // Connecting alone doesn't run the function, so the present settings are taken in by hand. The
    // other watchers do the same.
    update();
    // The connection keeps a copy of onUsers, so it must be set before start(); assigning it later
    // has no effect here. The lock and sleep callbacks are looked up at each change instead.
    connect(&microphone_, &MicUsageMonitor::usersChanged, this, onUsers);
    connect(&microphone_, &MicUsageMonitor::pausedChanged, this, [this](bool paused) {
        voice_.setCallPaused(paused);
        model_.voice().setMicPaused(paused);
        // Stealth holds back only the toast. The controller and the model have already been told
        // of the pause.
        if (paused && !model_.stealth().isOn())
            model_.notch().showToast(
                {localized("«Ehi Vebo» in pausa: un'altra app usa il microfono",
                           "“Hey Vebo” paused: another app is using the mic"),
                 "mic.slash.fill"},
                3s);
    });
}

void MicrophonePolicy::watchMedia() {
    // The model and the training must agree on whether speech is playing aloud, so both are set in
    // this one place.
    const auto mind = [this](bool speechAloud) {
        model_.voice().setMediaPlaying(speechAloud);
        training_.setMediaAloud(speechAloud);
    };
    const auto update = [this, mind] {
        microphone_.mediaEnabled = Settings::shared().mediaGuard();
        // Without this, a true from before the guard was switched off could stay in force.
        if (!microphone_.mediaEnabled)
            mind(false);
    };
    connect(&Settings::shared(), &Settings::mediaGuardChanged, this, update);
    update();
    // Only speech playing aloud matters for the guard; whether there is media at all, and from
    // whom, is ignored.
    connect(&microphone_, &MicUsageMonitor::mediaChanged, this,
            [mind](bool, bool speechAloud, const QStringList &) { mind(speechAloud); });
}

void MicrophonePolicy::watchPresence() {
    const auto update = [this] { presence_.setAwayMinutes(Settings::shared().micAwayMinutes()); };
    connect(&Settings::shared(), &Settings::micAwayMinutesChanged, this, update);
    update();
    // Passes on the present state rather than the change, so the same function also serves for the
    // first call below.
    const auto ringing = [this] { presence_.setRinging(model_.everyday().alarmRinging()); };
    connect(&model_.everyday(), &EverydayState::alarmRingingChanged, this, ringing);
    ringing();
    // Being away goes straight to the model. Whether the microphone sleeps is a separate signal,
    // since a lock or a dark screen can be the reason too.
    connect(&presence_, &PresenceMonitor::awayChanged, &model_.voice(), &VoiceState::setUserAway);
    connect(&presence_, &PresenceMonitor::reasonChanged, this, &MicrophonePolicy::sleepChanged);
}

// Being locked is one case of being asleep. A locked screen sets both locked and suspended, being
// away sets only suspended, and no reason clears both.
void MicrophonePolicy::sleepChanged(const std::optional<MicSleepReason> &reason) {
    // Must be stored before showWhyDeaf() runs below, which reads it from here and not from the
    // argument.
    sleepReason_ = reason;
    const bool isLocked = reason && reason->kind == MicSleepReason::Kind::locked;
    voice_.setLocked(isLocked);
    // The callbacks are optional, and an empty std::function throws when called.
    if (onLockChanged)
        onLockChanged(isLocked);
    voice_.setSuspended(reason.has_value());
    if (onSleepChanged)
        onSleepChanged(reason.has_value());
    showWhyDeaf();
    qCInfo(assistantLog, "wake mic %s", reason ? "closed" : "open");
}

// The first reason that applies wins: sleep, then a muted microphone, then no way to listen at
// all. The last has two texts, since without a label there is no key to name and the user is sent
// to the keyboard on the page. If nothing applies, the empty text removes an older message.
void MicrophonePolicy::showWhyDeaf() {
    if (sleepReason_)
        model_.voice().setMicSleep(describe(*sleepReason_));
    else if (voice_.isMicrophoneMuted())
        model_.voice().setMicSleep(localized("Il microfono è disattivato nelle impostazioni audio",
                                             "The microphone is muted in the sound settings"));
    else if (!voice_.canListen() && model_.voice().hotKeyLabel().isEmpty())
        model_.voice().setMicSleep(
            localized("Qui non posso ascoltare · tocca la tastiera in basso per scrivere",
                      "I can't listen here · tap the keyboard below to type"));
    else if (!voice_.canListen())
        model_.voice().setMicSleep(localized("Qui non posso ascoltare · premi %1 per scrivere",
                                             "I can't listen here · press %1 to type")
                                       .arg(model_.voice().hotKeyLabel()));
    else
        model_.voice().setMicSleep({});
}

void MicrophonePolicy::duck() {
    // The user must go on hearing the call that Vebo listens to.
    const bool isInCall = model_.stealth().isOn() && !microphone_.users().isEmpty();
    // A speech caption counts as speaking for as long as it has a value. In a stealth call
    // mediaAloud is reported as false, even if the monitor says otherwise.
    ducker_.update({.isListening = model_.voice().isListening(),
                    .isThinking = model_.voice().isThinking(),
                    .isSpeaking = model_.voice().speechCaption().has_value(),
                    .mediaAloud = microphone_.mediaAloud() && !isInCall});
}

} // namespace vebo
