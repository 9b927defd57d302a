/*
 * Covers the card that asks for permission, first as the plain content computed from a run, then
 * on the jobs page with taps, typing and passing time. A test changes the RunViewModel, lets the
 * page settle and reads either the items or the list of recorded actions. Those actions only note
 * what was asked, so a test that needs the run to move on changes its permission or draft itself.
 * Two times are moved by hand, that of the animations and the model's clock, and several tests
 * stop between them on purpose.
 */
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"
#include "ui/tests/asked_actions.h"
#include "ui/tests/shown_view.h"

#include "ui/kit/hand_moved_time.h"
#include "ui/runs/permission_card_content.h"

using namespace vebo;
using namespace std::chrono_literals;

namespace {

// Tests copy this request and change a field or two; as it stands it can be denied, allowed or
// always allowed.
const PermissionRequest command{
    .id = "1", .toolName = "Bash", .summary = "npm test", .always = QString()};

PermissionRequest ask(const QList<AgentQuestion> &questions) {
    return {.id = "1", .summary = "Which?", .questions = questions};
}
// Three kinds of question: one option ends it, several options need a send, and no options at all
// means a typed answer.
const AgentQuestion choice{.id = "c", .question = "Which?", .options = {{"A", ""}, {"B", ""}}};
const AgentQuestion several{
    .id = "s", .question = "Which?", .options = {{"A", ""}, {"B", ""}}, .multiSelect = true};
const AgentQuestion words{.id = "w", .question = "Who?"};

struct RunView : testing::Test {
    RunView() {
        // The settings are shared by the whole process, and the tests compare English texts.
        Settings::shared().setLocaleID("en-US");
        view.model.addActions(&actions);
        view.model.jobs().setRun(run);
        view.model.notch().open(NotchPage::jobs);
        settle();
    }

    void settle() {
        // One short frame lets changes reach the page and animations begin; only then do both
        // times jump 2 s, far enough for the page to come to rest and take taps again.
        time.pass(16ms);
        view.clock.advance(2s);
        time.pass(2s);
        view.draw();
        // Items that have left wait for a deferred delete, which processEvents does not carry out
        // here. Without this line a search by name could still find them.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    void request(const PermissionRequest &request) {
        run->setPermission(request);
        settle();
    }
    QStringList tap(const char *name, int index = 0) {
        // Cleared first, so the result holds just what this tap asked. The index picks among items
        // of the same name and must be within their number.
        actions.asked.clear();
        view.tap(*view.items(name).at(index));
        return actions.asked;
    }
    void type(const QString &text) {
        // Unlike tap, this leaves the recorded actions alone, so a test sees earlier entries as
        // well.
        view.item("question.field").setProperty("text", text);
        QKeyEvent press(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier);
        QCoreApplication::sendEvent(&view.item("question.field.input"), &press);
    }
    bool isShown(const char *name) {
        const QList<QQuickItem *> items = view.items(name);
        // Looks at the first item of that name only; none at all counts as not shown.
        return !items.isEmpty() && items.first()->isVisible();
    }
    QString text(const char *name) { return view.item(name).property("text").toString(); }

    // Shared with the page's model, so a test can go on changing the run after the page has let go
    // of it.
    std::shared_ptr<RunViewModel> run =
        std::make_shared<RunViewModel>(AITarget::codex, "fix the tests", std::nullopt);
    // Declared before the view, so it is there when the view is made and still there when the view
    // is destroyed.
    HandMovedTime time;
    ShownView view{"JobsPage { width: 584; height: 390 }"};
    AskedActions actions;
};

TEST(PermissionCard, SaysWhoAsksForWhatAndWhichAnswersThereAre) {
    struct Case {
        PermissionRequest request;
        const char *symbol;
        QString title;
        QString hint;
        // An empty text means that the card does not offer this answer.
        QStringList answers; ///< no, always, yes, send
        QString alwaysHelp = {};
    };
    PermissionRequest destructive = command;
    // The summary alone makes the difference: it changes symbol, title and hint, asks to confirm
    // instead of allow, and takes away the lasting answer.
    destructive.summary = "sudo ls";
    PermissionRequest blocked = command;
    // A retry rule marks a command that was already refused, so allowing also means trying again.
    // The named rule makes the lasting answer a plain “Always”, not one for the session.
    blocked.retryRule = "Bash(npm test)";
    blocked.always = "Bash(npm test)";
    PermissionRequest plan{.id = "1", .plan = "# Plan"};
    const Case cases[] = {
        {command,
         "hand.raised.fill",
         "Claude Code wants to use Bash",
         "say “yes”, “always” or “no”",
         {"Deny", "Always this session", "Allow", ""},
         "Don't ask again for: npm test"},
        {blocked,
         "hand.raised.fill",
         "Claude Code was blocked from Bash",
         "say “yes”, “always” or “no”",
         {"Deny", "Always", "Allow & retry", ""},
         "Don't ask again for: npm test"},
        {destructive,
         "exclamationmark.triangle.fill",
         "Maybe destructive: sudo ls",
         "say “confirm” / “no”",
         {"Deny", "", "Confirm", ""}},
        {plan,
         "list.bullet.clipboard.fill",
         "Claude Code has a plan",
         "or say “yes” / “no”",
         {"Keep planning", "", "Approve plan", ""}},
        {ask({choice}),
         "questionmark.bubble.fill",
         "Claude Code asks you",
         "say “the first”, “the second”…",
         {"Skip", "", "", ""}},
        {ask({several, choice, words}),
         "questionmark.bubble.fill",
         "Claude Code asks you · 1/3",
         "say “the first”, “the second”…",
         {"Skip", "", "", "Send"}},
    };
    Settings::shared().setLocaleID("en-US");
    for (const Case &expected : cases) {
        SCOPED_TRACE(expected.title.toStdString());
        RunViewModel run(AITarget::claudeCode, "", std::nullopt);
        run.setPermission(expected.request);
        const PermissionCardContent content = permissionCardContent(run);
        EXPECT_EQ(content.symbol, expected.symbol);
        EXPECT_EQ(content.title, expected.title);
        EXPECT_EQ(content.hint, expected.hint);
        // The order must match that of Case::answers.
        EXPECT_EQ(QStringList({content.deny, content.always, content.allow, content.send}),
                  expected.answers);
        EXPECT_EQ(content.alwaysHelp, expected.alwaysHelp);
    }
}

TEST_F(RunView, AnAnswerNamesItsRequest) {
    request(command);
    // The recorded request stays on the run, so all three buttons can be tried on one card.
    EXPECT_EQ(tap("permissionCard.allow"), QStringList("allow 1"));
    EXPECT_EQ(tap("permissionCard.always"), QStringList("allowAlways 1"));
    EXPECT_EQ(tap("permissionCard.deny"), QStringList("deny 1"));
}

TEST_F(RunView, ATapNeverAnswersWhatTheUserHasNotSeen) {
    request(command);
    PermissionRequest next = command;
    next.id = "2";
    run->setPermission(next); // between the two clicks of a double click
    // Without settling, the old card's button is still the first of its name and the new card's is
    // the last. Neither may answer request 2 yet.
    QQuickItem *former = view.items("permissionCard.allow").first();
    view.tap(*former);
    // Four taps, each 700 ms after the one before, are still not enough; a tap counts only after
    // settle has let the new card come to rest.
    for (int click = 0; click < 4; ++click) {
        view.clock.advance(700ms);
        view.tap(*view.items("permissionCard.allow").last());
    }
    EXPECT_EQ(actions.asked, QStringList());
    settle();
    EXPECT_EQ(tap("permissionCard.allow"), QStringList("allow 2"));

    run->setPermission({});
    time.pass(100ms); // the card is on its way out
    // Makes sure the card can still be tapped, or the empty result below would prove nothing.
    ASSERT_TRUE(isShown("permissionCard"));
    EXPECT_EQ(tap("permissionCard.allow"), QStringList());
    settle();
    EXPECT_FALSE(isShown("permissionCard"));
}

TEST_F(RunView, ARunThatLeavesAsksNothing) {
    view.model.jobs().setRun(std::make_shared<RunViewModel>(AITarget::gemini, "", std::nullopt));
    run->setPermission(command);
    time.pass(100ms); // it is still to be seen
    view.model.voice().setIsThinking(true);
    // Two prompts mean that the leaving run is still on the page beside the new one, so a card for
    // its late request could appear.
    ASSERT_EQ(view.items("run.prompt").size(), 2);
    EXPECT_FALSE(isShown("permissionCard"));
}

TEST_F(RunView, QuestionsAreAnsweredOneByOne) {
    request(ask({choice, several, words}));
    // The first number is the request's id, the second the index of the option.
    EXPECT_EQ(tap("question.option", 1), QStringList("choose 1 1"));

    // The draft is copied, changed and set again, as the recorded tap has not changed it. Choosing
    // in a single-choice question leads on to the next one, hence 2/3.
    QuestionDraft draft = *run->draft();
    draft.choose(1);
    run->setDraft(draft);
    QCoreApplication::processEvents();
    EXPECT_EQ(text("permissionCard.title"), "Codex asks you · 2/3");
    EXPECT_EQ(tap("question.option"), QStringList()); // the second click of a double click
    settle();
    EXPECT_EQ(tap("question.option"), QStringList("choose 1 0"));
    EXPECT_EQ(tap("permissionCard.send"), QStringList("submit 1"));

    // With several choices allowed, choosing does not lead on; submit does, and the third question
    // has neither options nor a send button.
    draft.choose(0);
    draft.submit();
    run->setDraft(draft);
    settle();
    EXPECT_FALSE(isShown("permissionCard.send"));
    EXPECT_FALSE(isShown("question.option"));
    type("   ");
    // Still the entry from the tap on send: spaces alone write nothing.
    EXPECT_EQ(actions.asked, QStringList("submit 1"));
    type("  Anna ");
    EXPECT_EQ(actions.asked.last(), "write 1 Anna");
    EXPECT_EQ(tap("permissionCard.deny"), QStringList("deny 1"));
}

TEST_F(RunView, WhatWasTypedForOneQuestionIsNotForTheNext) {
    AgentQuestion other = words;
    other.question = "And where?";
    request(ask({words, other}));
    // Typed but never sent. The next question is of the same kind, and its field must not begin
    // with this text.
    view.item("question.field").setProperty("text", "basket");
    QuestionDraft draft = *run->draft();
    draft.answer("Anna");
    run->setDraft(draft);
    settle();
    EXPECT_EQ(text("question.text"), "And where?");
    EXPECT_EQ(text("question.field"), "");
}

TEST_F(RunView, TakesTheKeyboardOnlyOnceTheUserIsInTheField) {
    request(ask({words}));
    // A question that merely appears must not draw keys away from what the user is doing; a tap
    // into the field is needed, and the end of the request gives the keyboard back.
    EXPECT_FALSE(view.model.notch().takesTyping());
    tap("question.field");
    EXPECT_TRUE(view.model.notch().takesTyping());
    run->setPermission({});
    settle();
    EXPECT_FALSE(view.model.notch().takesTyping());
}

TEST_F(RunView, ShowsTheNewestOfWhatTheAgentDoes) {
    EXPECT_EQ(text("run.thinking"), "Thinking…");
    for (int line = 0; line < 100; ++line)
        run->apply(ai::Tool{"Bash", QString::number(line)});
    settle();
    EXPECT_EQ(text("run.thinking"), "");
    QQuickItem &transcript = view.item("run.transcript");
    EXPECT_TRUE(transcript.property("atYEnd").toBool());
    request(command); // takes some of the room
    EXPECT_TRUE(transcript.property("atYEnd").toBool());
    run->apply(ai::TextDelta{QString("Done.\n\n").repeated(30)});
    settle();
    EXPECT_TRUE(transcript.property("atYEnd").toBool());

    // Setting contentY from code does not emit the signals of a user's scrolling, so they are
    // called by name around it. From then on new text must not pull the transcript to its end.
    QMetaObject::invokeMethod(&transcript, "movementStarted"); // the user scrolls up
    transcript.setProperty("contentY", 0);
    QMetaObject::invokeMethod(&transcript, "movementEnded");
    run->apply(ai::TextDelta{QString("More.\n\n").repeated(30)});
    settle();
    EXPECT_EQ(transcript.property("contentY").toDouble(), 0);
    EXPECT_LT(view.items("run.tool").size(), 100); // only those near by are made
}

TEST_F(RunView, ALongCommandOpens) {
    PermissionRequest longer = command;
    longer.summary = QString("echo one\n").repeated(30);
    longer.detail = "- old\n+ new";
    request(longer);
    const double closed = view.item("permissionCard.summary").height();
    tap("permissionCard.more");
    settle();
    EXPECT_EQ(text("permissionCard.summary"), longer.summary);
    EXPECT_TRUE(isShown("permissionCard.detail"));
    QQuickItem &body = view.item("permissionCard.body");
    // Moves the body to its end before the card is folded again. The furthest offset is
    // contentHeight minus height: 600 of content in a body of 200 gives 400.
    body.setProperty("contentY", body.property("contentHeight").toDouble() - body.height());
    tap("permissionCard.more");
    settle();
    EXPECT_EQ(view.item("permissionCard.summary").height(), closed);
}

TEST_F(RunView, NothingIsCutWithoutAWayToSeeIt) {
    // Three lines fit, so there is nothing to unfold.
    request({.id = "short", .toolName = "Bash", .summary = "a\nb\nc"});
    EXPECT_FALSE(isShown("permissionCard.more"));
    // Four lines would be cut, but a destructive command is shown whole from the start.
    request({.id = "destructive", .toolName = "Bash", .summary = "a\nb\nc\nrm -rf d"});
    EXPECT_EQ(text("permissionCard.summary"), "a\nb\nc\nrm -rf d");

    request({.id = "long", .toolName = "Bash", .summary = "ls a\npwd\nls b\npwd"});
    // The first three lines remain, and the mark at the end says that there is more.
    EXPECT_EQ(text("permissionCard.summary"), "ls a\npwd\nls b…");
    tap("permissionCard.more");
    EXPECT_EQ(text("permissionCard.summary"), "ls a\npwd\nls b\npwd");

    request({.id = "plan", .plan = QString("- a step\n").repeated(40)});
    EXPECT_TRUE(isShown("permissionCard.more"));
}

} // namespace
