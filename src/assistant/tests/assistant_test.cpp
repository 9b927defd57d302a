#include "assistant/tests/assistant_fixture.h"

using namespace vebo;

TEST_F(AssistantTest, AnswersAtOnce) {
    EXPECT_EQ(said("set a timer for one minute"), "Timer set for 1 minute.");
    EXPECT_EQ(model.timers().size(), 1);
}
