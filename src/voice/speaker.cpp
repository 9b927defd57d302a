#include "voice/speaker.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/settings.h"
#include "voice/voice_catalog.h"

namespace vebo {

namespace {

constexpr milliseconds holdCheck = 300ms;
constexpr milliseconds longestHold = 10s;
/// Five minutes. A line's sound is made at once, and that of megabytes would fill the memory.
constexpr qsizetype longestLine = 5000;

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
    connect(&Settings::shared(), &Settings::spokenRepliesChanged, this, [this] {
        if (Settings::shared().spokenReplies() == SpokenReplies::off)
            stop();
    });
}

int Speaker::say(const QString &text, SpeechKind kind, std::function<void()> then,
                 std::function<void()> began) {
    const int number = ++lastNumber_;
    const QString line = firstCharacters(text.trimmed(), longestLine);
    if (line.isEmpty() || !isSpoken(kind)) {
        if (then)
            then();
        return number;
    }
    pending_.push_back({line, kind, {}, std::move(then), std::move(began), number});
    if (isIdle())
        speaking_.start(sayPending());
    return number;
}

void Speaker::drop(int line) {
    std::erase_if(pending_, [line](const Line &waiting) { return waiting.number == line; });
    if (line != spokenNumber_)
        return;
    cutOff();
    if (isIdle() && !pending_.empty())
        speaking_.start(sayPending());
}

void Speaker::stop() {
    pending_.clear();
    cutOff();
    Q_EMIT stopped();
}

void Speaker::cutOff() {
    ++turn_;
    spokenNumber_ = 0;
    speaking_.stop();
    fallSilent();
}

void Speaker::setSilenced(bool isSilenced) {
    isSilenced_ = isSilenced;
    stop();
}

void Speaker::preview(const QString &voice) {
    stop();
    if (!isSilenced_)
        speaking_.start(introduce(voice));
}

Task<> Speaker::introduce(QString voice) {
    const QList<VoiceInfo> voices = co_await installedVoices();
    const auto found = std::ranges::find(voices, voice, &VoiceInfo::name);
    pending_.push_front({found != voices.end() ? found->sample
                                               : localized("Ciao, sono Vebo. Questa è la mia voce.",
                                                           "Hi, I'm Vebo. This is my voice."),
                         SpeechKind::answer,
                         voice,
                         {}});
    co_await sayPending();
}

Task<> Speaker::sayPending() {
    const int turn = turn_;
    while (turn == turn_ && !pending_.empty()) {
        co_await waitWhileHeld();
        if (pending_.empty()) // dropped meanwhile
            co_return;
        const Line line = std::move(pending_.front());
        pending_.pop_front();

        spokenNumber_ = line.number;
        const Result<> spoken = co_await speak(line);
        spokenNumber_ = 0;
        if (spoken)
            hasToldReason_ = false;
        else
            tellUnheard(line, spoken.error());
        if (turn == turn_ && line.then)
            line.then();
        if (turn == turn_ && pending_.empty())
            fallSilent();
    }
}

Task<> Speaker::waitWhileHeld() {
    for (milliseconds held = 0ms; isMicrophoneOpen() || (held < longestHold && holdWhile());
         held += holdCheck) {
        fallSilent();
        co_await clock_.pause(holdCheck);
    }
}

Task<Result<>> Speaker::speak(const Line &line) {
    const Settings &settings = Settings::shared();
    const auto started = [this, turn = turn_, text = line.text, began = line.began] {
        if (began)
            began();
        setCaption(text);
        if (turn == turn_)
            setIsSpeaking(true);
    };
    return voice_->speak({.text = line.text,
                          .voice = line.voice.isEmpty() ? settings.voiceName() : line.voice,
                          .language = settings.localeID(),
                          .wordsPerMinute = int(std::clamp(settings.speechRate(), 80., 450.))},
                         started);
}

void Speaker::fallSilent() {
    setCaption({});
    setIsSpeaking(false);
}

void Speaker::tellUnheard(const Line &line, const Error &error) {
    const bool isNews = !std::exchange(hasToldReason_, true);
    Q_EMIT unheard(line.text, line.kind, isNews ? reason(error.code) : QString());
}

Task<QList<VoiceInfo>> Speaker::installedVoices() {
    if (!voices_) {
        const Result<QString> listing = co_await voice_->listVoices();
        if (!listing)
            co_return QList<VoiceInfo>();
        voices_ = VoiceCatalog::parse(*listing);
    }
    co_return *voices_;
}

std::optional<QString> Speaker::systemVoiceLabel(const QString &language) const {
    return VoiceCatalog::systemVoiceLabel(
        VoiceCatalog::voiceID(voice_->languageVoices(), language));
}

} // namespace vebo
