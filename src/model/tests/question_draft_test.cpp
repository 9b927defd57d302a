/*
 * Leads a QuestionDraft through single-choice, multiple-choice and open questions and checks what
 * it records and when it moves on.
 */
#include "model/jobs/permission_request.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

const AgentQuestion one{"db", "Storage", "Which database?", {{"Postgres"}, {"SQLite"}}};
const AgentQuestion several{"os", "", "Where?", {{"Linux"}, {"BSD"}, {"Plan 9"}}, true};
const AgentQuestion open{"why", "", "Why?"};

} // namespace

TEST(QuestionDraft, LeadsThroughTheQuestions) {
    QuestionDraft draft{{one, several, open}};
    draft.choose(5);
    draft.submit();
    EXPECT_EQ(draft.index, 0) << "there is no sixth option, and nothing to submit";
    // With a single choice, choosing is answering: the draft moves on without submit().
    draft.choose(1);
    ASSERT_EQ(draft.current()->id, "os");

    draft.submit();
    EXPECT_EQ(draft.current()->id, "os") << "nothing is ticked";
    // Choosing again takes the tick away, so 2, 0, 2, 1 leaves 0 and 1.
    for (const int option : {2, 0, 2, 1})
        draft.choose(option);
    EXPECT_EQ(draft.picked, (QSet{0, 1}));
    draft.submit();
    ASSERT_EQ(draft.current()->id, "why");
    EXPECT_TRUE(draft.picked.isEmpty());

    draft.answer("");
    EXPECT_FALSE(draft.isComplete());
    draft.answer("because");
    EXPECT_TRUE(draft.isComplete());
    EXPECT_EQ(draft.answers,
              (QMap<QString, QStringList>{
                  {"db", {"SQLite"}}, {"os", {"Linux", "BSD"}}, {"why", {"because"}}}));

    // None of the four calls that follow may change a complete draft.
    const QuestionDraft complete = draft;
    draft.choose(0);
    draft.chooseAll({0});
    draft.submit();
    draft.answer("more");
    EXPECT_EQ(draft, complete);
}

TEST(QuestionDraft, TakesSeveralSpokenOptionsAtOnce) {
    QuestionDraft draft{{several, one}};
    draft.choose(1);
    // Takes the place of the tick on 1, skips 3, which does not exist, and submits at once.
    draft.chooseAll({3, 2, 0});
    EXPECT_EQ(draft.answers["os"], (QStringList{"Linux", "Plan 9"}))
        << "in the order of the options";
    // A single choice has room for one, and the first named wins: 1, not 0.
    draft.chooseAll({1, 0});
    EXPECT_EQ(draft.answers["db"], QStringList{"SQLite"});
}
