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
        confidence_.reset();
    }
    void hear(std::span<const int16_t> sound) override {
        engine_->hear(sound);
        if (sound_.size() <= longestAnswer)
            sound_.insert(sound_.end(), sound.begin(), sound.end());
    }
    void end() override {
        engine_->end();
        const QString text = TextNormalizer::normalize(engine_->transcript().text);
        if (Agreement::mayAllow(Request(text).words()) ||
            std::ranges::any_of(answers_,
                                [&](const QStringList &ways) { return ways.contains(text); }))
            confidence_ = isSaid(text);
        else if (!answers_.isEmpty())
            confidence_ = 0; // others may have said it
    }
    Transcript transcript() override {
        Transcript result = engine_->transcript();
        if (confidence_)
            result.confidence = confidence_;
        return result;
    }
    void rest() override { engine_->rest(); }

private:
    bool isSaid(const QString &text) {
        if (sound_.size() > longestAnswer)
            return false;
        if (!check_)
            check_ = AnswerCheck::load(model_, language_);
        return check_ && check_->isSaid(text, sound_,
                                        answers_.isEmpty() ? sentences::waysToAnswer({}, language_)
                                                           : answers_);
    }

    std::unique_ptr<SpeechEngine> engine_;
    QString model_;
    Language language_;
    std::unique_ptr<AnswerCheck> check_; ///< once there was an answer
    QList<QStringList> answers_;
    std::vector<int16_t> sound_;
    std::optional<double> confidence_; ///< when an answer has ended
};

} // namespace

std::unique_ptr<SpeechEngine> SpeechEngine::checkingAnswers(std::unique_ptr<SpeechEngine> engine,
                                                            const QString &model,
                                                            Language language) {
    return std::make_unique<AnsweringEngine>(std::move(engine), model, language);
}

} // namespace vebo
