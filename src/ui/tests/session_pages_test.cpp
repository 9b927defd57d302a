/*
 * Tests the list of past sessions and the page of one conversation. The history tests put projects
 * into the jobs state and compare the merged, sorted sessions and the chips on the page. The
 * conversation tests replace the open conversation again and again and measure where entries
 * stand, because the text being read must not move when more entries arrive above it. Taps end in
 * the recorded actions and do not change the jobs state, so a test makes such changes itself.
 */
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "ui/tests/asked_actions.h"
#include "ui/tests/shown_view.h"

#include "ui/kit/hand_moved_time.h"
#include "ui/sessions/conversation_view_model.h"
#include "ui/sessions/history_view_model.h"

using namespace vebo;

namespace {

// The age is in seconds before a fixed noon, so a larger one means an older session: 10 gives
// 11:59:50.
SessionSummary session(const QString &id, const QString &cwd, int age, const QString &title = "a") {
    return {.id = id,
            .cwd = cwd,
            .title = title,
            .updatedAt = QDateTime({2026, 3, 5}, {12, 0}).addSecs(-age)};
}

struct HistoryPage : testing::Test {
    HistoryPage() {
        Settings::shared().setLocaleID("en-US");
        model.addActions(&actions);
        // One project has no sessions, and session 2 has no title and ran in a worktree below its
        // project's folder.
        model.jobs().setProjects(
            {{"orto", "/p/orto", {session("1", "/p/orto", 10), session("3", "/p/orto", 30)}},
             {"empty", "/p/empty"},
             {"shop", "/p/shop", {session("2", "/p/shop/.worktrees/x", 10, {})}}});
        QCoreApplication::processEvents();
    }
    QStringList listed() const {
        QStringList ids;
        // Asks the function behind the page directly, without drawing.
        for (const SessionSummary &one : historySessions(model))
            ids += one.id;
        return ids;
    }
    QStringList texts(const char *name) {
        // Drawn first, so that the items exist for what the model now holds.
        view.draw();
        QStringList texts;
        for (QQuickItem *item : view.items(name))
            texts += item->property("text").toString();
        return texts;
    }

    ShownView view{"HistoryPage { width: 584; height: 400 }"};
    // Refers into the view, which therefore has to be declared before it.
    AppModel &model = view.model;
    AskedActions actions;
};

TEST_F(HistoryPage, ListsTheSessionsOfAllProjectsOrOfOne) {
    // Sessions 1 and 2 are equally old and keep the order of their projects; 3 is older and comes
    // last.
    EXPECT_EQ(listed(), QStringList({"1", "2", "3"}));
    EXPECT_EQ(texts("session.title"), QStringList({"a", "Untitled session", "a"}));
    EXPECT_EQ(texts("session.project"), QStringList({"orto", "shop", "orto"}));
    // The project without sessions gets no chip.
    EXPECT_EQ(texts("history.project"), QStringList({"All", "orto", "shop"}));
    // Index 2 is the shop. Its tap is only recorded, so the list still holds all projects and the
    // second session is number 2.
    view.tap(*view.items("history.project")[2]);
    view.tap(*view.items("session")[1]);
    EXPECT_EQ(actions.asked, QStringList({"history of /p/shop", "conversation 2"}));

    model.jobs().setHistoryProject("/p/orto");
    EXPECT_EQ(listed(), QStringList({"1", "3"}));
    // With a single project listed, its name on each session would say nothing new.
    EXPECT_EQ(texts("session.project"), QStringList({"", ""}));
    EXPECT_TRUE(view.items("history.project")[1]->property("filled").toBool());
    // A project that is not among the known ones filters nothing, so the list does not end up
    // empty.
    model.jobs().setHistoryProject("/p/gone");
    EXPECT_EQ(listed().size(), 3);
    model.jobs().setProjects({});
    EXPECT_EQ(texts("history.empty").size(), 1);
}

TEST_F(HistoryPage, OffersTheLatestTwelveProjects) {
    QList<Project> projects;
    for (int number = 0; number < 15; ++number)
        projects += Project{QString::number(number),
                            "/p/" + QString::number(number),
                            {session(QString::number(number), "/p", 0)}};
    model.jobs().setProjects(projects);
    model.jobs().setFocusProject("3");
    // Twelve projects and the chip for all of them; the sessions of the other three are still
    // listed below.
    EXPECT_EQ(texts("history.project").size(), 13);
    // Chip 0 stands for all, so project 3 is chip 4; the symbol marks it as the one in focus.
    EXPECT_EQ(view.items("history.project")[4]->property("symbol"), "scope");
    EXPECT_EQ(listed().size(), 15);
}

struct ConversationPage : testing::Test {
    ConversationPage() {
        Settings::shared().setLocaleID("en-US");
        model.addActions(&actions);
        model.notch().open(NotchPage::conversation);
    }

    /// User and agent take turns.
    void show(int count, bool loading = false) {
        // Odd numbers are the user's messages and even ones the agent's answers, which decides the
        // kind of item that shows an entry.
        QList<SessionEntry> entries;
        for (int number = 1; number <= count; ++number)
            entries +=
                SessionEntry{number % 2 ? SessionEntry::Kind::user : SessionEntry::Kind::assistant,
                             QString("entry %1").arg(number)};
        show(entries, loading);
    }
    void show(const QList<SessionEntry> &entries, bool loading = false) {
        model.jobs().setConversation(
            OpenConversation{session("1", "/p/orto", 60), "a", entries, loading});
        settle();
    }
    void settle() {
        // Three rounds of 100 ms, each with a draw, so that what one draw lays out can take effect
        // in the next.
        for (int frame = 0; frame < 3; ++frame) {
            time.pass(100ms);
            view.draw();
        }
    }
    /// Where the entry with this text stands on the page; absent when no item shows it.
    std::optional<double> place(const QString &text) {
        // Measures the lower edge of the item, to be compared with bottom(). The whole text must
        // match, so a message that is shown shortened is not found.
        for (const char *name : {"entry.message", "entry.answer"})
            for (QQuickItem *item : view.items(name))
                if (item->property("text") == text)
                    return item->mapToItem(&view.root(), QPointF(0, item->height())).y();
        return {};
    }
    QQuickItem &list() { return view.item("conversation.entries"); }
    // Comparable with place() as long as the list's parent begins at the top of the page.
    double bottom() { return list().y() + list().height(); }

    HandMovedTime time;
    ShownView view{"ConversationPage { width: 584; height: 400 }"};
    AppModel &model = view.model;
    AskedActions actions;
};

TEST_F(ConversationPage, BeginsAtItsEndAndShowsEarlierEntriesOnDemand) {
    EXPECT_FALSE(view.root().isVisible());
    // Empty braces choose the overload with a count, here 0, and so give a conversation without
    // entries.
    show({}, true);
    EXPECT_TRUE(view.root().isVisible());
    EXPECT_EQ(view.item("conversation.status").property("text"), "Reading the conversation…");
    show({});
    EXPECT_EQ(view.item("conversation.status").property("text"),
              "This session has no messages to show.");

    show(5);
    EXPECT_LT(place("entry 1").value(), 80) << "few entries stand at the top";
    QStringList read;
    for (QQuickItem *message : view.items("entry.message"))
        read += message->property("text").toString();
    EXPECT_EQ(read, QStringList({"entry 1", "entry 3", "entry 5"})) << "to screen readers";
    EXPECT_FALSE(view.item("conversation.earlier").isVisible());

    // One more than the 120 entries shown at first, so exactly one is held back.
    show(121);
    EXPECT_NEAR(place("entry 121").value(), bottom(), 10);
    // The content of a list need not begin at 0, so its top is wherever originY says.
    list().setProperty("contentY", list().property("originY"));
    settle();
    QQuickItem &earlier = view.item("conversation.earlier");
    EXPECT_EQ(earlier.property("text"), "1 earlier messages");
    // Entry 2 is the earliest one shown. Entry 1 is about to come in above it and must not push it
    // down.
    const double before = place("entry 2").value();
    view.tap(earlier);
    settle();
    EXPECT_NEAR(place("entry 2").value(), before, 1) << "what one reads stays where it is";
    EXPECT_TRUE(place("entry 1"));
}

TEST_F(ConversationPage, TheEndStaysWhileTheRestIsRead) {
    show(200);
    const QList<SessionEntry> all = model.jobs().conversation()->entries;
    show({});
    // The last 50 entries come first, as if the rest were still being read.
    show(all.last(50), true);
    EXPECT_NEAR(place("entry 200").value(), bottom(), 10);
    // Scrolled up a little, the list no longer rests at its end, so the full set must keep the
    // reading place, not the end.
    list().setProperty("contentY", list().property("contentY").toDouble() - 100);
    settle();
    const double before = place("entry 196").value();
    show(all);
    EXPECT_NEAR(place("entry 196").value(), before, 1);
}

TEST_F(ConversationPage, LongMessagesAndToolsOpen) {
    using enum SessionEntry::Kind;
    const QString text = QString("line\n").repeated(30).trimmed();
    show({{user, text}, {tools, {}, {{"Read", "a.txt"}, {"Edit", "a.txt"}, {"Read", "b.txt"}}}});
    // The message is folded, so no item carries its whole text.
    EXPECT_FALSE(place(text));
    view.tap(view.item("entry.tools"));
    settle();
    EXPECT_EQ(view.items("run.tool").size(), 3);
    QQuickItem &message = view.item("entry.message");
    // The second tap must not fold the message again.
    for (int tap = 0; tap < 2; ++tap)
        view.tap(message, {5, 5});
    settle();
    EXPECT_GT(view.item("entry.message").height(), 300);

    EXPECT_EQ(toolsSummary({{"Read"}, {"Edit"}, {"Read"}}), "3 tools · Read, Edit");
    // All six calls are counted, but each name is given once, in order of first use, and only the
    // first four: Write is left out.
    EXPECT_EQ(toolsSummary({{"Bash"}, {"Read"}, {"Grep"}, {"Edit"}, {"Write"}, {"Bash"}}),
              "6 tools · Bash, Read, Grep, Edit");
    EXPECT_EQ(toolsSummary({{"Task"}}), "1 tool · Task");
}

TEST_F(ConversationPage, GoesOnInThreeWays) {
    show(3);
    view.tap(view.item("conversation.voiceChip"));
    view.tap(view.item("conversation.terminalChip"));
    view.tap(view.item("conversation.typeChip"));
    EXPECT_TRUE(model.notch().takesTyping());
    view.tap(view.item("conversation.sendChip"));
    // Sending an empty field keeps it open, unlike a send with words, which closes it.
    EXPECT_TRUE(model.notch().composing()) << "there is nothing to send";
    view.item("conversation.field").setProperty("text", "  go on ");
    view.tap(view.item("conversation.sendChip"));
    EXPECT_FALSE(model.notch().composing());
    EXPECT_EQ(actions.asked, QStringList({"continue by voice", "terminal", "continue: go on"}));

    view.tap(view.item("conversation.typeChip"));
    // What was sent before must not come back when the field is opened again.
    EXPECT_EQ(view.item("conversation.field").property("text"), "");
    view.tap(view.item("conversation.closeField"));
    EXPECT_FALSE(model.notch().composing());
}

} // namespace
