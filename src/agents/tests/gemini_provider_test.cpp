#include <QDir>

#include "agents/tests/provider_fixture.h"

using namespace vebo;

namespace {

struct GeminiProviderTest : ProviderTest<AITarget::gemini> {
    GeminiProviderTest()
        : ProviderTest("gemini") {}
};

} // namespace

TEST_F(GeminiProviderTest, ReportsWhatTheProgramDoes) {
    // A path is shortened to its last two parts, while a shell command, a search pattern and the
    // prompt of a fetch are shown as they are; an unknown tool appears with its name and nothing
    // after it. A program that ends without a result has failed even with exit code 0, and a
    // message it has printed is preferred to the code.
    const std::pair<const char *, QStringList> cases[] = {
        {"noise; text Hello there; note Slow; usage 120 30",
         {"started S", "…", "note Slow", "used 120+30", "finished - S"}},
        {R"(tool run_shell_command {"command": "ls /a/b/c"}
            tool read_file {"absolute_path": "/a/b/c"}
            tool grep_search {"pattern": "one", "dir_path": "src"}
            tool list_directory {"dir_path": "/a/b/c"}
            tool web_fetch {"prompt": "Read http://example.org/a/b"}
            tool other)",
         {"started S", "Shell ls /a/b/c", "tool ends", "Read b/c", "tool ends", "Grep one",
          "tool ends", "Read b/c", "tool ends", "WebFetch Read http://example.org/a/b", "tool ends",
          "other ", "tool ends", "finished - S"}},
        {"usage 1 2; fail Bad thing", {"started S", "used 1+2", "failed Bad thing"}},
        {"error Please sign in; exit 41", {"started S", "failed Please sign in"}},
        {"exit 0", {"started S", "failed Gemini exited (0)"}},
    };
    for (const auto &[script, expected] : cases)
        EXPECT_EQ(eventsOf(script), expected) << script;
}

TEST_F(GeminiProviderTest, LeavesTrustToTheUserWhereAProjectHasSettings) {
    UserPrograms::installAgent("gemini", "FAKE_GEMINI_UNTRUSTED=1");
    // A job's worktree lies inside the project, so its settings are looked for in orto, and orto
    // is what the message names, not job-1.
    options.cwd = folder.filePath("orto/.vebo/worktrees/job-1");
    QDir().mkpath(options.cwd);
    EXPECT_EQ(eventsOf("note Slow"), QStringList({"started S", "note Slow", "finished - S"}));
    QDir().mkpath(folder.filePath("orto/.gemini")); // a sandbox may leave it there for a while
    EXPECT_EQ(eventsOf("note Slow"), QStringList({"started S", "note Slow", "finished - S"}));
    // Opening for writing creates the file, empty as it is. The folder alone changed nothing
    // above; with a file in it, the project counts as one that has settings.
    ASSERT_TRUE(QFile(folder.filePath("orto/.gemini/.env")).open(QFile::WriteOnly));
    EXPECT_EQ(eventsOf(""), QStringList{"failed It doesn't trust this folder yet: open “gemini” "
                                        "once in a terminal in orto."});
}

TEST_F(GeminiProviderTest, ItsShellCommandEndsWithTheJob) {
    ASSERT_TRUE(start("apart; note running; wait 60"));
    ASSERT_TRUE(waitFor("note running"));
    // The first event is the start. The second holds one word and then what isAlive() needs to
    // find the command.
    const QString command = events[1].section(' ', 1);
    ASSERT_TRUE(isAlive(command));
    run->cancel();
    runTask(run->ended());
    // Skips the start, the command and the note that were there before the cancellation.
    EXPECT_EQ(events.mid(3), QStringList{"failed Cancelled"});
    // The command may take a moment longer to disappear than the run takes to end.
    EXPECT_TRUE(waitUntil([&] { return !isAlive(command); }));
}
