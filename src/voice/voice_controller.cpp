#include "voice/voice_controller.h"

#include <QLoggingCategory>

#include "base/text.h"
#include "language/agreement.h"
#include "language/wake_word_matcher.h"
#include "model/settings.h"

namespace vebo {

namespace {

Q_LOGGING_CATEGORY(voiceLog, "vebo.voice", QtInfoMsg)

constexpr milliseconds prerollLimit = 1200ms;
constexpr qsizetype soundLimit = audioRate * 15;

/// A recogniser understands better once it knows that nothing more will come.
constexpr milliseconds timeForLastWord = 300ms;

/// Also while agents keep the processor busy.
constexpr milliseconds timeForAnswer = 20s;

/// What follows a question is taken for its answer for so long, whatever else is said.
constexpr milliseconds timeToAnswer = 20s;

/// Who has talked for so long without calling Vebo talks to somebody else.
constexpr milliseconds timeToCall = 3s;

/// A microphone's sound comes so much later than what the loudspeakers play.
constexpr milliseconds soundOnItsWay = 100ms;

/// What is said into another microphone than the beginning goes on with that only if it is so long.
constexpr milliseconds aWord = 200ms;

/// Without the wake word the recogniser stays so long, for the answer to a question.
constexpr milliseconds timeForNextCommand = 15s;

/// A recogniser that is further behind at the end of a wake check won't catch up by itself.
constexpr milliseconds longestDelay = 6s;

double meterLevel(float level) {
    return std::clamp((20 * std::log10(std::max(level, 1e-6F)) + 55) / 45, 0.0F, 1.0F);
}

} // namespace

VoiceController::VoiceController(Clock &clock, std::unique_ptr<AudioCapture> capture,
                                 std::unique_ptr<SpeechRecognizer> recognizer)
    : clock_(clock)
    , microphone_(clock, std::move(capture))
    , speech_(clock, std::move(recognizer)) {
    microphone_.onSound = [this](const AudioBuffer &sound, milliseconds heardAt) {
        hear(sound, heardAt);
    };
    // A command goes on, in case the microphone comes back, unless there never was one.
    microphone_.onBreak = [this] {
        if (isTakingCommand())
            heardSinceBreak_ = 0ms;
    };
    microphone_.onSilence = [this] { cancel(); };
    microphone_.onFailure = [this](const QString &why) { post(&VoiceController::failed, why); };
    speech_.recognizer().onChange = [this] { prepareSpeech(); };
}

VoiceController::~VoiceController() = default;

Result<> VoiceController::understandsLanguage() const {
    return speech_.recognizer().understands(speech_.request.localeID);
}

bool VoiceController::hearsSomething() const {
    return endpointer_.mode() == Mode::wakeCheck &&
           clock_.uptime() - endpointer_.modeStart() < timeToCall;
}

bool VoiceController::canListen() const {
    return !isLocked_ && hasMicrophone() && !isMicrophoneMuted() &&
           understandsLanguage().has_value();
}

void VoiceController::start() {
    isStarted_ = true;
    prepareSpeech();
}

void VoiceController::setLocale(const QString &localeID) {
    if (localeID == speech_.request.localeID)
        return;
    handOverUnfinished();
    stopRecognition();
    speech_.request.localeID = localeID;
    prepareSpeech();
}

void VoiceController::setContextualStrings(const QStringList &strings) {
    speech_.request.hints = strings;
    prepareSpeech();
}

void VoiceController::prepareSpeech() {
    if (!isStarted_)
        return;
    if (const Result<> understood = understandsLanguage(); !understood) {
        if (const QString &advice = understood.error().message; !givenAdvice_.contains(advice))
            post(&VoiceController::languageMissing, *givenAdvice_.insert(advice));
    } else if (endpointer_.isWakeWordEnabled()) {
        speech_.recognizer().prepare(speech_.request);
    }
    updateMicrophone();
}

void VoiceController::setWakeWordEnabled(bool enabled) {
    apply(endpointer_.setWakeWordEnabled(enabled));
    prepareSpeech();
    unloadUnlessNeeded();
}

void VoiceController::unloadUnlessNeeded() {
    if (!endpointer_.isWakeWordEnabled())
        speech_.recognizer().unload();
}

void VoiceController::setMuted(bool muted) {
    isMuted_ = muted;
    apply(endpointer_.setMuted(muted));
}

void VoiceController::setCallPaused(bool paused) {
    apply(endpointer_.setCallPaused(paused));
}

void VoiceController::setSuspended(bool suspended) {
    apply(endpointer_.setSuspended(suspended));
}

void VoiceController::setLongForm(bool on) {
    endpointer_.longForm = on;
    endpointer_.isDictation = false;
}

void VoiceController::setDictation() {
    endpointer_.longForm = endpointer_.isDictation = true;
}

void VoiceController::setMeaning(std::function<bool(const QString &)> isMeant) {
    endpointer_.isMeant = std::move(isMeant);
}

void VoiceController::startCommand(bool longForm) {
    if (isTakingCommand())
        return;
    setLongForm(longForm);
    toggleCommand();
}

void VoiceController::listenForAnswer(const QList<QStringList> &answers) {
    if (!Settings::shared().listenAfterReply() || isTakingCommand())
        return;
    answerAskedAt_ = clock_.uptime();
    expectedAnswers_ = answers;
    preroll_.keepLast(soundOnItsWay);
    takeAnswer();
}

bool VoiceController::listenOn() {
    if (clock_.uptime() - answerAskedAt_ >= timeToAnswer)
        return false;
    if (!isTakingCommand())
        takeAnswer();
    return true;
}

void VoiceController::takeAnswer() {
    if (!canListen())
        return;
    if (endpointer_.mode() == Mode::wakeCheck) { // of the answer's first words
        preroll_ = std::exchange(sound_, {});
        unjudged_ = {};
    }
    setLongForm(false);
    heardSinceBreak_.reset();
    apply(endpointer_.startAnswer(clock_.uptime()));
    answerSound_.expect();
    hasSpeech_ = false;
    for (const AudioBuffer &sound : std::as_const(sound_.pieces)) { // it may have begun
        answerSound_.hear(sound);
        hasSpeech_ |= endpointer_.mayBeSpeech(level(sound));
    }
    listensForAnAnswer_ = announceBeginning();
}

void VoiceController::finishCommand() {
    setLongForm(false);
    if (isTakingCommand())
        toggleCommand();
}

void VoiceController::toggleCommand() {
    if (isTakingCommand()) {
        apply(endpointer_.toggleCommand(clock_.uptime()));
    } else if (canListen()) {
        unjudged_ = {};
        hasSpeech_ = false;
        heardSinceBreak_.reset();
        apply(endpointer_.toggleCommand(clock_.uptime()));
        announceBeginning();
    }
}

/// False when the microphone hasn't opened.
bool VoiceController::announceBeginning() {
    if (!isTakingCommand())
        return false;
    post(&VoiceController::speechBegan, endpointer_.modeStart());
    announceCommand({});
    return true;
}

/// Nobody has pressed a key, or called Vebo, since it began to listen. Its name alone is too easily
/// heard in other people's talk.
bool VoiceController::isAnswer() const {
    return listensForAnAnswer_ && !isAddressed_ && !WakeWordMatcher::isCalled(lastHeard_);
}

bool VoiceController::takeOver() {
    if (!listensForAnAnswer_ || !endpointer_.giveTime(clock_.uptime()))
        return false;
    isAddressed_ = true;
    carryOut(VoiceEndpointer::StartRecognition{false}); // of any words, while they are said
    post(&VoiceController::speechBegan, endpointer_.modeStart());
    return true;
}

void VoiceController::cancel() {
    const bool wasTakingCommand = isTakingCommand() || std::exchange(unfinished_, {});
    finishing_.stop();
    stopRecognition();
    unjudged_ = {};
    apply(endpointer_.cancel());
    if (wasTakingCommand)
        post(&VoiceController::listeningChanged, false);
}

bool VoiceController::isTakingCommand() const {
    return endpointer_.mode() == Mode::command;
}

void VoiceController::announceCommand(const QString &text) {
    listensForAnAnswer_ = isAddressed_ = wasCalledInTalk_ = false;
    post(&VoiceController::listeningChanged, true);
    post(&VoiceController::transcriptChanged, text);
}

milliseconds VoiceController::backlog() const {
    return isRecognizing_ ? speech_.recognizer().backlog() : 0ms;
}

/// Then a command ends without words, and the recogniser needn't be waited for.
bool VoiceController::isSilent() const {
    return isTakingCommand() && !hasSpeech_ && lastHeard_.isEmpty();
}

void VoiceController::hear(const AudioBuffer &sound, milliseconds heardAt) {
    if (isRecognizing_) {
        if (!isTakingCommand() || !isAnswer())
            speech_.append(sound);
        if (sound_.length < soundLimit)
            sound_.append(sound);
    }
    const bool isSpeech = endpointer_.mayBeSpeech(level(sound));
    hasSpeech_ |= isSpeech;
    if (heardSinceBreak_ && isSpeech)
        *heardSinceBreak_ += soundLength(sound.size());
    unjudged_.push(sound, heardAt);
    judge();
    if (!isMuted_ || isTakingCommand())
        answerSound_.hear(sound);
    if (!isTakingCommand())
        return;
    if (isAnswer() && answerSound_.isOver()) // though others may talk on
        apply(endpointer_.toggleCommand(clock_.uptime()));
    else
        post(&VoiceController::levelChanged, meterLevel(level(sound)));
}

/// The endpointer gets each piece only once the recogniser has had it, with the time at which it
/// was heard. So a recogniser that is slow, or still loads, cuts nobody short and misses no call.
void VoiceController::judge() {
    while (!unfinished_) {
        const std::optional<DelayedSound::Piece> piece =
            unjudged_.takeBefore(isSilent() ? 0ms : backlog());
        if (!piece)
            return;
        if (!isRecognizing_) {
            preroll_.append(piece->sound);
            preroll_.keepLast(prerollLimit);
        }
        const bool waitsForAnswer = isTakingCommand() && isAnswer() && hasSpeech_ &&
                                    clock_.uptime() - answerAskedAt_ < timeToAnswer;
        if (!waitsForAnswer)
            apply(endpointer_.audio(level(piece->sound), piece->time));
    }
}

void VoiceController::apply(const VoiceEndpointer::Actions &actions) {
    for (const VoiceEndpointer::Action &action : actions)
        std::visit([this](const auto &kind) { carryOut(kind); }, action);
    if (std::exchange(mode_, endpointer_.mode()) == endpointer_.mode())
        return;
    updateMicrophone();
    if (mode_ == Mode::wakeCheck)
        post(&VoiceController::speechBegan, endpointer_.modeStart());
    const bool isActive = mode_ == Mode::wakeCheck || mode_ == Mode::command;
    if (std::exchange(isActive_, isActive) == isActive)
        return;
    post(&VoiceController::activityChanged, isActive);
    microphone_.await(isActive);
}

void VoiceController::carryOut(const VoiceEndpointer::StartRecognition &start) {
    qCDebug(voiceLog) << "recognition starts";
    handOverUnfinished();
    unloading_.reset();
    const bool isForAnswer = start.includePreroll && isTakingCommand();
    speech_.request.answers = isForAnswer ? expectedAnswers_ : QList<QStringList>();
    speech_.request.namePlace = start.includePreroll      ? NamePlace::anywhere
                                : endpointer_.isDictation ? NamePlace::nowhere
                                                          : NamePlace::start;
    speech_.start([this](const QString &text) {
        lastHeard_ = text;
        apply(endpointer_.transcript(text, clock_.uptime() - backlog()));
    });
    isRecognizing_ = true;
    lastHeard_.clear();
    sound_ = start.includePreroll ? std::exchange(preroll_, {}) : Recording();
    preroll_ = {};
    for (const DelayedSound::Piece &piece : unjudged_.pieces())
        sound_.append(piece.sound);
    // An answer is recognised once it is over: else other people's talk would keep the recogniser
    // busy.
    if (!isForAnswer)
        for (const AudioBuffer &sound : std::as_const(sound_.pieces))
            speech_.append(sound);
}

void VoiceController::carryOut(const VoiceEndpointer::StopRecognition &) {
    qCDebug(voiceLog) << "recognition stops";
    stopRecognition();
    unjudged_.keepLast(longestDelay);
}

void VoiceController::stopRecognition() {
    speech_.stop();
    isRecognizing_ = false;
    if (!endpointer_.isWakeWordEnabled())
        unloading_ = clock_.after(timeForNextCommand, [this] { unloadUnlessNeeded(); });
}

void VoiceController::carryOut(const VoiceEndpointer::Wake &wake) {
    if (!voiceCheck_.letsCall(sound_.pieces, lastHeard_)) {
        post(&VoiceController::wakeIgnored);
        unjudged_ = {};
        apply(endpointer_.cancel());
        return;
    }
    qCInfo(voiceLog) << "called by name";
    sound_ = {};
    heardSinceBreak_.reset();
    announceCommand(wake.command);
    wasCalledInTalk_ = answerSound_.hasCallInTalk(backlog());
}

void VoiceController::carryOut(const VoiceEndpointer::CommandUpdate &update) {
    post(&VoiceController::transcriptChanged, update.text);
}

void VoiceController::carryOut(const VoiceEndpointer::Finish &finish) {
    lastCommand_ = std::exchange(sound_, {}).pieces;
    if (!finish.command.isEmpty() && !isAnswer())
        voiceCheck_.describe(lastCommand_,
                             [this](const VoiceSample &sample) { Q_EMIT voiceHeard(sample); });
    if (!isAnswer()) // else it is heard again, as this may have been no answer
        unjudged_ = {};
    isRecognizing_ = false;
    unfinished_ = finish.command;
    if (heardSinceBreak_ && *heardSinceBreak_ < aWord)
        return dropHalf();
    finishing_.start(awaitLastWord());
}

Task<> VoiceController::awaitLastWord() {
    const bool isForAnswer = isAnswer();
    const Recording answer = isForAnswer ? answerSound_.take() : Recording();
    clarity_ = isForAnswer && hasSpeech_ && answer.length == 0 ? 0 : 1;
    if (answer.length > 0) {
        lastCommand_ = answer.pieces;
        speech_.start([](const QString &) {});
        for (const AudioBuffer &sound : answer.pieces)
            speech_.append(sound);
    }
    // A key can end a command before the recogniser has got to its first word.
    if (!unfinished_->isEmpty() || answer.length > 0 ||
        (hasSpeech_ && speech_.recognizer().backlog() > timeForLastWord)) {
        const bool isDecision = isForAnswer || Agreement::mayAllow(Request(*unfinished_).words());
        const RecognitionTake take =
            co_await speech_.finish(isDecision ? timeForAnswer : timeForLastWord);
        clarity_ = std::min(take.confidence.value_or(0) / clearConfidence, 1.0);
        if (isForAnswer && clarity_ > 0)
            answerAskedAt_ = clock_.uptime(); // who is heard badly may say it again
        if (!take.text.isEmpty()) {
            lastHeard_ = take.text;
            unfinished_ = endpointer_.commandIn(take.text);
        }
    }
    stopRecognition();
    handOverUnfinished();
}

/// Nobody knows how the command would have gone on.
void VoiceController::dropHalf() {
    stopRecognition();
    const bool hadWords = !std::exchange(unfinished_, {})->isEmpty();
    post(&VoiceController::listeningChanged, false);
    if (hadWords) // what was told while it listened wasn't on show
        post(&VoiceController::failed,
             localized("Il microfono è mancato a metà della richiesta: ripetila.",
                       "The microphone was gone in the middle of your request: say it again."));
}

void VoiceController::handOverUnfinished() {
    if (!unfinished_)
        return;
    qCInfo(voiceLog) << "a command of" << unfinished_->size() << "characters";
    wasUnaddressed_ = isAnswer();
    post(&VoiceController::listeningChanged, false);
    post(&VoiceController::commandHeard, *std::exchange(unfinished_, {}));
    finishing_.stop();
}

void VoiceController::updateMicrophone() {
    if (isStarted_ && endpointer_.mode() != Mode::off && understandsLanguage()) {
        microphone_.open();
    } else {
        microphone_.close();
        preroll_ = {};
        unjudged_ = {};
        answerSound_ = {};
    }
}

} // namespace vebo
