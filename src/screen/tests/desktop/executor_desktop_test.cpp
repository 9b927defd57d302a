/*
 * Drives a real form and real terminals through the executor and compares its outcomes with what
 * the programs say they received. Each call of perform first shows the gate a fresh picture and
 * scan, then lets the executor act on them, so targets are numbered as in that scan. The input
 * guard is shared by the gate and the tests: once the user has taken over, actions fail. The last
 * tests ask who reads a terminal's lines and what counts as the user's own input.
 */
#include "screen/operate/executor.h"

#include <gtest/gtest.h>

#include "platform/hot_key.h"
#include "platform/screen_capture.h"
#include "platform/terminal_prompt.h"
#include "screen/operate/input_guard.h"
#include "screen/perceive/screen_stream.h"
#include "screen/tests/real_screen.h"
#include "testing/desktop_user.h"

namespace vebo {
namespace {

using enum StepOutcome::Kind;

// Blocks until the program has ended, or for the 30 seconds that waitForFinished allows by
// default. A program that can't start gives an empty result, which the caller has to check.
QByteArray output(const QString &program, const QStringList &arguments) {
    QProcess process;
    process.start(program, arguments);
    process.waitForFinished();
    return process.readAll();
}

class ExecutorDesktopTest : public testing::Test, public RealScreen {
protected:
    ExecutorDesktopTest() { stream.start(display.center()); }

    // Grabs and scans anew on each call, because the action before may have moved or opened
    // something. Text read from pixels isn't merged in, hence the empty list. What the outcome
    // holds besides its kind is dropped.
    StepOutcome::Kind perform(const ComputerAction &action) {
        SeenScreen screen(desktop);
        screen.setPicture(runTask(desktop.capture->grab(display)).value(), display);
        const UIScan found = scan();
        gate.show(screen, {.display = display,
                           .elements = ScreenLook::merge(found.map.controls, {}, display),
                           .shown = found.shown});
        return runTask(executor.perform(action)).kind;
    }
    // The elements of the form, after the title of its menu.
    static constexpr int send = 4;

    ScreenStream stream{clock, desktop};
    InputGuard guard{clock, *desktop.inputWatch};
    ActionGate gate{clock, eyes, guard, [] {}};
    Executor executor{clock, eyes, stream, gate};
};

TEST_F(ExecutorDesktopTest, TypesAnyTextClicksAndLeavesTheLayoutAsItWas) {
    ASSERT_TRUE(startForm());
    // Dumps the keymap of the X server as text, so that two dumps can be compared byte by byte.
    const auto layout = [] { return output("xkbcomp", {qgetenv("DISPLAY").constData(), "-"}); };
    const QByteArray before = layout();
    ASSERT_FALSE(before.isEmpty());
    bool wasStopped = false;
    // Holds Escape as a hot key during the test: the Escape that the executor sends has to reach
    // the form without setting this off.
    const auto escape = HotKey::take({{Qt::Key_Escape}}, [&] { wasStopped = true; });

    EXPECT_EQ(perform(act::Type{"Perché 你好 😀 A!"}), changed);
    EXPECT_TRUE(reports("name: Perché 你好 😀 A!"));
    perform(act::Point{.target = send});
    EXPECT_TRUE(reports("send"));
    perform(act::Key{Qt::Key_Escape});
    EXPECT_TRUE(reports("escape"));
    // The path matches in spite of its lower case and its three dots: the form's own names are
    // "File" and "PDF…".
    perform(act::Menu{{"file", "Export", "pdf..."}});
    EXPECT_TRUE(reports("pdf"));
    // A path that breaks off has to close the menu that it opened. Save then has no frame again,
    // which the next check relies on.
    EXPECT_EQ(perform(act::Menu{{"File", "Burn"}}), failed);
    EXPECT_FALSE(control("Save").frame) << "in a menu that is open";

    EXPECT_FALSE(wasStopped || guard.trip());
    // Waits, since the layout may be put back only some time after the last key.
    EXPECT_TRUE(waitUntil([&] { return layout() == before; }));
}

TEST_F(ExecutorDesktopTest, LeavesAnOpenMenuBeforeItTypes) {
    ASSERT_TRUE(startForm());
    // This path ends at a submenu, so the menu stays open. A bare P could choose PDF in it, so the
    // key is refused, while typing leaves the menu first and reaches the field.
    perform(act::Menu{{"File", "Export"}});
    EXPECT_EQ(perform(act::Key{Qt::Key_P}), failed);
    EXPECT_EQ(perform(act::Type{"p"}), changed);
    EXPECT_TRUE(reports("name: p"));
    EXPECT_FALSE(reported().contains("pdf"));
}

TEST_F(ExecutorDesktopTest, TypesNothingWhereTextDoesNotGo) {
    ASSERT_TRUE(startForm());
    // The click leaves the keyboard with a button, which takes no text.
    perform(act::Point{.target = send});
    ASSERT_TRUE(reports("send"));
    EXPECT_EQ(perform(act::Type{"p"}), failed);
}

TEST_F(ExecutorDesktopTest, PastesLongTextAndGivesTheClipboardBack) {
    ASSERT_TRUE(startForm());
    desktop.text->put({{"text/plain", "mine"}});
    const QString text(41, 'x');
    perform(act::Type{text});
    ASSERT_TRUE(reports("name: " + text));
    // One report for all 41 letters: they came in a single change, not key by key.
    EXPECT_EQ(reported().size(), 1);
    EXPECT_EQ(runTask(desktop.text->clipboardText()), "mine") << "which the next paste is for";
    perform(act::Key{Qt::CTRL | Qt::Key_V});
    EXPECT_TRUE(reports("name: " + text + "mine"));
}

TEST_F(ExecutorDesktopTest, NeverTypesIntoAPasswordField) {
    ASSERT_TRUE(startForm());
    // The tab moves on from the name to the password, so "anna" arrives and the rest is held back.
    // The keyboard then stays in that field, where the next two calls are blocked from the start.
    EXPECT_EQ(perform(act::Type{"anna\tsecret"}), blocked);
    EXPECT_EQ(perform(act::Type{"secret"}), blocked);
    EXPECT_EQ(perform(act::Key{Qt::Key_S}), blocked);
    perform(act::Point{.target = send});
    ASSERT_TRUE(reports("send"));
    EXPECT_TRUE(reported().contains("name: anna") && !reported().contains("password"));
}

TEST_F(ExecutorDesktopTest, StopsTypingWhenAnotherFieldTakesTheKeyboard) {
    ASSERT_TRUE(startForm());
    EXPECT_EQ(perform(act::Type{"next to the old bridge"}), failed);
    // Up to two letters may land in the other field, as they were sent before the change was
    // noticed.
    EXPECT_LE(reported().count("password"), 2) << "what was on its way";
}

TEST_F(ExecutorDesktopTest, KnowsWhenATerminalAsksForAPassword) {
    const auto asks = [&] { return runTask(asksForPassword(program.processId())); };
    // The first read echoes and the second, with -s, does not. The pty turns the line's end into
    // "\r\n", hence the "\r" below.
    program.start("python3",
                  {"-c", "import pty; pty.spawn(['bash', '-c', 'echo one; read; read -s'])"});
    ASSERT_TRUE(reports("one\r"));
    EXPECT_FALSE(asks());
    program.write("\n");
    EXPECT_TRUE(waitUntil(asks));
}

TEST_F(ExecutorDesktopTest, KnowsWhoGetsTheLinesOfATerminal) {
    // True where a program other than a waiting shell gets the lines: a script that reads, or cat.
    const std::pair<const char *, bool> cases[] = {
        {"'bash', '--norc'", false},
        {"'bash', '--rcfile', '/dev/null'", false},
        {"'bash', '-c', 'read; true'", true},
        {"'cat'", true},
    };
    for (const auto &[command, expected] : cases) {
        QProcess terminal;
        terminal.start("python3", {"-c", QString("import pty; pty.spawn([%1])").arg(command)});
        const auto runs = [&] { return runTask(runsTerminal(terminal.processId())); };
        EXPECT_TRUE(waitUntil(runs));
        // Asked repeatedly, as the program inside the pty needs a moment to start.
        EXPECT_TRUE(waitUntil([&] {
            return runTask(takesLines(terminal.processId())) == expected;
        })) << command;
        terminal.kill();
        terminal.waitForFinished();
    }
}

TEST_F(ExecutorDesktopTest, TheUsersOwnMouseAndKeysAreATakeover) {
    DesktopUser user;
    const auto trips = [&](UserInput::Kind kind) {
        const bool hasTripped = waitUntil([&] { return guard.trip().has_value(); });
        return hasTripped && guard.trip()->kind == kind;
    };
    // Shift alone, a push of 5 pixels (3 across, 4 down) and a jump with a click must not trip the
    // guard. The push of 30 does, and its distance of exactly 30 shows that none of the earlier
    // movement was added.
    user.press({"Shift_L"});
    user.pushMouse({3, 4});
    user.click({900, 700}); // as a program would
    user.pushMouse({0, 30});
    ASSERT_TRUE(trips(UserInput::Kind::move));
    EXPECT_EQ(guard.trip()->distance, 30);
    guard.rearm();
    user.press({"a"});
    EXPECT_TRUE(trips(UserInput::Kind::key));

    // Drops what the user's window has received so far, so that the check below is about perform
    // alone. The guard hasn't been rearmed since the key, so the click must not arrive.
    user.received();
    EXPECT_EQ(perform(act::Point{.target = QPointF(500, 500)}), failed);
    EXPECT_TRUE(user.received().isEmpty());
}

} // namespace
} // namespace vebo
