#include "assistant/tests/assistant_fixture.h"

using namespace vebo;

TEST_F(AssistantTest, AnswersAtOnce) {
    EXPECT_EQ(said("set a timer for one minute"), "Timer set for 1 minute.");
    EXPECT_EQ(model.timers().size(), 1);
}

TEST_F(AssistantTest, AnswersInWritingWhenItCannotSpeak) {
    const Result<> missing = failure(Error::Code::notFound, "");
    const auto written = [&](const QString &request) {
        assistant->handleUtterance(request);
        voice->endLine(missing);
        clock.advance(0ms);
        const QString answer = model.band() ? model.band()->answer : QString();
        assistant->closeBand();
        return answer;
    };
    EXPECT_EQ(written("what time is it"),
              "I can't speak: the program espeak-ng isn't installed. It's 12:00.");
    EXPECT_EQ(written("what time is it"), "It's 12:00.");
    EXPECT_EQ(written("volume 30"), "") << "which has a toast of its own";
}

TEST_F(AssistantTest, TellsHowLongTheFirstWordTook) {
    assistant->handleUtterance("what time is it");
    EXPECT_EQ(model.lastLatency(), "Last answer: 0.0 s to the first word");
}
