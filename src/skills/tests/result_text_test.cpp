#include "skills/text/result_text.h"

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "skills/text/front_text.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct ResultPage : ::testing::Test {
    ResultPage() {
        Settings::shared().setLocaleID("en-US");
        desktop.openWindows = {{7, {"editor"}}};
    }
    void insert() {
        const TaskSlot inserting(result.insert());
        clock.advance(4s);
    }

    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    AppCatalog catalog{clock, *desktop.applications};
    FrontText front{io.model(), desktop};
    TextSkill writer{io, clock, desktop, catalog, front};
    ResultText result{io, clock, desktop, writer};
};

TEST_F(ResultPage, GoesBackToWhereItCameFrom) {
    result.show("Better words", 7);
    EXPECT_EQ(io.model().notch().page(), NotchPage::result);
    EXPECT_TRUE(io.model().everyday().resultCanInsert());
    insert();
    EXPECT_FALSE(io.model().notch().isExpanded());
    EXPECT_EQ(desktop.takeNotes(),
              (QStringList{"activate 7", "activate 7", "paste Better words Ctrl+V"}));
    EXPECT_EQ(desktop.clipboard, std::nullopt);
}

TEST_F(ResultPage, ComesBackToBeCopiedWhereItsProgramIsGone) {
    result.show("Better words", 9);
    desktop.fault = Error::Code::notFound;
    insert();
    EXPECT_EQ(desktop.clipboard, std::nullopt);
    EXPECT_EQ(io.spoken.last(),
              "That window is closed or doesn't respond: I haven't replaced anything.");
    EXPECT_TRUE(io.model().notch().isExpanded());
    EXPECT_EQ(io.model().notch().page(), NotchPage::result);
    EXPECT_FALSE(io.model().everyday().resultCanInsert());
}

TEST_F(ResultPage, OfASummaryCanOnlyBeCopied) {
    result.show("In short", std::nullopt);
    EXPECT_FALSE(io.model().everyday().resultCanInsert());
    insert();
    EXPECT_TRUE(io.model().notch().isExpanded());
    result.copy();
    EXPECT_EQ(desktop.clipboard, "In short");
}

} // namespace
