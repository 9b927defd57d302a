#include "assistant/requests/listening_control.h"

#include "assistant/assistant_log.h"
#include "assistant/requests/stop_control.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "assistant/voice/voice_training.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/voice_state.h"
#include "platform/desktop_limits.h"
#include "screen/guide/screen_guide.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

namespace vebo {

ListeningControl::ListeningControl(Clock &clock, AppModel &model, TurnState &turn,
                                   Announcer &announcer, Speaker &speaker, VoiceController &voice,
                                   VoiceTraining &training, ScreenGuide &guide, StopControl &stop,
                                   std::unique_ptr<KeyWatch> keys)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , announcer_(announcer)
    , speaker_(speaker)
    , voice_(voice)
    , training_(training)
    , guide_(guide)
    , stop_(stop)
    , chord_(clock, std::move(keys)) {}

void ListeningControl::start() {
    connectVoice();
    connectChord();

    talkKey_.emplace(clock_, model_, announcer_, [this] { talk(); });

    const auto dictation = [this] { setDictationKey(Settings::shared().dictationHotKey()); };
    connect(&Settings::shared(), &Settings::dictationHotKeyChanged, this, dictation);
    dictation();

    for (const ModelPart *part : ModelParts{&model_.voice(), &model_.notch(), &model_.everyday()})
        connect(part, &ModelPart::changed, this, &ListeningControl::updateEscapeKey);
    updateEscapeKey(); // a timer may have come due while Vebo was off
}

void ListeningControl::connectVoice() {
    connect(&voice_, &VoiceController::listeningChanged, this, &ListeningControl::listeningChanged);
    connect(&voice_, &VoiceController::transcriptChanged, &model_.voice(),
            &VoiceState::setTranscript);
    connect(&voice_, &VoiceController::levelChanged, this,
            [this](double level) { model_.voice().meter()->setLevel(float(level)); });
    connect(&voice_, &VoiceController::activityChanged, this, [this](bool on) { micActive_ = on; });
    connect(&voice_, &VoiceController::wakeIgnored, this, &ListeningControl::wakeIgnored);
    connect(&voice_, &VoiceController::voiceHeard, this,
            [this](const VoiceSample &sample) { training_.learn(sample); });

    const auto tell = [this](const QString &trouble) {
        announcer_.earcon("Basso");
        model_.notch().showToast({.text = trouble, .symbol = "mic.slash", .isError = true}, 2600ms);
        announcer_.speak(trouble, SpeechKind::localConfirmation);
    };
    connect(&voice_, &VoiceController::failed, this, tell);
    connect(&voice_, &VoiceController::languageMissing, this, [this](const QString &advice) {
        if (Settings::shared().onboarded()) // else the first pages tell it
            announcer_.write(advice);
    });
}

void ListeningControl::noteKey() {
    const milliseconds now = clock_.uptime();
    if (model_.notch().takesKeys())
        turn_.typedElsewhereAt.reset();
    else if (now - keyboardLeftAt_ > 500ms) // else it may be the Return that closed the notch
        turn_.typedElsewhereAt = now;
}

void ListeningControl::connectChord() {
    connect(&chord_, &ChordMonitor::pressed, this, [this] {
        if (!Settings::shared().holdToTalk() || turn_.dictating || !voice_.canListen())
            return;
        // Seen only while an X program is in front, and its end perhaps never.
        if (const auto allowed = DesktopLimits::require(DesktopLimits::Ability::watchKeys);
            !allowed)
            return model_.notch().showToast({.text = allowed.error().message,
                                             .symbol = "exclamationmark.triangle.fill",
                                             .isError = true},
                                            2600ms);
        interrupt();
        chordBeganCommand_ = !voice_.isTakingCommand();
        guide_.holdBegan();
        voice_.startCommand(true);
    });
    connect(&chord_, &ChordMonitor::released, this, [this] {
        guide_.holdEnded();
        if (guide_.awaitsHeldWords())
            voice_.finishCommand();
    });
    connect(&chord_, &ChordMonitor::cancelled, this, [this] {
        if (!guide_.holdCancelled())
            return;
        if (!chordBeganCommand_) // Ctrl+Alt+Space is about to end it
            return;
        voice_.cancel();
        voice_.setLongForm(false);
    });
    connect(&chord_, &ChordMonitor::escapePressed, this, [this] { stop_.leaveTheScreen(); });
    connect(&chord_, &ChordMonitor::keyPressed, this, &ListeningControl::noteKey);
    connect(&model_.notch(), &Notch::isExpandedChanged, this,
            [this] { keyboardLeftAt_ = clock_.uptime(); });
}

void ListeningControl::openReplyPage() {
    if (turn_.isLocked)
        return;
    model_.notch().openForTyping();
    if (voice_.isMicrophoneMuted())
        model_.notch().setReplyPrompt(localized("Il microfono è disattivato: scrivimi.",
                                                "The microphone is muted: type to me."));
}

void ListeningControl::interrupt() {
    const bool wereNews = speaker_.tellsNews();
    if (!speaker_.interrupt())
        return;
    turn_.cutOffFor = turn_.turn + 1;
    turn_.wereNewsCutOff = wereNews;
}

void ListeningControl::talk() {
    interrupt();
    if (!voice_.canListen())
        openReplyPage();
    else if (!voice_.takeOver())
        voice_.toggleCommand();
}

void ListeningControl::toggleDictation() {
    interrupt();
    if (!voice_.canListen())
        return openReplyPage();
    const bool isFree = voice_.takeOver() || !model_.voice().isListening();
    if (isFree) {
        turn_.dictating = true;
        model_.voice().setIsDictating(true);
        voice_.setDictation();
    }
    if (!isFree || !voice_.isTakingCommand())
        voice_.toggleCommand();
}

void ListeningControl::setDictationKey(bool wanted) {
    dictationKey_.reset();
    if (wanted)
        dictationKey_ = HotKey::take({{Qt::ALT | Qt::SHIFT | Qt::Key_Space, "Alt+Shift+Space"}},
                                     [this] { toggleDictation(); });
}

bool ListeningControl::hasSomethingToStop() const {
    return model_.voice().isListening() || model_.voice().speechCaption() ||
           model_.voice().isThinking() || model_.voice().isAnswering() ||
           model_.everyday().alarmRinging() ||
           (model_.notch().isExpanded() && model_.notch().page() == NotchPage::reply);
}

void ListeningControl::updateEscapeKey() {
    const Notch &notch = model_.notch();
    const bool isOnNotch = notch.isExpanded() && notch.isHovering() && !notch.takesTyping();
    if (!hasSomethingToStop() && !isOnNotch)
        escapeKey_.reset();
    else if (!escapeKey_)
        escapeKey_ = HotKey::take({{Qt::Key_Escape, "Esc"}}, [this] {
            if (hasSomethingToStop())
                stop_.stopEverything();
            else
                model_.notch().collapse();
        });
}

void ListeningControl::listeningChanged(bool on) {
    model_.voice().setIsListening(on);
    if (on) {
        model_.voice().setTranscript({});
        if (!voice_.listensForAnAnswer()) // else the answer may have begun, and would be covered
            announcer_.earcon("Pop");
    } else {
        model_.voice().meter()->setLevel(0);
    }
}

void ListeningControl::wakeIgnored() {
    const milliseconds now = clock_.uptime();
    if (wakeIgnoredShownAt_ && now - *wakeIgnoredShownAt_ <= 30s)
        return;
    wakeIgnoredShownAt_ = now;
    model_.notch().showToast(
        {training_.isCalibrated()
             ? localized("Ho sentito «Vebo» dall'audio che sta suonando: ignorato",
                         "Heard “Vebo” in what's playing: ignored")
             : localized("Con un video in riproduzione di' «Ehi Vebo»",
                         "While a video plays, say “Hey Vebo”"),
         "speaker.wave.2.fill"},
        2500ms);
}

bool ListeningControl::holdsSpeech(SpeechKind kind) const {
    const bool isWriting = model_.notch().isExpanded() &&
                           model_.notch().page() == NotchPage::reply &&
                           !model_.notch().isReplyPageLeft();
    return (isWriting && kind != SpeechKind::status) || micActive_ || chord_.isHeld() ||
           guide_.awaitsHeldWords() || turn_.dictating || model_.voice().isListening();
}

void ListeningControl::speakingChanged() {
    if (speaker_.isSpeaking()) {
        unmuting_.reset();
        voice_.setMuted(true);
        recordLatency();
    } else {
        unmuting_ = clock_.after(600ms, [this] { voice_.setMuted(false); });
    }
}

void ListeningControl::recordLatency() {
    const milliseconds now = clock_.uptime();
    if (!turn_.timeline.started() || now - *turn_.timeline.started() >= 60s)
        return;
    turn_.timeline.mark(TurnTimeline::Mark::firstAudio, now);
    model_.voice().setLastLatency(turn_.timeline.render(userLanguage()));
}

} // namespace vebo
