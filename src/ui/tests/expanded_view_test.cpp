/*
 * Shows the ExpandedView from QML and works it by tapping items found by name or by changing the
 * model directly, then reads the page, the texts and the actions asked for. Two times are moved by
 * hand: view.clock is the model's, and HandMovedTime carries the page moves. tap() needs both, in
 * that order, since a page that has just come ignores clicks.
 */
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"
#include "ui/kit/hand_moved_time.h"
#include "ui/pages/expanded_view_model.h"
#include "ui/tests/asked_actions.h"
#include "ui/tests/shown_view.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

struct ExpandedView : testing::Test {
    ExpandedView() {
        Settings::shared().setLocaleID("en-US");
        view.model.addActions(&actions);
        view.model.notch().expand();
    }

    /// Taps a button and waits until the page has moved.
    NotchPage tap(const char *button) {
        view.clock.advance(1s); // a new page takes no clicks at first
        view.tap(view.item(button));
        time.pass(2s);
        return view.model.notch().page();
    }
    // Goes to a page without a button and lets the move finish. It gives back the page it was
    // told, not what the model says, so it proves nothing by itself.
    NotchPage start(NotchPage page) {
        view.model.notch().setPage(page);
        time.pass(2s);
        return page;
    }

    // Declared before the view, so it is in place when the view is built and is still there when
    // the view goes.
    HandMovedTime time;
    ShownView view{R"(
        ExpandedView { width: 620; height: 400 })"};
    AskedActions actions;
};

TEST_F(ExpandedView, ShowsEveryPageAndTheWayBack) {
    using enum NotchPage;
    // Where the back button leads. It follows this order and not the pages seen before: the loop
    // comes to diff from whichever page precedes it, and back still gives jobs. A page that is not
    // listed must show no back button.
    const std::map<NotchPage, NotchPage> parents{
        {jobs, home},       {settings, home},       {files, home},
        {history, home},    {music, home},          {voice, settings},
        {ai, settings},     {general, settings},    {permissions, settings},
        {memory, settings}, {agents, settings},     {privacy, settings},
        {diff, jobs},       {conversation, history}};
    for (const NotchPage page : enumValues<NotchPage>) {
        SCOPED_TRACE(enumName(page).toStdString());
        start(page);
        const auto parent = parents.find(page);
        EXPECT_EQ(view.item("header.back").isVisible(), parent != parents.end());
        if (parent != parents.end()) {
            EXPECT_EQ(tap("header.back"), parent->second);
            EXPECT_EQ(view.model.notch().navDirection(), NavDirection::pop);
        }
    }
}

TEST_F(ExpandedView, TellsWhatIsHeardAndDone) {
    const auto notice = [&] { return view.item("footer.notice").property("text").toString(); };
    start(NotchPage::files);
    // What is heard shows while listening; once that ends, the toast takes the same place.
    view.model.voice().setIsListening(true);
    view.model.voice().setTranscript("volume thirty");
    EXPECT_EQ(notice(), "volume thirty");
    view.model.voice().setIsListening(false);
    view.model.notch().showToast({.text = "Volume 30%"}, 2s);
    EXPECT_EQ(notice(), "Volume 30%");
    start(NotchPage::general); // has a row for it
    EXPECT_EQ(notice(), "");
    view.model.voice().setSpeechCaption("It's noon.");
    EXPECT_EQ(notice(), "It's noon.");
}

// The toast would last 10 s, so in neither round has it run out. Two seconds on the open notch
// count as seen and it is dropped on closing; with 0 s it is kept for the closed notch to show.
TEST_F(ExpandedView, AToastThatWasSeenIsNotShownAgainUnderTheClosedNotch) {
    Notch &notch = view.model.notch();
    for (const milliseconds seenFor : {2s, 0s}) {
        notch.expand();
        notch.showToast({.text = "Copied"}, 10s);
        view.clock.advance(seenFor);
        notch.collapse();
        EXPECT_EQ(notch.toast().has_value(), seenFor == 0s);
    }
}

TEST_F(ExpandedView, ItsButtonsLeadThereAndBackHome) {
    using enum NotchPage;
    start(home);
    EXPECT_EQ(tap("footer.jobsChip"), jobs);
    // A second tap on the chip of the page that is open leads home. The settings button does the
    // same from privacy, a page below settings.
    EXPECT_EQ(tap("footer.jobsChip"), home);
    EXPECT_EQ(tap("footer.settings"), settings);
    start(privacy);
    EXPECT_EQ(tap("footer.settings"), home);

    view.model.jobs().setHistoryProject("Orto");
    start(conversation);
    // The page stays as it was, since the tap only asks for an action and AskedActions merely
    // writes it down.
    EXPECT_EQ(tap("footer.historyChip"), conversation); // the assistant opens it
    EXPECT_EQ(actions.asked, QStringList("history of Orto"));
    start(history);
    EXPECT_EQ(tap("footer.historyChip"), home);

    tap("footer.talk");
    EXPECT_EQ(actions.asked.last(), "talk");
    tap("header.microphone");
    EXPECT_FALSE(Settings::shared().wakeWordEnabled());
    // The settings are shared by the whole program, so the tap's change is put back for the tests
    // that follow.
    Settings::shared().setWakeWordEnabled(true);
    tap("header.close");
    EXPECT_FALSE(view.model.notch().isExpanded());
}

TEST_F(ExpandedView, ALeavingPageTakesNoTapsAndIsThenGone) {
    start(NotchPage::home);
    const auto pages = [this] { return view.item("page.stage").childItems(); };
    ASSERT_EQ(pages().size(), 1);
    view.model.notch().setPage(NotchPage::jobs);
    // Stops in the middle of the move, while the old page and the new one are both there.
    time.pass(100ms);
    ASSERT_EQ(pages().size(), 2);
    EXPECT_FALSE(pages()[0]->isEnabled());
    EXPECT_TRUE(pages()[1]->isEnabled());
    // After 100 ms the move is 0.536 done over a way of 44 points. The new page still has 44 ×
    // 0.464 ≈ 20.4 to go and the old one is about 23.6 to the left, so they stay 44 apart.
    EXPECT_NEAR(pages()[1]->x(), 44 * (1 - 0.536), 1.5);
    EXPECT_NEAR(pages()[0]->x(), -44 * 0.536, 1.5);
    time.pass(2s);
    // Objects given to deleteLater() wait for this event, and no event loop runs here to deliver
    // it. Without the call the old page would still be counted.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    ASSERT_EQ(pages().size(), 1);
    EXPECT_EQ(pages()[0]->x(), 0);
}

TEST_F(ExpandedView, ActsOnTheRunOnShow) {
    const auto run = std::make_shared<RunViewModel>(AITarget::claudeCode, "fix it", "Orto");
    view.model.jobs().setRun(run);
    start(NotchPage::jobs);
    EXPECT_EQ(expandedContent(view.model).title, "Claude Code · Orto");
    EXPECT_FALSE(view.item("footer.openChip").isVisible());
    tap("footer.stopChip");
    EXPECT_EQ(actions.asked.last(), "stop");
    // The same run is kept and only its status changes, so the chip has to follow the run and not
    // just setRun().
    run->setStatus(RunViewModel::Status::done);
    EXPECT_FALSE(view.item("footer.stopChip").isVisible());

    view.model.jobs().setRun(
        std::make_shared<RunViewModel>(AITarget::chatgpt, "hello", std::nullopt));
    // This kind of run has a chip to open it where the one before had none, and using it closes
    // the notch.
    tap("footer.openChip");
    EXPECT_EQ(actions.asked.last(), "open");
    EXPECT_FALSE(view.model.notch().isExpanded());
}

TEST_F(ExpandedView, CountsTheJobsAtWork) {
    EXPECT_EQ(expandedContent(view.model).jobs, "Jobs");
    view.model.jobs().setRunningCount(2);
    EXPECT_EQ(expandedContent(view.model).jobs, "Jobs · 2");
    // The text is made anew on each call, so a change of language shows at once.
    Settings::shared().setLocaleID("it-IT");
    EXPECT_EQ(expandedContent(view.model).jobs, "Lavori · 2");
}

TEST(PageRouter, TellsAPagesHeightAndWhetherThereIsMore) {
    ShownView view("PageRouter { width: 584; height: 60; pageHeight: 60; heightAround: 70 }");
    const QQuickItem &fade = view.item("scrollFade");
    QQuickItem &page = *fade.parentItem();
    const double content = page.property("contentHeight").toDouble();
    // The view is 60 high, so this makes sure that there is something to scroll.
    ASSERT_GT(content, 70);
    // The height the page asks for is its content plus the 70 around it, rounded up to a whole
    // point.
    EXPECT_EQ(view.model.notch().pageFits().value(NotchPage::home), std::ceil(content + 70));
    EXPECT_GT(fade.property("after").toDouble(), 2);
    // What is left below is content - 60 - contentY, here 3 points. Two lines on it is 2, which no
    // longer counts as more to come.
    page.setProperty("contentY", content - 60 - 3);
    EXPECT_GT(fade.property("after").toDouble(), 2);
    page.setProperty("contentY", content - 60 - 2);
    EXPECT_LE(fade.property("after").toDouble(), 2);
}

} // namespace
