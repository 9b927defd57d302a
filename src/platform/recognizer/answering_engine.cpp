#include "platform/recognizer/answer_check.h"
#include "platform/recognizer/speech_engine.h"

namespace vebo {

namespace {

/// More than a few words are no answer that is expected.
constexpr size_t longestAnswer = audioRate * 4;

class AnsweringEngine : public SpeechEngine {
public:
    AnsweringEngine(std::unique_ptr<SpeechEngine> engine, QString model)
        : engine_(std::move(engine))
        , model_(std::move(model)) {}

    void setHints(const QStringList &hints) override { engine_->setHints(hints); }
    void start(NamePlace namePlace, const QList<QStringList> &answers) override {
        engine_->start(namePlace, answers);
        answers_ = answers;
        sound_.clear();
        answer_.reset();
        if (!check_ && !answers.isEmpty())
            check_ = AnswerCheck::load(model_);
    }
    void hear(std::span<const int16_t> sound) override {
        engine_->hear(sound);
        if (!answers_.isEmpty() && sound_.size() <= longestAnswer)
            sound_.insert(sound_.end(), sound.begin(), sound.end());
    }
    void end() override {
        engine_->end();
        if (answers_.isEmpty() || !check_)
            return;
        answer_ = engine_->transcript();
        const QString answer = sound_.size() <= longestAnswer
                                   ? check_->hear(sound_, answers_, answer_->text)
                                   : QString();
        if (answer.isEmpty())
            answer_->confidence = 0; // others may have said it: "always …"
        else
            answer_ = {answer, true, 1};
    }
    Transcript transcript() override { return answer_ ? *answer_ : engine_->transcript(); }
    void rest() override { engine_->rest(); }

private:
    std::unique_ptr<SpeechEngine> engine_;
    QString model_;
    std::unique_ptr<AnswerCheck> check_; ///< once an answer was expected
    QList<QStringList> answers_;
    std::vector<int16_t> sound_;
    std::optional<Transcript> answer_; ///< when it has ended
};

} // namespace

std::unique_ptr<SpeechEngine> SpeechEngine::expectingAnswers(std::unique_ptr<SpeechEngine> engine,
                                                             const QString &model) {
    return std::make_unique<AnsweringEngine>(std::move(engine), model);
}

} // namespace vebo
