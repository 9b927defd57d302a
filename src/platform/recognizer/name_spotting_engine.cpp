#include "platform/recognizer/name_spotting_engine.h"

#include "language/wake_word_matcher.h"

namespace vebo {

namespace {

/// How long after a call the engine may take to write its call word.
constexpr size_t timeToConfirm = audioRate * 6 / 10;

/// A call word may have begun so long before the sounds that the spotter knows it by.
constexpr size_t callWordLead = audioRate / 4;

} // namespace

NameSpottingEngine::NameSpottingEngine(std::unique_ptr<SpeechEngine> engine,
                                       std::unique_ptr<NameSpotter> spotter, Language language)
    : engine_(std::move(engine))
    , spotter_(std::move(spotter))
    , language_(language) {}

void NameSpottingEngine::start() {
    engine_->start();
    spotter_->start();
    sound_.clear();
    texts_ = {{0, QString()}};
    unconfirmed_.reset();
    throughName_.clear();
}

void NameSpottingEngine::hear(std::span<const int16_t> sound) {
    engine_->hear(sound);
    if (!throughName_.isEmpty())
        return;
    sound_.insert(sound_.end(), sound.begin(), sound.end());
    if (const QString text = engine_->transcript().text; text != textAt(sound_.size()))
        texts_[sound_.size()] = text;

    if (const auto call = spotter_->hear(sound))
        unconfirmed_ = call;
    if (unconfirmed_ && isConfirmed(*unconfirmed_))
        accept(*unconfirmed_);
    else if (unconfirmed_ && sound_.size() > unconfirmed_->end + timeToConfirm)
        unconfirmed_.reset();
}

QString NameSpottingEngine::textAt(size_t sample) const {
    return std::prev(texts_.upper_bound(sample))->second;
}

QString NameSpottingEngine::textBefore(const NameSpotter::Call &call) const {
    return textAt(call.begin - std::min(call.begin, callWordLead));
}

/// The Italian "ehi" is a single sound, which the spotter finds in many a sentence: the engine must
/// have written a call word too, since the call began.
bool NameSpottingEngine::isConfirmed(const NameSpotter::Call &call) const {
    if (language_ == Language::english)
        return true;
    const qsizetype before = textBefore(call).split(' ', Qt::SkipEmptyParts).size();
    return std::ranges::any_of(textAt(sound_.size()).split(' ').mid(before),
                               WakeWordMatcher::isCallWord);
}

void NameSpottingEngine::accept(const NameSpotter::Call &call) {
    throughName_ = textBefore(call) + ' ' + Text{"ehi vebo", "hey vebo"}.in(language_);
    engine_->start();
    engine_->hear(std::span(sound_).subspan(std::min(call.end, sound_.size())));
}

Transcript NameSpottingEngine::transcript() {
    Transcript result = engine_->transcript();
    result.text = (throughName_ + ' ' + result.text).trimmed();
    return result;
}

} // namespace vebo
