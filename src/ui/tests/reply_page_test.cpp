/*
 * Runs the reply page in a real view and compares what it asks of the recorded actions with what
 * the user typed or tapped. Each test begins with the notch open on the page; whether it is still
 * expanded afterwards tells if the page took the reply as sent.
 */
#include "model/notch/notch.h"
#include "ui/tests/asked_actions.h"
#include "ui/tests/shown_view.h"

using namespace vebo;

namespace {

struct ReplyPage : testing::Test {
    ReplyPage() {
        view.model.addActions(&*actions);
        view.model.notch().open(NotchPage::reply);
    }

    QString typed() { return view.item("reply.field").property("text").toString(); }
    void type(const QString &text) { view.item("reply.field").setProperty("text", text); }
    void pressReturn() {
        // The key goes straight to the inner input, so the test does not depend on focus.
        // sendEvent delivers at once and leaves the event with the caller, which is why it can
        // live on the stack.
        QKeyEvent press(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier);
        QCoreApplication::sendEvent(&view.item("reply.field.input"), &press);
    }

    ShownView view{"ReplyPage { width: 580; height: 120 }"};
    // Optional, so that a test can destroy the actions while the page lives on.
    std::optional<AskedActions> actions{std::in_place};
};

TEST_F(ReplyPage, SendsWhatWasTypedOnce) {
    type("  domani alle 9 ");
    pressReturn();
    EXPECT_EQ(actions->asked, QStringList("say domani alle 9"));
    EXPECT_EQ(typed(), "");
    EXPECT_FALSE(view.model.notch().isExpanded());
    // The field is empty by now, so a second send must ask nothing.
    view.tap(view.item("reply.sendChip"));
    EXPECT_EQ(actions->asked.size(), 1);
}

TEST_F(ReplyPage, KeepsAFieldWithoutWords) {
    type("   ");
    pressReturn();
    // Spaces alone count as nothing to send: the text stays and the notch does not close.
    EXPECT_EQ(actions->asked, QStringList());
    EXPECT_EQ(typed(), "   ");
    EXPECT_TRUE(view.model.notch().isExpanded());
}

TEST_F(ReplyPage, IsForRequestsUnlessVeboHasAsked) {
    EXPECT_FALSE(view.item("reply.skipChip").isVisible());
    EXPECT_EQ(view.item("reply.field").property("placeholder"), "Type a request…");
    // A prompt is what turns the page from taking requests to answering, and only then can one
    // skip.
    view.model.notch().setReplyPrompt("Quale?");
    EXPECT_TRUE(view.item("reply.skipChip").isVisible());
    EXPECT_EQ(view.item("reply.field").property("placeholder"), "Type your reply…");
}

TEST_F(ReplyPage, CanBeStoppedAndSkipped) {
    view.model.notch().setReplyPrompt("Quale?");
    view.tap(view.item("reply.stopChip"));
    view.tap(view.item("reply.skipChip"));
    EXPECT_EQ(actions->asked, QStringList({"stop conversation", "skip"}));
}

TEST_F(ReplyPage, StaysOpenWithoutAnAssistant) {
    actions.reset();
    type("sì");
    view.tap(view.item("reply.sendChip"));
    // The field is cleared even with nobody to take the reply, but the notch stays open.
    EXPECT_EQ(typed(), "");
    EXPECT_TRUE(view.model.notch().isExpanded());
}

} // namespace
