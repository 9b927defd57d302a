/*
 * Puts a script in the place of the terminal and compares what a command would have shown in it.
 */
#include "platform/linux/xdg/terminal.h"

#include <QDir>

#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;

TEST(Terminal, RunsACommandAsItStandsAndStaysOpenWhenItFails) {
    // Drops the option before the command and runs the rest. The output gets its final name only
    // when complete, so the waiting test never reads half of it.
    UserPrograms::install("x-terminal-emulator",
                          R"(shift; "$@" </dev/null >"$HOME/part"; mv "$HOME/part" "$HOME/shown")");
    const QString folder = QDir::homePath() + "/it's $(a) folder";
    QDir().mkpath(folder);
    const auto shown = [](const QString &place, const char *script) {
        // The last argument becomes the script's `$0` and must arrive unexpanded.
        EXPECT_TRUE(runTask(startInTerminal(place, {"sh", "-c", script, "a; $(b) \"c"})));
        EXPECT_TRUE(waitUntil([] { return QDir::home().exists("shown"); }));
        const QString text = QString::fromUtf8(UserPrograms::read("shown"));
        QDir::home().remove("shown");
        return text;
    };
    EXPECT_EQ(shown(folder, R"(echo "$PWD $0")"), folder + " a; $(b) \"c\n");
    EXPECT_EQ(shown(folder, "false"), "\nPress Enter to close.");
    // In a folder that is gone the command must not run at all.
    EXPECT_EQ(shown(folder + "/gone", "echo ran"), "\nPress Enter to close.");
}
