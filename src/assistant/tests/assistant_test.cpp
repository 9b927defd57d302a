/*
 * Tests requests that the assistant settles by itself while the providers refuse: what it says or
 * writes, the latency it reports and what the notch shows. Each test plays the clock and the fake
 * devices by hand, then reads the model or the lines the voice was asked to speak.
 */
#include "assistant/tests/assistant_fixture.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "testing/run_task.h"

using namespace vebo;

TEST_F(AssistantTest, AnswersAtOnce) {
    EXPECT_EQ(said("set a timer for one minute"), "Timer set for 1 minute.");
    EXPECT_EQ(model.everyday().timers().size(), 1);
}

TEST_F(AssistantTest, AnswersInWritingWhenItCannotSpeak) {
    const Result<> missing = failure(Error::Code::notFound, "");
    // Ends the line with a failure, so that the answer has to be written. The band is closed
    // again, or its text would still be there for the next request.
    const auto written = [&](const QString &request) {
        assistant->handleUtterance(request);
        voice->endLine(missing);
        clock.advance(0ms);
        const QString answer = model.stealth().band() ? model.stealth().band()->answer : QString();
        assistant->closeBand();
        return answer;
    };
    EXPECT_EQ(written("what time is it"),
              "I can't speak: the program espeak-ng isn't installed. It's 12:00.");
    // The reason for the silence comes with the first answer only.
    EXPECT_EQ(written("what time is it"), "It's 12:00.");
    EXPECT_EQ(written("volume 30"), "") << "which has a toast of its own";
}

TEST_F(AssistantTest, SaysItOnceMore) {
    EXPECT_EQ(said("what time is it"), "It's 12:00.");
    voice->endLine();
    // Answered afresh, the question would now give 12:01, so 12:00 shows that the old line is
    // repeated.
    clock.advance(1min);
    EXPECT_EQ(said("what did you say?"), "It's 12:00.");
    voice->endLine();
    clock.advance(0ms);
    EXPECT_EQ(said("Vebo, repeat that"), "It's 12:00.");
}

TEST_F(AssistantTest, TellsHowLongTheFirstWordTook) {
    model.voice().setIsListening(true); // which holds the answer back
    assistant->handleUtterance("what time is it");
    // 1450 ms of holding back are shown as 1.5 s. The second after listening ends must not count,
    // or the text would give more than two.
    clock.advance(1450ms);
    model.voice().setIsListening(false);
    clock.advance(1s);
    EXPECT_EQ(model.voice().lastLatency(), "Last answer: 1.5 s to the first word");
}

TEST_F(AssistantTest, AnEarlierAnswerDoesNotHideWhatTheNextRequestDoes) {
    Settings::shared().setSpokenReplies(SpokenReplies::off);
    assistant->handleUtterance("what time is it");
    ASSERT_EQ(model.notch().phase(), NotchPhase::band);
    assistant->handleUtterance("volume 30");
    EXPECT_TRUE(waitUntil([&] { return model.notch().phase() == NotchPhase::toast; }));
}

TEST_F(AssistantTest, DoesNotClaimToListenWithoutAMicrophone) {
    microphone->setPlugged(false);
    model.notch().expand();
    EXPECT_TRUE(model.voice().micSleep().value_or(QString()).startsWith("I can't listen"));
    model.notch().collapse();
    microphone->setPlugged(true);
    model.notch().expand();
    EXPECT_FALSE(model.voice().micSleep());
}
