#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/tests/asked_actions.h"
#include "ui/tests/shown_view.h"

#include "ui/kit/hand_moved_time.h"
#include "ui/panel/sprung_layout.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

struct NotchContent : testing::Test {
    NotchContent() { view.model.addActions(&actions); }

    /// Lets everything come to rest.
    void settle() { time.pass(2s); }

    HandMovedTime time;
    ShownView view{R"(
        NotchRootView { width: 720; height: 560 })"};
    AskedActions actions;
};

TEST_F(NotchContent, AClickOpensTheClosedNotchWhereverItLands) {
    view.model.notch().setToast(Toast{.text = "Done"});
    settle();
    view.tap(view.item("tapArea"), {5, 5});
    EXPECT_TRUE(view.model.notch().isExpanded());
    view.model.notch().collapse();
    settle();
    view.tap(view.item("drip"));
    EXPECT_TRUE(view.model.notch().isExpanded());
}

TEST_F(NotchContent, ThePetTakesTheSeatOfOneWing) {
    view.model.voice().setIsThinking(true);
    const std::tuple<double, double, double> cases[]{{-1, 0, 1}, {1, 1, 0}, {0, 1, 1}};
    for (const auto &[seat, left, right] : cases) {
        view.model.notch().setPetSeat(seat);
        settle();
        EXPECT_EQ(view.item("leftWing").opacity(), left);
        EXPECT_EQ(view.item("rightWing").opacity(), right);
    }
}

TEST_F(NotchContent, CountsTheJobsWhenThereIsMoreThanOne) {
    const auto shown = [this](int running) {
        view.model.jobs().setRunningCount(running);
        settle();
        const bool isVisible = view.item("jobBadge").opacity() > 0;
        return isVisible ? view.item("jobBadge.count").property("text").toString() : QString();
    };
    EXPECT_EQ(shown(1), "");
    EXPECT_EQ(shown(3), "3");
    EXPECT_EQ(shown(0), "");
}

TEST_F(NotchContent, ShowsTheAnswerAsItComes) {
    StealthBand band{.question = "che cos'è?", .source = StealthBand::Source::call};
    view.model.stealth().setDetailsKey("Alt+Shift+D");
    view.model.stealth().setBand(band);
    settle();
    EXPECT_TRUE(view.item("band.dust").isVisible());
    EXPECT_EQ(view.item("band.question").property("text"), "Che cos'è?");
    EXPECT_EQ(view.item("band.shortcut").property("text"), "");

    band.answer = "Two cells. • Prophase • Anaphase";
    view.model.stealth().setBand(band);
    settle();
    EXPECT_FALSE(view.item("band.dust").isVisible());
    EXPECT_EQ(view.item("band.answer").property("text"), "Two cells.\n• Prophase\n• Anaphase");
    EXPECT_EQ(view.item("band.shortcut").property("text"), "Alt+Shift+D");

    view.tap(view.item("band"));
    band.source = StealthBand::Source::vebo;
    view.model.stealth().setBand(band);
    settle();
    view.tap(view.item("band"));
    EXPECT_EQ(actions.asked, QStringList({"details", "close band"}));
    EXPECT_FALSE(view.model.notch().isExpanded());
}

TEST_F(NotchContent, TheShapeMovesOnlyUntilItHasArrived) {
    const auto *layout = view.root().findChild<SprungLayout *>();
    int steps = 0;
    QObject::connect(layout, &SprungLayout::currentChanged, [&] { ++steps; });
    view.model.notch().expand();
    settle();
    EXPECT_GT(steps, 20);
    EXPECT_EQ(layout->current(), layout->target());
    steps = 0;
    settle();
    EXPECT_EQ(steps, 0);
}

} // namespace
