#include "language/agreement.h"
#include "language/sentences/word_groups.h"
#include "language/text_normalizer.h"
#include "language/words.h"
#include "platform/recognizer/answer_check.h"
#include "platform/recognizer/speech_engine.h"

namespace vebo {

namespace {

/// More than a few words are no answer that is expected.
constexpr size_t longestAnswer = audioRate * 4;

/// An engine that is so confident has hardly ever misheard.
constexpr double sure = 0.7;

class AnsweringEngine : public SpeechEngine {
public:
    AnsweringEngine(std::unique_ptr<SpeechEngine> engine, QString model, Language language)
        : engine_(std::move(engine))
        , model_(std::move(model))
        , language_(language) {}

    void setHints(const QStringList &hints) override { engine_->setHints(hints); }
    void start(NamePlace namePlace, const QList<QStringList> &answers) override {
        engine_->start(namePlace, answers);
        answers_ = answers;
        sound_.clear();
        found_.reset();
    }
    void hear(std::span<const int16_t> sound) override {
        sound_.insert(sound_.end(), sound.begin(), sound.end());
        if (!checksFirst())
            engine_->hear(sound);
    }
    void end() override {
        if (checksFirst()) {
            found_ = find({});
            if (found_ && found_->certainty < clearConfidence)
                return; // which the engine, that takes longer, can't change
            engine_->hear(sound_);
        }
        engine_->end();
        const Transcript heard = engine_->transcript();
        const QString &text = heard.text;
        const bool mayAllow = Agreement::mayAllow(Request(text).words());
        if (found_ && (mayAllow || heard.confidence.value_or(0) < sure))
            return;
        const QString meant = TextNormalizer::normalize(text);
        const bool isAnswer = std::ranges::any_of(answers_, [&](const QStringList &ways) {
            return std::ranges::any_of(
                ways, [&](const QString &way) { return TextNormalizer::normalize(way) == meant; });
        });
        if (isAnswer || mayAllow)
            found_ = find(text).value_or(AnswerCheck::Finding{text});
        else if (!answers_.isEmpty())
            found_ = AnswerCheck::Finding{text}; // others may have said it
        const bool isRefusal = isAnswer && !mayAllow && !checksFirst();
        if (isRefusal && found_->certainty > 0)
            found_->certainty = 1; // it allows nothing, and both have heard it
    }
    Transcript transcript() override {
        return found_ ? Transcript{found_->text, true, found_->certainty} : engine_->transcript();
    }
    void rest() override { engine_->rest(); }

private:
    /// Over other people's talk, what fits best among the answers is worth more than a guess among
    /// all words. The check knows no Italian.
    bool checksFirst() const { return !answers_.isEmpty() && language_ == Language::english; }

    std::optional<AnswerCheck::Finding> find(const QString &understood) {
        if (sound_.size() > longestAnswer)
            return std::nullopt;
        if (!check_)
            check_ = AnswerCheck::load(model_, language_);
        if (!check_)
            return std::nullopt;
        return check_->find(
            sound_, answers_.isEmpty() ? sentences::waysToAnswer({}, {}, language_) : answers_,
            understood);
    }

    std::unique_ptr<SpeechEngine> engine_;
    QString model_;
    Language language_;
    std::unique_ptr<AnswerCheck> check_; ///< once there was an answer
    QList<QStringList> answers_;
    std::vector<int16_t> sound_;
    std::optional<AnswerCheck::Finding> found_; ///< when an answer has ended
};

} // namespace

std::unique_ptr<SpeechEngine> SpeechEngine::checkingAnswers(std::unique_ptr<SpeechEngine> engine,
                                                            const QString &model,
                                                            Language language) {
    return std::make_unique<AnsweringEngine>(std::move(engine), model, language);
}

} // namespace vebo
