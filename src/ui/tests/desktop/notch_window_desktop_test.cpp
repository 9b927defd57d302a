/*
 * Drives a NotchWindow on a desktop with a DesktopUser that moves the pointer, clicks and types.
 * Each test looks at two sides: what the Notch model says afterwards (hovering, page, expanded),
 * and what came through to the user's own window, read with received(). Model time moves when a
 * test advances the ManualClock, while the window system answers in its own time, so tests poll
 * with waitUntil() and step the clock inside the poll where both are needed. Focus has to be
 * waited for before typing, or the letter may land in the wrong window.
 */
#include "ui/panel/notch_window.h"

#include <gtest/gtest.h>
#include <QGuiApplication>
#include <QQuickItem>

#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "platform/press_watch.h"
#include "testing/desktop_user.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "ui/tests/asked_actions.h"

using namespace vebo;

namespace {

/// The screen is 1440 points wide, so the notch hangs around x = 720.
class NotchWindowTest : public testing::Test {
protected:
    // Built in this order and destroyed in reverse: the clock has to exist before the model that
    // takes it, and the model has to outlive the window.
    DesktopUser user;
    ManualClock clock;
    AppModel model{clock};
    NotchWindow window{model};

    // A fatal failure here keeps the test body from running, so no test moves the pointer over a
    // window that is not on the screen yet.
    void SetUp() override {
        ASSERT_TRUE(waitUntil([&] { return window.isExposed(); }));
    }
    // The clock moves on before each look, so even a state that already holds costs 100 ms of
    // model time, and a slow one costs more. Tests that care about exact times have to count them
    // elsewhere.
    bool becomesHovering(bool hovering) {
        return waitUntil([&] {
            clock.advance(100ms); // on the strip the pointer has to rest
            return model.notch().isHovering() == hovering;
        });
    }
};

// What received() gives for one click that reached the user's own window.
const QStringList click{"click"};
const QStringList nothing;

} // namespace

TEST_F(NotchWindowTest, TakesThePointerOnlyWhereTheNotchIs) {
    // The layout is read after this, because the borders below are worked out from what the notch
    // looks like with the toast in it.
    model.notch().setToast(Toast{.text = "Done"});
    const NotchLayout layout = model.notch().layout(NotchWindow::canvas);
    // Half the body's width to the right of the middle. With a body 200 wide this would be 820, so
    // 825 must still count as inside and 827 as outside: the notch reaches about 6 points beyond
    // what it draws.
    const int side = 720 + int(layout.bodySize.width()) / 2;
    const int bottom = int(layout.dripTop + layout.dripSize.height());
    const std::pair<QPoint, QPoint> borders[] = {
        {{720, 0}, {400, 300}},
        {{side + 5, 10}, {side + 7, 10}},
        {{720, bottom + 5}, {720, bottom + 7}},
    };
    // Going in and out again for each pair makes the next one start from not hovering, so a state
    // left over from the last pair cannot pass for a hit.
    for (const auto &[inside, outside] : borders) {
        user.moveTo(inside);
        EXPECT_TRUE(becomesHovering(true)) << inside.x() << "," << inside.y();
        user.moveTo(outside);
        EXPECT_TRUE(becomesHovering(false)) << outside.x() << "," << outside.y();
    }
    user.click({400, 300}); // on the window all the same
    EXPECT_EQ(user.received(), click);
}

// The pointer stays put after the first move. Hovering has to change because the notch's own size
// does, with no pointer event to tell of it.
TEST_F(NotchWindowTest, NoticesARestingPointerWhenItGrowsOverIt) {
    user.moveTo({720, 200});
    EXPECT_FALSE(model.notch().isHovering());
    model.notch().expand();
    EXPECT_TRUE(becomesHovering(true));
    model.notch().collapse();
    EXPECT_TRUE(becomesHovering(false));
}

TEST_F(NotchWindowTest, TakesTheKeyboardWhileThereIsSomethingToType) {
    // received() hands out what has come since it was last asked, so the "a" read here does not
    // turn up again below and each expectation is about one letter.
    user.type("a");
    EXPECT_EQ(user.received(), QStringList{"a"});
    model.notch().open(NotchPage::reply);
    // Focus moves some time after open() returns. Typing before that would still reach the other
    // window.
    ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
    user.type("b");
    EXPECT_EQ(user.received(), nothing);
    model.notch().collapse();
    ASSERT_TRUE(waitUntil([&] { return !window.isActive(); }));
    user.type("c");
    EXPECT_EQ(user.received(), QStringList{"c"});
}

TEST_F(NotchWindowTest, AProgramThatComesUpGetsNoneOfTheLettersThatAreBeingTyped) {
    model.notch().open(NotchPage::reply);
    ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
    user.type("a");
    // The letter has to be in the field before the focus is taken away, or "a" itself could be
    // caught up in the change and blur what is tested with "b".
    ASSERT_TRUE(waitUntil([&] {
        const QQuickItem *field = window.activeFocusItem();
        return field && field->property("text") == "a";
    }));
    user.goBackToWork(); // as a new window does, without a click
    user.type("b");
    EXPECT_EQ(user.received(), nothing);
    // The window gets itself active again without a click or a call from the test. The clock is
    // moved in the poll, so a delay counted in model time can run out.
    EXPECT_TRUE(waitUntil([&] {
        clock.advance(50ms);
        return window.isActive();
    }));
    model.notch().collapse();
    ASSERT_TRUE(waitUntil([&] { return !window.isActive(); }));
    user.type("c");
    EXPECT_EQ(user.received(), QStringList{"c"});
}

TEST_F(NotchWindowTest, CanBeUsedWithTheKeyboardAlone) {
    ASSERT_TRUE(waitUntil([&] { return window.rootObject(); }));
    model.notch().expand();
    model.notch().setUsesKeyboard(true);
    ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
    // The focus item is null while nothing has the focus, so that is checked before its name.
    const auto reaches = [&](const char *button) {
        const QQuickItem *item = window.activeFocusItem();
        return item && item->objectName() == button;
    };
    user.press({"Shift_L", "Tab"});
    EXPECT_TRUE(waitUntil([&] { return reaches("footer.settings"); }));
    user.press({"Return"});
    EXPECT_TRUE(waitUntil([&] { return model.notch().page() == NotchPage::settings; }));
    // One Escape on the settings page closes the whole notch instead of going one page back, and
    // it gives the keyboard up too.
    user.press({"Escape"});
    EXPECT_TRUE(waitUntil([&] { return !model.notch().isExpanded() && !window.isActive(); }));
    user.type("a");
    EXPECT_EQ(user.received(), QStringList{"a"});
}

// No page is opened and no field is clicked, so the first letter has to begin the draft. Comparing
// the whole text shows a space that was swallowed at any place, such as "ab c d".
TEST_F(NotchWindowTest, ARequestBegunWithoutAFieldKeepsItsSpaces) {
    ASSERT_TRUE(waitUntil([&] { return window.rootObject(); }));
    model.notch().expand();
    model.notch().setUsesKeyboard(true);
    ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
    user.type("a b c d");
    EXPECT_TRUE(waitUntil([&] { return model.notch().replyDraft() == "a b c d"; }))
        << model.notch().replyDraft().toStdString();
}

// The height 340 lies on the jobs page but below the home page. While the pointer rests there the
// notch keeps it, so the click does not fall through.
TEST_F(NotchWindowTest, APageThatShrinksUnderTheRestingPointerIsNotLeft) {
    model.notch().open(NotchPage::jobs);
    user.moveTo({720, 340});
    ASSERT_TRUE(becomesHovering(true));
    model.notch().setPage(NotchPage::home);
    user.click({720, 340});
    EXPECT_EQ(user.received(), nothing);
    EXPECT_TRUE(model.notch().isHovering());
    user.moveTo({720, 400});
    EXPECT_TRUE(becomesHovering(false));
    // The same spot as before, but the pointer has been away in between, so the smaller page's own
    // size counts again and the click goes to the window below.
    user.click({720, 340});
    EXPECT_EQ(user.received(), click);
}

// Each round starts active, loses the focus and fetches it back. The wait at the top of the next
// round proves the last fetch, and the one after the loop proves the final one.
TEST_F(NotchWindowTest, FetchesTheKeyboardBackOnAClickOrWhenItIsWanted) {
    model.notch().open(NotchPage::reply);
    const std::function<void()> ways[] = {[&] { user.click({720, 70}); },
                                          [&] { Q_EMIT model.notch().keyboardWanted(); }};
    for (const auto &fetch : ways) {
        ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
        user.goBackToWork();
        ASSERT_TRUE(waitUntil([&] { return !window.isActive(); }));
        fetch();
    }
    ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
    model.notch().collapse();
    ASSERT_TRUE(waitUntil([&] { return !window.isActive(); }));
    user.type("a");
    EXPECT_EQ(user.received(), QStringList{"a"});
}

TEST_F(NotchWindowTest, AnAgentThatAsksLeavesTheKeyboardWhereItIsUntilItsFieldIsClicked) {
    AskedActions actions;
    model.addActions(&actions);
    model.jobs().setRun(std::make_shared<RunViewModel>(AITarget::claudeCode, "", std::nullopt));
    model.jobs().run()->setPermission(PermissionRequest{.id = "7", .questions = {{.id = "name"}}});
    model.notch().open(NotchPage::jobs);
    QQuickItem *field = nullptr;
    // The page is built some time after open(), so the field may not be found at first. A width
    // above 0 tells that it has also been laid out and can be clicked.
    ASSERT_TRUE(waitUntil([&] {
        if (window.rootObject())
            field = window.rootObject()->findChild<QQuickItem *>("question.field");
        return field && field->width() > 0;
    }));
    // Lets model time pass, so the letter below shows that the keyboard is not taken later either.
    clock.advance(1s);
    user.type("a");
    EXPECT_EQ(user.received(), QStringList{"a"});

    // The place is worked out anew for each click, because the field can move while the page comes
    // in. The window may become active only after the click returns, so a false here does not mean
    // that the click missed.
    const auto clickField = [&] {
        user.click(window.mapToGlobal(field->mapToScene({300, 15})).toPoint());
        return window.isActive();
    };
    ASSERT_TRUE(waitUntil(clickField)); // it may still be on its way
    // Two rounds show that a question still open can be answered again after the focus was lost.
    // takeFirst() empties the list, so the second wait cannot be met by the first answer.
    for (const QString letter : {"b", "d"}) {
        user.type(letter);
        user.press({"Return"});
        EXPECT_TRUE(waitUntil([&] { return !actions.asked.isEmpty(); }));
        EXPECT_TRUE(actions.asked.takeFirst().endsWith(letter));
        EXPECT_EQ(user.received(), nothing);

        user.goBackToWork(); // the question is still open
        ASSERT_TRUE(waitUntil([&] { return !window.isActive(); }));
        user.type("c");
        EXPECT_EQ(user.received(), QStringList{"c"});
        clickField();
        ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
    }
}

TEST_F(NotchWindowTest, AClickIntoAnotherWindowIsHeardOfWithoutTakingIt) {
    // One try moves the pointer away, lets a second pass and then rests at the edge for up to 15 ×
    // 100 ms. The events are handled before the clock moves, so the leaving is known before time
    // counts. A try that fails is repeated from the start.
    const auto restsAtTheEdge = [&] {
        return waitUntil([&] { // the last click may be told late, and then counts
            user.moveTo({720, 200});
            QGuiApplication::processEvents();
            clock.advance(1s);
            user.moveTo({720, 2});
            for (int step = 0; step < 15 && !model.notch().isHovering(); ++step)
                clock.advance(100ms);
            return model.notch().isHovering();
        });
    };
    user.click({720, 2}); // nobody was waiting for the strip to widen
    EXPECT_EQ(user.received(), click);
    int presses = 0;
    {
        // Hovering has only just begun, so the strip has not widened yet and a click this early
        // still belongs to the window below. It also ends the hovering.
        ASSERT_TRUE(restsAtTheEdge());
        user.click({720, 2}); // late: it was meant for the window below
        EXPECT_EQ(user.received(), click);
        ASSERT_TRUE(becomesHovering(false));
        clock.advance(10s);
        user.click({720, 2}); // and so is the next one
        EXPECT_EQ(user.received(), click);
        ASSERT_TRUE(restsAtTheEdge());
        // The notch takes the click once this time has passed on top of the rest. Without it the
        // click would go through as it did above.
        clock.advance(300ms); // until it has widened
        // Lives until the end of the block. The counter is declared outside, as the callback holds
        // a reference to it and it is read after the watch has ended.
        const auto watch = watchPresses([&](bool) { ++presses; });
        user.click({720, 2});
        EXPECT_EQ(user.received(), nothing);
        // Gives a press that was wrongly told the chance to arrive before the count is read.
        QGuiApplication::processEvents();
        EXPECT_EQ(presses, 0);
        user.click({100, 500});
        EXPECT_TRUE(waitUntil([&] { return presses == 1; }));
        EXPECT_EQ(user.received(), click);
        ASSERT_TRUE(becomesHovering(false));
        user.turnWheel();
        user.click({100, 500});
        // Waits for the click alone; whether the wheel was counted too shows in the exact number
        // at the end.
        EXPECT_TRUE(waitUntil([&] { return presses >= 2; }));
        ASSERT_TRUE(restsAtTheEdge());
    }
    user.click({100, 500});
    ASSERT_TRUE(becomesHovering(false));
    // One press for each of the two clicks elsewhere during the watch. The wheel, the notch's own
    // click and the click after the block add nothing.
    EXPECT_EQ(presses, 2);
}
