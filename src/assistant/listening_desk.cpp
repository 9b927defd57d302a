#include "assistant/listening_desk.h"

#include "assistant/assistant_log.h"
#include "model/settings.h"

namespace vebo {

ListeningDesk::ListeningDesk(Clock &clock, AppModel &model, TurnState &turn, SpeechDesk &speech,
                             Speaker &speaker, VoiceController &voice, VoiceDesk &voices,
                             ScreenGuide &guide, StopControl &stop, std::unique_ptr<KeyWatch> keys)
    : clock_(clock)
    , model_(model)
    , turn_(turn)
    , speech_(speech)
    , speaker_(speaker)
    , voice_(voice)
    , voices_(voices)
    , guide_(guide)
    , stop_(stop)
    , chord_(clock, std::move(keys)) {}

void ListeningDesk::start() {
    connectVoice();
    connectChord();

    talkKey_ = HotKey::registerDefault([this] { talk(); });
    model_.setHotKeyLabel(talkKey_ ? talkKey_->label() : "—");

    const auto dictation = [this] { setDictationKey(Settings::shared().dictationHotKey()); };
    connect(&Settings::shared(), &Settings::dictationHotKeyChanged, this, dictation);
    dictation();

    for (const auto signal : {&AppModel::isListeningChanged, &AppModel::speechCaptionChanged,
                              &AppModel::isThinkingChanged, &AppModel::isAnsweringChanged,
                              &AppModel::pageChanged, &AppModel::isExpandedChanged})
        connect(&model_, signal, this, &ListeningDesk::updateEscapeKey);
}

void ListeningDesk::connectVoice() {
    connect(&voice_, &VoiceController::listeningChanged, this, &ListeningDesk::listeningChanged);
    connect(&voice_, &VoiceController::transcriptChanged, &model_, &AppModel::setTranscript);
    connect(&voice_, &VoiceController::levelChanged, this,
            [this](double level) { model_.meter()->setLevel(float(level)); });
    connect(&voice_, &VoiceController::activityChanged, this, [this](bool on) { micActive_ = on; });
    connect(&voice_, &VoiceController::wakeIgnored, this, &ListeningDesk::wakeIgnored);
    connect(&voice_, &VoiceController::voiceHeard, this,
            [this](const VoiceSample &sample) { voices_.learn(sample); });

    const auto tell = [this](const QString &trouble) {
        speech_.earcon("Basso");
        model_.showToast({.text = trouble, .symbol = "mic.slash", .isError = true}, 2600ms);
        speech_.speak(trouble, SpeechKind::localConfirmation);
    };
    connect(&voice_, &VoiceController::failed, this, tell);
    connect(&voice_, &VoiceController::languageMissing, this,
            [this](const QString &advice) { speech_.write(advice); });
}

void ListeningDesk::connectChord() {
    connect(&chord_, &ChordMonitor::pressed, this, [this] {
        if (!Settings::shared().holdToTalk() || turn_.dictating || !voice_.canListen())
            return;
        speaker_.stop();
        turn_.heldForGuide = true;
        guide_.holdBegan();
        voice_.startCommand(true);
    });
    connect(&chord_, &ChordMonitor::released, this, [this] {
        if (!turn_.heldForGuide)
            return;
        guide_.holdEnded();
        voice_.finishCommand();
    });
    connect(&chord_, &ChordMonitor::cancelled, this, [this] {
        if (!std::exchange(turn_.heldForGuide, false))
            return;
        guide_.holdCancelled();
        voice_.cancel();
        voice_.setLongForm(false);
    });
    connect(&chord_, &ChordMonitor::escapePressed, this, [this] {
        speaker_.stop();
        if (guide_.isWalking() || guide_.isAgentRunning())
            guide_.stop(false);
    });
}

void ListeningDesk::openReplyPage() {
    model_.setReplyPrompt({});
    model_.open(NotchPage::reply);
}

void ListeningDesk::talk() {
    speaker_.stop();
    if (voice_.canListen())
        voice_.toggleCommand();
    else
        openReplyPage();
}

void ListeningDesk::toggleDictation() {
    speaker_.stop();
    if (!voice_.canListen())
        return openReplyPage();
    if (!model_.isListening()) {
        turn_.dictating = true;
        model_.setIsDictating(true);
        voice_.setLongForm(true);
    }
    voice_.toggleCommand();
}

void ListeningDesk::setDictationKey(bool wanted) {
    dictationKey_.reset();
    if (wanted)
        dictationKey_ = HotKey::take({{Qt::ALT | Qt::SHIFT | Qt::Key_Space, "⌥⇧Space"}},
                                     [this] { toggleDictation(); });
}

void ListeningDesk::updateEscapeKey() {
    const bool isNeeded = model_.isListening() || model_.speechCaption() || model_.isThinking() ||
                          model_.isAnswering() ||
                          (model_.isExpanded() && model_.page() == NotchPage::reply);
    if (!isNeeded)
        escapeKey_.reset();
    else if (!escapeKey_)
        escapeKey_ = HotKey::take({{Qt::Key_Escape, "Esc"}}, [this] { stop_.stopEverything(); });
}

void ListeningDesk::listeningChanged(bool on) {
    model_.setIsListening(on);
    if (on) {
        model_.setTranscript({});
        speech_.earcon("Pop");
    } else {
        model_.meter()->setLevel(0);
    }
}

void ListeningDesk::wakeIgnored() {
    const milliseconds now = clock_.uptime();
    if (wakeIgnoredShownAt_ && now - *wakeIgnoredShownAt_ <= 30s)
        return;
    wakeIgnoredShownAt_ = now;
    model_.showToast({voices_.isCalibrated()
                          ? localized("Ho sentito «Vebo» dall'audio che sta suonando: ignorato",
                                      "Heard “Vebo” in what's playing: ignored")
                          : localized("Con un video in riproduzione di' «Ehi Vebo»",
                                      "While a video plays, say “Hey Vebo”"),
                      "speaker.wave.2.fill"},
                     2500ms);
}

bool ListeningDesk::holdsSpeech() const {
    return micActive_ || chord_.isHeld() || turn_.heldForGuide || turn_.dictating ||
           model_.isListening();
}

void ListeningDesk::speakingChanged() {
    if (speaker_.isSpeaking()) {
        unmuting_.reset();
        voice_.setMuted(true);
        recordLatency();
    } else {
        unmuting_ = clock_.after(600ms, [this] { voice_.setMuted(false); });
    }
}

void ListeningDesk::recordLatency() {
    const milliseconds now = clock_.uptime();
    if (!turn_.timeline.started() || now - *turn_.timeline.started() >= 60s)
        return;
    turn_.timeline.mark(TurnTimeline::Mark::firstAudio, now);
    model_.setLastLatency(turn_.timeline.render(Settings::shared().isItalian()));
}

} // namespace vebo
