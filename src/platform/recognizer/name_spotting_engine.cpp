#include "platform/recognizer/speech_engine.h"

#include <vector>

#include "language/wake_word_matcher.h"
#include "platform/recognizer/call_check.h"
#include "platform/recognizer/name_spotter.h"

namespace vebo {

namespace {

/// How long after the name the engine may take to write the call word before it.
constexpr size_t timeToConfirm = audioRate;

/// The same for any word, and a call.
constexpr size_t longestOpening = audioRate * 2;

/// When a call has been heard, "hey vebo"
/// stands in the text for whatever the engine made of it, and the engine begins anew with the sound
/// after it.
class NameSpottingEngine : public SpeechEngine {
public:
    NameSpottingEngine(std::unique_ptr<SpeechEngine> engine, std::unique_ptr<NameSpotter> spotter,
                       std::unique_ptr<CallCheck> check, Language language)
        : engine_(std::move(engine))
        , spotter_(std::move(spotter))
        , check_(std::move(check))
        , language_(language) {}

    void setHints(const QStringList &hints) override { engine_->setHints(hints); }
    void start(NamePlace namePlace, const QList<QStringList> &answers) override {
        engine_->start(namePlace, answers);
        stopLooking();
        call_.clear();
        namePlace_ = namePlace;
        isForAnswer_ = !answers.isEmpty();
        if (namePlace != NamePlace::nowhere)
            spotter_->start();
    }

    void hear(std::span<const int16_t> sound) override {
        engine_->hear(sound);
        if (namePlace_ == NamePlace::nowhere)
            return;
        sound_.insert(sound_.end(), sound.begin(), sound.end());
        if (isForAnswer_)
            return;
        if (!firstWord_ && !engine_->transcript().text.isEmpty())
            firstWord_ = sound_.size();

        if (const auto call = spotter_->hear(sound); call && call->isComplete)
            judge(*call);
        else if (call)
            check_->listen(sound_, *call);
        if (unconfirmed_ && hasCallWord())
            accept(*unconfirmed_, true);
        else if (unconfirmed_ && sound_.size() > *unconfirmed_ + timeToConfirm)
            unconfirmed_.reset();
        if (namePlace_ == NamePlace::start && firstWord_ &&
            sound_.size() > *firstWord_ + longestOpening)
            stopLooking();
    }

    void end() override {
        std::optional<NameSpotter::Call> call;
        const bool wasForAnswer = std::exchange(isForAnswer_, false);
        if (wasForAnswer) {
            engine_->end();
            if (engine_->transcript().confidence.value_or(0) > 0)
                return; // many a yes is like a call too
            call = spotter_->hear(sound_);
        }
        if (namePlace_ != NamePlace::nowhere && (call || (call = spotter_->end())))
            judge(*call);
        if (!wasForAnswer || !call_.isEmpty())
            engine_->end();
    }

    Transcript transcript() override {
        Transcript result = engine_->transcript();
        result.text = (call_ + ' ' + result.text).trimmed();
        return result;
    }

    void rest() override { engine_->rest(); }

private:
    void judge(const NameSpotter::Call &call) {
        const CallCheck::Result checked = check_->check(sound_, call);
        if (namePlace_ == NamePlace::start &&
            (!checked.isOpening || firstWord_.value_or(call.begin) < call.begin))
            return stopLooking();
        // The check knows no Italian.
        if (language_ == Language::english ? checked.hasName : call.hasCallWord)
            accept(checked.end, checked.hasCallWord);
        else if (language_ == Language::italian)
            unconfirmed_ = checked.end;
    }

    void accept(size_t nameEnd, bool hasCallWord) {
        call_ = hasCallWord ? Text{"ehi vebo", "hey vebo"}.in(language_) : "vebo";
        const std::vector<int16_t> sound = std::exchange(sound_, {});
        stopLooking();
        engine_->start(NamePlace::nowhere, {});
        engine_->hear(std::span(sound).subspan(std::min(nameEnd, sound.size())));
    }

    void stopLooking() {
        namePlace_ = NamePlace::nowhere;
        check_->cancel();
        sound_ = {};
        firstWord_.reset();
        unconfirmed_.reset();
    }

    /// The engine has just written one.
    bool hasCallWord() {
        constexpr qsizetype sinceThen = 5;
        const QStringList words = engine_->transcript().text.split(' ');
        return std::ranges::any_of(words.last(std::min(words.size(), sinceThen)),
                                   WakeWordMatcher::isCallWord);
    }

    std::unique_ptr<SpeechEngine> engine_;
    std::unique_ptr<NameSpotter> spotter_;
    std::unique_ptr<CallCheck> check_;
    Language language_;

    NamePlace namePlace_ = NamePlace::nowhere;
    bool isForAnswer_ = false; ///< then a call is looked for only once it is none
    // While a call is looked for.
    std::vector<int16_t> sound_;
    std::optional<size_t> firstWord_;   ///< when the engine had one
    std::optional<size_t> unconfirmed_; ///< the name's end, in a call that is none by itself

    QString call_; ///< that has been heard
};

} // namespace

std::unique_ptr<SpeechEngine> SpeechEngine::spottingNames(std::unique_ptr<SpeechEngine> engine,
                                                          const QString &model, Language language) {
    auto spotter = NameSpotter::load(model, language);
    auto check = CallCheck::load(model);
    if (!spotter || !check)
        return engine;
    return std::make_unique<NameSpottingEngine>(std::move(engine), std::move(spotter),
                                                std::move(check), language);
}

} // namespace vebo
