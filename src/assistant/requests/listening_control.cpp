/*
 * Turns key presses and voice events into listening, dictating or stopping, and keeps the model's
 * voice state in step with them. start() wires the signals and takes the keys; talk(),
 * toggleDictation() and a press of the chord then cut off running speech before they drive the
 * voice controller. What that controller reports comes back through connectVoice() into the model,
 * the notch and the announcer. The turn in `services_` is shared state: it holds when a key was
 * typed elsewhere, which turn was cut off and whether dictation is on. In the other direction,
 * speakingChanged() mutes listening during speech, and holdsSpeech() tells whether a line has to
 * wait.
 */
#include "assistant/requests/listening_control.h"

#include "assistant/requests/stop_control.h"
#include "assistant/services.h"
#include "base/text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/voice_state.h"
#include "platform/desktop_limits.h"

namespace vebo {

// The chord monitor takes over `services.outside.keys`, which must not be used from there
// afterwards.
ListeningControl::ListeningControl(Services &services, StopControl &stop)
    : services_(services)
    , stop_(stop)
    , chord_(services.clock, std::move(services.outside.keys)) {}

void ListeningControl::start() {
    connectVoice();
    connectChord();

    talkKey_.emplace(services_.clock, services_.model, services_.announcer, [this] { talk(); });

    // Run once by hand below, because the signal only reports later changes of the setting.
    const auto dictation = [this] { setDictationKey(Settings::shared().dictationHotKey()); };
    connect(&Settings::shared(), &Settings::dictationHotKeyChanged, this, dictation);
    dictation();

    // These are the three parts that updateEscapeKey() and hasSomethingToStop() read. A condition
    // on another part needs that part in this list, or Escape is taken or given back too late.
    for (const ModelPart *part : ModelParts{&services_.model.voice(), &services_.model.notch(),
                                            &services_.model.everyday()})
        connect(part, &ModelPart::changed, this, &ListeningControl::updateEscapeKey);
    updateEscapeKey(); // a timer may have come due while Vebo was off
}

void ListeningControl::connectVoice() {
    connect(&services_.voice, &VoiceController::listeningChanged, this,
            &ListeningControl::listeningChanged);
    connect(&services_.voice, &VoiceController::transcriptChanged, &services_.model.voice(),
            &VoiceState::setTranscript);
    connect(&services_.voice, &VoiceController::levelChanged, this,
            [this](double level) { services_.model.voice().meter()->setLevel(float(level)); });
    connect(&services_.voice, &VoiceController::wakeIgnored, this, &ListeningControl::wakeIgnored);
    connect(&services_.voice, &VoiceController::voiceHeard, this,
            [this](const VoiceSample &sample) { services_.training.learn(sample); });

    const auto tell = [this](const QString &trouble) {
        services_.announcer.earcon("Basso");
        services_.model.notch().showError(trouble, "mic.slash", 2600ms);
        services_.announcer.speak(trouble, SpeechKind::localConfirmation);
    };
    connect(&services_.voice, &VoiceController::failed, this, tell);
    connect(&services_.voice, &VoiceController::languageMissing, this,
            [this](const QString &advice) {
                if (Settings::shared().onboarded()) // else the first pages tell it
                    services_.announcer.write(advice);
            });
}

// Keys that go to the notch clear the mark, others set it. After the notch opened or closed at
// 10.0 s, a key at 10.4 s elsewhere changes nothing, while one at 10.6 s is noted.
void ListeningControl::noteKey() {
    const milliseconds now = services_.clock.uptime();
    if (services_.model.notch().takesKeys())
        services_.turn.typedElsewhereAt.reset();
    else if (now - keyboardLeftAt_ > 500ms) // else it may be the Return that closed the notch
        services_.turn.typedElsewhereAt = now;
}

void ListeningControl::connectChord() {
    connect(&chord_, &ChordMonitor::pressed, this, [this] {
        if (!Settings::shared().holdToTalk() || services_.turn.dictating ||
            !services_.voice.canListen())
            return;
        // Seen only while an X program is in front, and its end perhaps never.
        if (const auto allowed = DesktopLimits::require(DesktopLimits::Ability::watchKeys);
            !allowed)
            return services_.model.notch().showError(allowed.error().message,
                                                     "exclamationmark.triangle.fill", 2600ms);
        // Comes after the checks, so that a press which is refused leaves a running answer alone.
        interrupt();
        // Must be read before startCommand(): afterwards a command that was already running could
        // not be told from one that this chord began.
        chordBeganCommand_ = !services_.voice.isTakingCommand();
        services_.guide.holdBegan();
        services_.voice.startCommand(true);
    });
    // The guide hears of the end first and then decides: the command is finished here only if it
    // still waits for the held words.
    connect(&chord_, &ChordMonitor::released, this, [this] {
        services_.guide.holdEnded();
        if (services_.guide.awaitsHeldWords())
            services_.voice.finishCommand();
    });
    connect(&chord_, &ChordMonitor::cancelled, this, [this] {
        if (!services_.guide.holdCancelled())
            return;
        if (!chordBeganCommand_) // Ctrl+Alt+Space is about to end it
            return;
        services_.voice.cancel();
        services_.voice.setLongForm(false);
    });
    connect(&chord_, &ChordMonitor::escapePressed, this, [this] { stop_.leaveTheScreen(); });
    connect(&chord_, &ChordMonitor::keyPressed, this, &ListeningControl::noteKey);
    // Noted on opening as well as on closing; noteKey() measures its 500 ms from here.
    connect(&services_.model.notch(), &Notch::isExpandedChanged, this,
            [this] { keyboardLeftAt_ = services_.clock.uptime(); });
}

// On a locked turn nothing opens and no toast is shown, even if the microphone is muted.
void ListeningControl::openReplyPage() {
    if (services_.turn.isLocked)
        return;
    services_.model.notch().openForTyping();
    if (services_.voice.isMicrophoneMuted())
        services_.model.notch().showToast({localized("Il microfono è disattivato: scrivimi.",
                                                     "The microphone is muted: type to me."),
                                           "mic.slash.fill"},
                                          6s);
}

// Whether news were being told is asked first, since interrupt() ends the very speech in question.
// The cut is booked for the following turn: during turn 7, `cutOffFor` becomes 8. If there was
// nothing to interrupt, both fields keep their values.
void ListeningControl::interrupt() {
    const bool wereNews = services_.speaker.tellsNews();
    if (!services_.speaker.interrupt())
        return;
    services_.turn.cutOffFor = services_.turn.turn + 1;
    services_.turn.wereNewsCutOff = wereNews;
}

// A takeOver() that succeeds is all the key does; the command is toggled only when it fails.
void ListeningControl::talk() {
    interrupt();
    if (!services_.voice.canListen())
        openReplyPage();
    else if (!services_.voice.takeOver())
        services_.voice.toggleCommand();
}

void ListeningControl::toggleDictation() {
    interrupt();
    if (!services_.voice.canListen())
        return openReplyPage();
    // If the voice can be taken over or nobody is listening, dictation begins. If a command is
    // already being heard and can't be taken over, the flags stay as they are and the key just
    // toggles that command.
    const bool isFree = services_.voice.takeOver() || !services_.model.voice().isListening();
    if (isFree) {
        services_.turn.dictating = true;
        services_.model.voice().setIsDictating(true);
        services_.voice.setDictation();
    }
    // After a takeover a command may already be running, and toggling would end it.
    if (!isFree || !services_.voice.isTakingCommand())
        services_.voice.toggleCommand();
}

void ListeningControl::setDictationKey(bool wanted) {
    // The old key goes first: a plain assignment would take the new one while the old one still
    // held the same combination.
    dictationKey_.reset();
    if (wanted)
        dictationKey_ = HotKey::take({{Qt::ALT | Qt::SHIFT | Qt::Key_Space, "Alt+Shift+Space"}},
                                     [this] { toggleDictation(); });
}

bool ListeningControl::hasSomethingToStop() const {
    return services_.model.voice().isListening() || services_.model.voice().speechCaption() ||
           services_.model.voice().isThinking() || services_.model.voice().isAnswering() ||
           services_.model.everyday().alarmRinging() ||
           services_.model.notch().isOn(NotchPage::reply);
}

// Runs on each change of the watched parts, so a key that is already held is kept instead of being
// taken anew.
void ListeningControl::updateEscapeKey() {
    const Notch &notch = services_.model.notch();
    const bool isOnNotch = notch.isExpanded() && notch.isHovering() && !notch.takesTyping();
    if (!hasSomethingToStop() && !isOnNotch)
        escapeKey_.reset();
    else if (!escapeKey_)
        escapeKey_ = HotKey::take({{Qt::Key_Escape, "Esc"}}, [this] {
            // Asked again at the press, because the key may have been taken for the pointer's sake
            // and something to stop may have come since, or the reverse.
            if (hasSomethingToStop())
                stop_.stopEverything();
            else
                services_.model.notch().collapse();
        });
}

void ListeningControl::listeningChanged(bool on) {
    services_.model.voice().setIsListening(on);
    if (on) {
        services_.model.voice().setTranscript({});
        if (!services_.voice
                 .listensForAnAnswer()) // else the answer may have begun, and would be covered
            services_.announcer.earcon("Pop");
    } else {
        services_.model.voice().meter()->setLevel(0);
    }
}

// The toast comes at most once in 30 s. Shown at 100 s, it is held back up to and including 130 s.
// Only a toast that was shown moves the time, so frequent false calls can't put it off forever.
void ListeningControl::wakeIgnored() {
    const milliseconds now = services_.clock.uptime();
    if (wakeIgnoredShownAt_ && now - *wakeIgnoredShownAt_ <= 30s)
        return;
    wakeIgnoredShownAt_ = now;
    services_.model.notch().showToast(
        {services_.training.isCalibrated()
             ? localized("Ho sentito «Vebo» dall'audio che sta suonando: ignorato",
                         "Heard “Vebo” in what's playing: ignored")
             : localized("Con un video in riproduzione di' «Ehi Vebo»",
                         "While a video plays, say “Hey Vebo”"),
         "speaker.wave.2.fill"},
        2500ms);
}

bool ListeningControl::holdsSpeech(SpeechKind kind) const {
    // An open reply page holds back everything but status lines; the reasons after it hold back
    // those too.
    const bool isWriting = services_.model.notch().isOn(NotchPage::reply) &&
                           !services_.model.notch().isReplyPageLeft();
    return (isWriting && kind != SpeechKind::status) || services_.voice.hearsSomething() ||
           chord_.isHeld() || services_.guide.awaitsHeldWords() || services_.turn.dictating ||
           services_.model.voice().isListening();
}

void ListeningControl::speakingChanged() {
    if (services_.speaker.isSpeaking()) {
        // Drops an unmuting that is still pending. If speech ends at 10.0 s and goes on at 10.3 s,
        // the call due at 10.6 s would otherwise open the microphone in the middle of the
        // sentence.
        unmuting_.reset();
        services_.voice.setMuted(true);
        recordLatency();
    } else {
        unmuting_ = services_.clock.after(600ms, [this] { services_.voice.setMuted(false); });
    }
}

void ListeningControl::recordLatency() {
    const milliseconds now = services_.clock.uptime();
    // Speech without a started timeline, or 60 s and more after its start, is not counted as the
    // answer to it.
    if (!services_.turn.timeline.started() || now - *services_.turn.timeline.started() >= 60s)
        return;
    services_.turn.timeline.mark(TurnTimeline::Mark::firstAudio, now);
    services_.model.voice().setLastLatency(services_.turn.timeline.render(userLanguage()));
}

} // namespace vebo
