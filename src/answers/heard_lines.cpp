#include "answers/heard_lines.h"

#include "answers/conversation/question_detector.h"
#include "language/english_terms.h"

namespace vebo {

static constexpr milliseconds timeForSecondHalf = 4s;

void HeardLines::hear(const StealthHeard &heard, SpeakerOrigin origin, const QString &sourceName) {
    if (const auto announced = QuestionDetector::announcedTopic(heard.text))
        topic_.suggest(*announced);
    const QString context = transcript_.rendered(clock_.uptime(), userLanguage());
    transcript_.add(origin, heard.text, clock_.uptime());
    if (origin == SpeakerOrigin::you)
        return;

    std::optional<LiveQuestion> question = questionIn(heard.text, origin);
    if (!question)
        return;
    question->language = heard.localeID.startsWith("it") ? Language::italian : Language::english;
    question->context = context;
    const StealthBand band{.question = question->question,
                           .source = heard.source,
                           .topic = topic_.subject,
                           .sourceName = sourceName};
    const auto answer = [this, band, question] { answers_.answer(band, *question); };
    pendingFragment_.reset();
    if (QuestionJoiner::isDangling(question->question))
        pendingFragment_ = clock_.after(timeForSecondHalf, answer);
    else
        answer();
}

std::optional<LiveQuestion> HeardLines::questionIn(const QString &text, SpeakerOrigin origin) {
    using Kind = QuestionDetector::Candidate::Kind;
    const auto [whole, isJoined] = joiner_.join(text, origin, clock_.uptime());
    std::optional<QuestionDetector::Candidate> candidate = QuestionDetector::classify(whole);
    if (isJoined) { // what was begun for the first half is over
        pendingFragment_.reset();
        answers_.cancel();
        if (!candidate)
            candidate = {Kind::question, whole};
    }
    if (!candidate || (!isJoined && answers_.isRepeat(candidate->text)))
        return std::nullopt;
    if (candidate->kind == Kind::question)
        answers_.noteQuestion(candidate->text);
    else if (answers_.isAnswering())
        return std::nullopt;
    return LiveQuestion{.question = candidate->text, .judging = candidate->kind == Kind::fragment};
}

QStringList HeardLines::vocabulary() const {
    constexpr qsizetype mostTerms = 20;
    const QStringList terms = transcript_.terms(clock_.uptime());
    return EnglishTerms::contextualStrings(
        topic_.parts() + terms.last(std::min(terms.size(), mostTerms)), 100);
}

} // namespace vebo
