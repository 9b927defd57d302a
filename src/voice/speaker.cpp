/*
 * Feeds lines one at a time to a SpeechVoice. say() sorts a line by rank into `pending_`, and a
 * sayPending() task in `speaking_` takes lines from the front, waits while they are held, speaks
 * them and runs their callbacks. Whatever cuts a line off goes through cutOff(), which raises
 * `turn_`; code that still runs from before compares its own copy to tell that it is out of date.
 * Lines that survive a cut wait in `postponed_` until a delayed call queues them again.
 */
#include "voice/speaker.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/settings.h"

namespace vebo {

namespace {

constexpr milliseconds holdCheck = 300ms;
constexpr milliseconds timeToOpenAMicrophone = 300ms;
constexpr milliseconds timeOfQuiet = 6s;
/// Five minutes. A line's sound is made at once, and that of megabytes would fill the memory.
constexpr qsizetype longestLine = 5000;

/// What can't wait comes first, such as the end of a timer, and last what nobody has asked for.
int rank(SpeechKind kind) {
    switch (kind) {
    case SpeechKind::status:
        return 0;
    case SpeechKind::jobResult:
    case SpeechKind::permission:
        return 2;
    default:
        return 1;
    }
}

milliseconds longestHold(SpeechKind kind) {
    return kind == SpeechKind::jobResult ? 30s : 10s;
}

bool isSpoken(SpeechKind kind) {
    switch (Settings::shared().spokenReplies()) {
    case SpokenReplies::all:
        return true;
    case SpokenReplies::ai:
        return kind != SpeechKind::localConfirmation;
    case SpokenReplies::off:
        return false;
    }
}

QString reason(Error::Code code) {
    switch (code) {
    case Error::Code::notFound:
        return localized("Non posso parlare: il programma espeak-ng non è installato.",
                         "I can't speak: the program espeak-ng isn't installed.");
    case Error::Code::unavailable:
        return localized("Non posso parlare: non c'è un'uscita audio che funzioni.",
                         "I can't speak: there is no working sound output.");
    default:
        return localized("Non posso parlare: il programma della voce non funziona.",
                         "I can't speak: the speech program doesn't work.");
    }
}

} // namespace

Speaker::Speaker(Clock &clock, std::unique_ptr<SpeechVoice> voice)
    : clock_(clock)
    , voice_(std::move(voice)) {
    // say() checks the setting only as a line arrives, so lines already queued must be flushed
    // here.
    connect(&Settings::shared(), &Settings::spokenRepliesChanged, this, [this] {
        if (Settings::shared().spokenReplies() == SpokenReplies::off)
            showInstead();
    });
}

int Speaker::say(const QString &text, SpeechKind kind, std::function<void()> then,
                 std::function<void()> began, int answer, std::function<QString()> latest) {
    const int number = ++lastNumber_;
    const QString line = firstCharacters(text.trimmed(), longestLine);
    if (line.isEmpty() || !isSpoken(kind)) {
        if (then)
            then();
        return number;
    }
    // Sentences of a cut answer may still arrive: with `cutAnswer_` at 7, one of answer 7 is
    // discarded without running `then`, while one of answer 8 is queued.
    if (answer == 0 || answer != cutAnswer_)
        enqueue({.text = line,
                 .kind = kind,
                 .then = std::move(then),
                 .began = std::move(began),
                 .answer = answer,
                 .number = number,
                 .latest = std::move(latest)});
    return number;
}

void Speaker::Line::update() {
    if (latest)
        text = firstCharacters(latest().trimmed(), longestLine);
}

void Speaker::enqueue(Line line) {
    // The upper bound puts a line behind its equals: into ranks 0, 1, 2 a new 1 goes just before
    // the 2, so lines of one rank keep their order.
    const auto place = std::ranges::upper_bound(pending_, rank(line.kind), {},
                                                [](const Line &one) { return rank(one.kind); });
    pending_.insert(place, std::move(line));
    // A running sayPending() picks the line up by itself, so it is started only when none runs.
    if (isIdle())
        speaking_.start(sayPending());
}

void Speaker::drop(int line) {
    for (Lines *lines : {&pending_, &postponed_})
        std::erase_if(*lines, [line](const Line &waiting) { return waiting.number == line; });
    if (!current_ || current_->number != line)
        return;
    // This stops the task that serves the whole queue, so it has to be started again for the other
    // lines.
    cutOff();
    if (isIdle() && !pending_.empty())
        speaking_.start(sayPending());
}

bool Speaker::interrupt() {
    const auto isHeard = [this](const Line &line) { // also between two of its sentences
        return line.hasBegun || (line.answer != 0 && line.answer == toldAnswer_);
    };
    if (current_ && current_->answer != 0) // its first sound may be on its way
        toldAnswer_ = current_->answer;
    const bool wasHeard =
        (current_ && isHeard(*current_)) || std::ranges::any_of(pending_, isHeard);
    cutAnswer_ = toldAnswer_;
    const auto goesOn = [this](const Line &line) {
        return line.answer == 0 || line.answer != cutAnswer_;
    };
    // The short pause lets a microphone open, after which isHeld() keeps the lines back.
    end(goesOn, timeToOpenAMicrophone);
    return wasHeard;
}

void Speaker::stop() {
    cutAnswer_ = toldAnswer_;
    end([](const Line &line) { return isNews(line.kind); }, timeOfQuiet);
}

/// Ends the line that can be heard, and of the others those that don't go on after the pause.
void Speaker::end(const std::function<bool(const Line &)> &goesOn, milliseconds pause) {
    // Lines postponed earlier are returned here too, so each new cut judges them again. A line
    // that has begun isn't repeated.
    for (const Line &line : takeAll())
        if (!line.hasBegun && goesOn(line))
            postponed_.push_back(line);
    if (!postponed_.empty())
        goingOn_ = clock_.after(pause, [this] {
            for (const Line &line : std::exchange(postponed_, {}))
                enqueue(line);
        });
    Q_EMIT stopped();
}

/// Silence, at once.
Speaker::Lines Speaker::takeAll() {
    // `current_` has to be copied before cutOff() clears it, and goes first to keep the order of
    // speaking.
    Lines lines = std::exchange(pending_, {});
    if (current_)
        lines.push_front(*current_);
    std::ranges::copy(std::exchange(postponed_, {}), std::back_inserter(lines));
    cutOff();
    return lines;
}

void Speaker::cutOff() {
    // Raised first, so that callbacks set off by the steps below already find the old turn over.
    ++turn_;
    current_.reset();
    speaking_.stop();
    fallSilent();
}

void Speaker::setSilenced(bool isSilenced) {
    // Set first, as showInstead() reads it to decide whether `then` may run.
    isSilenced_ = isSilenced;
    if (isSilenced)
        showInstead();
}

/// Nothing more is to be heard, yet what was due to be told isn't lost.
void Speaker::showInstead() {
    for (Line &line : takeAll()) {
        line.update();
        Q_EMIT unheard(line.text, line.kind, {});
        if (line.then && !isSilenced_)
            line.then();
    }
    Q_EMIT stopped();
}

void Speaker::preview(const QString &voice) {
    interrupt();
    if (!isSilenced_)
        speaking_.start(introduce(voice));
}

Task<> Speaker::introduce(QString voice) {
    const QList<VoiceInfo> voices = co_await installedVoices();
    const auto found = std::ranges::find(voices, voice, &VoiceInfo::name);
    const bool isKnown = found != voices.end();
    // Put in front directly, past say(), so neither the setting for spoken replies nor the ranks
    // apply.
    pending_.push_front({.text = isKnown ? found->sample
                                         : localized("Ciao, sono Vebo. Questa è la mia voce.",
                                                     "Hi, I'm Vebo. This is my voice."),
                         .voice = voice,
                         .language = isKnown ? found->locale : QString()});
    co_await sayPending();
}

Task<> Speaker::sayPending() {
    const int turn = turn_;
    while (turn == turn_ && !pending_.empty()) {
        co_await waitWhileHeld();
        if (pending_.empty()) // dropped meanwhile
            co_return;
        // Taken only after the wait, as a more urgent line may have moved to the front meanwhile;
        // update() then fetches the newest text.
        Line line = std::move(pending_.front());
        pending_.pop_front();
        line.update();

        current_ = line;
        const Result<> spoken = co_await speak(line);
        current_.reset();
        if (spoken)
            hasToldReason_ = false;
        else
            tellUnheard(line, spoken.error());
        // This runs after a failure too, so whoever waits for the line goes on, but not if a
        // signal handler has cut it off.
        if (turn == turn_ && line.then)
            line.then();
        if (turn == turn_ && pending_.empty())
            fallSilent();
    }
}

bool Speaker::isHeld(milliseconds time) const {
    if (pending_.empty())
        return false;
    const SpeechKind next = pending_.front().kind;
    // Time passes in steps of 300 ms: with a limit of 10 seconds the last check that can hold is
    // at 9.9, so the line goes at 10.2. An open microphone has no limit.
    return isMicrophoneOpen() || (time < longestHold(next) && holdWhile(next));
}

Task<> Speaker::waitWhileHeld() {
    for (milliseconds held = 0ms; isHeld(held); held += holdCheck) {
        fallSilent();
        co_await clock_.pause(holdCheck);
    }
}

Task<Result<>> Speaker::speak(const Line &line) {
    const Settings &settings = Settings::shared();
    // Each step may call code that cuts the line off, so the turn is tested anew before the next.
    const auto started = [this, turn = turn_, line] {
        if (turn == turn_) {
            current_->hasBegun = true;
            toldAnswer_ = line.answer;
        }
        if (turn == turn_ && line.began)
            line.began();
        if (turn == turn_)
            setCaption(line.text);
        if (turn == turn_)
            setIsSpeaking(true);
    };
    return voice_->speak({.text = line.text,
                          .voice = line.voice.isEmpty() ? settings.voiceName() : line.voice,
                          .language = line.language.isEmpty() ? settings.localeID() : line.language,
                          .wordsPerMinute = int(std::clamp(settings.speechRate(), 80., 450.))},
                         started);
}

void Speaker::fallSilent() {
    setCaption({});
    setIsSpeaking(false);
}

void Speaker::tellUnheard(const Line &line, const Error &error) {
    // The flag is cleared by the next line that is spoken, so a run of failures gives the reason
    // once.
    const bool isNews = !std::exchange(hasToldReason_, true);
    Q_EMIT unheard(line.text, line.kind, isNews ? reason(error.code) : QString());
}

Task<QList<VoiceInfo>> Speaker::installedVoices() {
    // An empty list isn't kept as an answer: the next call asks again and can find voices
    // installed since.
    if (voices_.isEmpty())
        voices_ = co_await voice_->installed();
    co_return voices_;
}

} // namespace vebo
