#include "answers/listening/stealth_channel.h"

#include "answers/listening/language_pick.h"

namespace vebo {

static constexpr milliseconds prerollLimit = 1200ms;
static constexpr milliseconds longestWait = 30s;
static constexpr milliseconds timeToFinish = 1200ms;

/// A program that has nothing to play sends no silence either.
static constexpr milliseconds standstill = 250ms;

static QStringList wordsOf(const QString &text) {
    return text.simplified().split(' ', Qt::SkipEmptyParts);
}

StealthChannel::StealthChannel(Clock &clock, StealthBand::Source source, SpeechSession &active,
                               SpeechSession &other,
                               std::function<void(const StealthHeard &)> onHeard)
    : clock_(clock)
    , source_(source)
    , active_(&active)
    , other_(&other)
    , onHeard_(std::move(onHeard))
    , isLanguageSettled_(!other.recognizer().understands(other.request.localeID)) {}

StealthChannel::~StealthChannel() {
    active_->stop();
    other_->stop();
}

void StealthChannel::feed(const AudioBuffer &sound) {
    waiting_.append(sound);
    waiting_.keepLast(longestWait);
    goOn();
}

void StealthChannel::goOn() {
    while (!isSettling_ && !waiting_.pieces.isEmpty())
        handle(waiting_.takeFirst());
    expectSound();
}

void StealthChannel::expectSound() {
    standstill_.reset();
    if (!gate_.isSpeaking())
        return;
    standstill_ = clock_.after(standstill, [this] {
        judge(0, audioRate * standstill / 1s);
        expectSound();
    });
}

void StealthChannel::handle(const AudioBuffer &sound) {
    if (gate_.isSpeaking()) {
        active_->append(sound);
        if (!isLanguageSettled_)
            other_->append(sound);
        utterance_.append(sound);
    } else {
        preroll_.append(sound);
        preroll_.keepLast(prerollLimit);
    }
    judge(level(sound), sound.size());
}

void StealthChannel::judge(float level, qsizetype samples) {
    position_ += samples;
    const SpeechGate::Action action = gate_.audio(level, soundLength(position_));
    if (action == SpeechGate::Action::start)
        begin();
    else if (action == SpeechGate::Action::finish)
        settling_.start(settle());
}

void StealthChannel::begin() {
    wordsTold_ = 0;
    utterance_ = std::exchange(preroll_, {});
    active_->start([this](const QString &text) {
        const QStringList sentences =
            gate_.transcript(text, soundLength(position_) - active_->recognizer().backlog());
        if (isLanguageSettled_)
            tell(sentences);
    });
    if (!isLanguageSettled_)
        other_->start([](const QString &) {});
    for (const AudioBuffer &sound : std::as_const(utterance_.pieces)) {
        active_->append(sound);
        if (!isLanguageSettled_)
            other_->append(sound);
    }
}

Task<> StealthChannel::settle() {
    isSettling_ = true;
    const RecognitionTake primary = co_await active_->finish(timeToFinish);
    active_->stop();
    std::optional<RecognitionTake> second;
    if (!isLanguageSettled_) {
        second = co_await other_->finish(timeToFinish);
        other_->stop();
        isLanguageSettled_ = LanguagePick::isSettledBy(primary, *second);
    } else if (!LanguagePick::isSure(primary)) {
        second = co_await hearInOtherLanguage();
    }

    if (const auto chosen = LanguagePick::choose(primary, second)) {
        if (chosen->localeID != primary.localeID) {
            std::swap(active_, other_);
            wordsTold_ = 0;
        }
        // Words are counted, since in the end the sentences may be cut differently.
        tell(SpeechGate::sentences(wordsOf(chosen->text).mid(wordsTold_).join(' ')));
    }
    utterance_ = {};
    isSettling_ = false;
    goOn();
}

Task<RecognitionTake> StealthChannel::hearInOtherLanguage() {
    other_->start([](const QString &) {});
    for (const AudioBuffer &sound : std::as_const(utterance_.pieces))
        other_->append(sound);
    const RecognitionTake take =
        co_await other_->finish(soundLength(utterance_.length) / 2 + 1500ms);
    other_->stop();
    co_return take;
}

void StealthChannel::tell(const QStringList &sentences) {
    for (const QString &sentence : sentences) {
        wordsTold_ += wordsOf(sentence).size();
        onHeard_({sentence, source_, active_->request.localeID,
                  source_ == StealthBand::Source::room ? utterance_.pieces : QList<AudioBuffer>()});
    }
}

} // namespace vebo
