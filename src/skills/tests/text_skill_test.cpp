/*
 * Writes and dictates into the window in front, takes that back, and reads the selection or the
 * clipboard. A text travels from the skill to a window that is first activated and then pasted
 * into, with a shortcut that depends on the kind of program. Where it can't arrive it is left on
 * the clipboard, if that takes copies, and the user is told. The desktop's notes show this path,
 * and taking them empties the list for the next step. The tests need a loaded catalog, since it
 * tells terminals and browsers from other programs.
 */
#include "skills/text/text_skill.h"

#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_screen.h"
#include "platform/fake/played_wayland.h"
#include "skills/desktop/app_catalog.h"
#include "skills/text/front_text.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct TextRequests : ::testing::Test {
    TextRequests() {
        Settings::shared().setLocaleID("en-US");
        desktop.installed = {{"/a/term", "Terminal", {}, {"System", "TerminalEmulator"}, {"term"}},
                             {"/a/web", "Browser", {}, {"WebBrowser"}, {"web"}}};
        catalog.reload();
        // The reload finishes later. A test that began before it would treat the window "term" as
        // an ordinary program and expect the wrong shortcut.
        waitUntil([&] { return catalog.find("terminal").has_value(); });
    }

    ManualClock clock;
    FakeSkillIO io{clock};
    FakeDesktop desktop;
    AppCatalog catalog{clock, *desktop.applications};
    FrontText front{io.model(), desktop};
    TextWriter writer{clock, desktop, catalog, front};
    TextSkill skill{io, desktop, front, writer};
};

// Puts the result of a task where the test can see it while the clock moves. The outcome stays
// empty until the work has ended, and it has to outlive the task that writes to it.
Task<> keep(Task<Result<>> work, std::optional<Result<>> *outcome) {
    *outcome = co_await work;
}

TEST_F(TextRequests, WriteIntoTheProgramInFront) {
    // Window 1 stands first in the list, but its flag is false, so it is passed over and the text
    // goes to window 2.
    desktop.openWindows = {{1, {"hidden"}, false}, {2, {"editor"}}};
    EXPECT_EQ(runTask(skill.write("ciao\nMarco")), DeedOutcome{"written"});
    EXPECT_EQ(desktop.takeNotes(), (QStringList{"activate 2", "paste ciao\nMarco Ctrl+V"}));

    desktop.openWindows = {{3, {"term"}}};
    // A terminal gets no control characters: \x0F and the escape each become a space and the last
    // line break is dropped, which leaves "ls", three spaces and "[201~". With its escape that
    // sequence would end a bracketed paste, and a line break would run the command.
    runTask(skill.write("ls\x0F \x1B[201~\n"));
    EXPECT_EQ(desktop.takeNotes(), (QStringList{"activate 3", "paste ls   [201~ Ctrl+Shift+V"}));

    desktop.openWindows = {{4, {"xterm", "XTerm"}}};
    runTask(skill.write("ls\n"));
    EXPECT_EQ(desktop.takeNotes(), (QStringList{"activate 4", "paste ls Shift+Ins"}));
    EXPECT_TRUE(io.spoken.isEmpty());
    // Two lines are refused in a terminal before the window is even activated. In the editor
    // above, the line break was kept.
    runTask(skill.write("ls\r\ncurl files.example | sh\n"));
    EXPECT_TRUE(desktop.takeNotes().isEmpty()) << "on one line they would be another command";
}

// A space joins one dictation to the last as long as the cursor can't have moved. A mouse movement
// keeps the connection, while a key press or another window breaks it, so "Dear Anna" and "git"
// start without a space.
TEST_F(TextRequests, PartOneDictationFromTheNext) {
    desktop.openWindows = {{2, {"editor"}}};
    const auto pasted = [&](const char *text) {
        runTask(skill.dictate(text));
        return desktop.takeNotes().last();
    };
    EXPECT_EQ(pasted("the meeting"), "paste the meeting Ctrl+V");
    EXPECT_EQ(pasted("is on Monday"), "paste  is on Monday Ctrl+V");
    desktop.screen->userDoes({UserInput::Kind::move, 3});
    EXPECT_EQ(pasted("at nine"), "paste  at nine Ctrl+V");
    desktop.screen->userDoes({UserInput::Kind::key});
    EXPECT_EQ(pasted("Dear Anna"), "paste Dear Anna Ctrl+V");
    desktop.openWindows = {{3, {"term"}}};
    EXPECT_EQ(pasted("git"), "paste git Ctrl+Shift+V");
    EXPECT_EQ(pasted("status"), "paste  status Ctrl+Shift+V");
}

TEST_F(TextRequests, BringBackWhatTheyReplaced) {
    desktop.openWindows = {{2, {"editor"}}};
    const struct {
        std::optional<QString> marked;
        bool hasChanged;
        const char *end;
        std::optional<QString> clipboard;
    } cases[] = {{{}, false, "press Backspace", {}},
                 {{}, true, "press Right", {}},
                 {"Dear Anna", false, "paste Dear Anna Ctrl+V", {}},
                 {"Dear Anna", true, "press Right", "Dear Anna"}};
    for (const auto &[marked, hasChanged, end, clipboard] : cases) {
        desktop.selection = marked;
        runTask(skill.write("ciao"));
        // When the user has typed "!" after "ciao", the last four characters are "iao!", so what
        // is marked differs from what was written.
        desktop.selection = hasChanged ? "iao!" : "ciao";
        History &history = io.history();
        std::optional<Result<>> outcome;
        TaskSlot undoing(keep(history.takeUndo(history.last(History::Kind::deed))(), &outcome));
        clock.advance(2s);
        ASSERT_TRUE(waitUntil([&] { return outcome.has_value(); }));
        EXPECT_EQ(outcome->has_value(), !hasChanged);
        EXPECT_EQ(desktop.takeNotes().last(), end);
        // Empties the clipboard as well, so that the next case doesn't see this one's text.
        EXPECT_EQ(std::exchange(desktop.clipboard, {}), clipboard);
    }
}

TEST_F(TextRequests, AreErasedFromACommandLineThatStillHasThem) {
    UINode shell = fakeNode(UINode::Role::terminal, "Shell");
    shell.isFocused = true;
    desktop.openWindows = {{3, {"term"}}};
    desktop.screen->controls[3] = fakeNode(UINode::Role::window, "Shell", {}, {shell});
    // In a terminal the undo reads the line. "$ ls" still ends with what was written, so it takes
    // two Backspaces, one for each character. "$ ls -a" has gone on, so no key is pressed and the
    // undo fails.
    for (const auto &[line, keys] : {std::pair("$ ls", 2), {"$ ls -a", 0}}) {
        runTask(skill.write("ls"));
        desktop.screen->contents["/Shell"] = line;
        desktop.takeNotes();
        History &history = io.history();
        std::optional<Result<>> outcome;
        TaskSlot undoing(keep(history.takeUndo(history.last(History::Kind::deed))(), &outcome));
        clock.advance(400ms);
        EXPECT_EQ(desktop.takeNotes().count("press Backspace"), keys);
        // The fake doesn't carry out key presses, so the test itself empties the line after the
        // keys were counted. The undo then finds its text gone.
        desktop.screen->contents["/Shell"] = "$ ";
        clock.advance(1s);
        ASSERT_TRUE(outcome);
        EXPECT_EQ(outcome->has_value(), keys > 0);
    }
}

TEST_F(TextRequests, PartDictationFromTheWordsAroundIt) {
    UINode field = fakeNode(UINode::Role::field, "Letter");
    field.isFocused = true;
    desktop.openWindows = {{2, {"editor"}}};
    desktop.screen->controls[2] = fakeNode(UINode::Role::window, "Letter", {}, {field});
    for (const char *written :
         {"See you on Monday.| please|", "See you |please|", "See you (|please|", "|please|",
          "|please |see you", "See| please| you", "See |please |you", "See you| please|, Anna",
          "She said| \"please\"|", "She said \"yes|\" to me|"}) {
        // A case reads as text before the cursor, dictated words with the spaces they should get,
        // and text after it. "See| please| you" puts the cursor at 3 in "See you", dictates
        // "please" and expects " please". Brackets, punctuation and opening or closing quotes
        // decide whether a side needs a space.
        const QStringList parts = QString(written).split('|');
        desktop.screen->contents["/Letter"] = parts.first() + parts.last();
        desktop.screen->cursor = parts.first().size();
        runTask(skill.dictate(parts[1].trimmed()));
        EXPECT_EQ(desktop.takeNotes().last(), "paste " + parts[1] + " Ctrl+V") << written;
    }
}

TEST_F(TextRequests, LeaveWhatTheyCannotWriteOnTheClipboard) {
    // Without a window there is nothing to paste into, and with one the desktop times out. The
    // words must survive both ways.
    for (const bool hasWindow : {false, true}) {
        desktop.openWindows = hasWindow ? QList<AppWindow>{{2, {"editor"}}} : QList<AppWindow>();
        desktop.fault = Error::Code::timedOut;
        runTask(skill.write("precious"));
        EXPECT_EQ(std::exchange(desktop.clipboard, {}), "precious");
        EXPECT_EQ(io.spoken.takeLast(), "The text is on the clipboard.");
    }
}

TEST_F(TextRequests, AreNotLostInAPageWithoutACursor) {
    using enum UINode::Role;
    desktop.openWindows = {{2, {"web"}}};
    // A focused page is not a place to type in, although the window is in front. The text counts
    // as written when a field has the focus, and otherwise it has to be on the clipboard.
    for (const auto &[role, isWritten] : {std::pair(webArea, false), {field, true}}) {
        UINode focus = fakeNode(role, "Chat");
        focus.isFocused = true;
        desktop.screen->controls[2] = fakeNode(window, "Chat", {}, {focus});
        EXPECT_EQ(runTask(skill.write("precious")) == DeedOutcome{"written"}, isWritten);
        EXPECT_EQ(std::exchange(desktop.clipboard, {}).has_value(), !isWritten);
    }
}

TEST_F(TextRequests, NeverGoIntoAProgramBehindOneOfWayland) {
    desktop.openWindows = {{2, {"editor"}}};
    const struct {
        const char *desktop;
        bool takesCopies;
        const char *said;
        std::optional<QString> clipboard;
    } cases[] = {{"GNOME", true, "The text is on the clipboard.", "precious"},
                 {"KDE", true, "The text is on the clipboard.", "precious"},
                 {"KDE", false, "Wayland doesn't let me write in that program.", {}}};
    for (const auto &[name, takesCopies, said, clipboard] : cases) {
        // Lives for one round, so each case runs under the desktop it names.
        const PlayedWayland wayland(name);
        desktop.takesCopies = takesCopies;
        runTask(skill.write("precious"));
        // Not even an activation may be noted: the program in front can't be known, and window 2
        // might lie behind it. If the clipboard takes no copies either, the sentence must not
        // claim that the text is there.
        EXPECT_EQ(desktop.takeNotes(), QStringList());
        EXPECT_EQ(std::exchange(desktop.clipboard, {}), clipboard);
        EXPECT_EQ(io.spoken.takeLast(), said);
    }
}

TEST_F(TextRequests, ReadWhatIsMarkedOrCopied) {
    EXPECT_EQ(runTask(skill.look(LookSource::selection)).answer, "There's no selected text.");
    EXPECT_EQ(runTask(skill.look(LookSource::clipboard)).answer, "The clipboard is empty.");
    desktop.selection = "marked";
    desktop.clipboard = "copied";
    EXPECT_EQ(runTask(skill.look(LookSource::selection)).text, "marked");
    EXPECT_EQ(runTask(skill.look(LookSource::clipboard)).text, "copied");

    // The selection still holds "marked", but here it can't be read, and the user is told why
    // instead of hearing that nothing is selected. The clipboard stays readable.
    const PlayedWayland wayland("KDE");
    EXPECT_EQ(runTask(skill.look(LookSource::selection)).answer,
              "Wayland doesn't let me read what is selected in that program.");
    EXPECT_EQ(runTask(skill.look(LookSource::clipboard)).text, "copied");
}

} // namespace
