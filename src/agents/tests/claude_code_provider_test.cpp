/*
 * Runs the Claude Code provider with a scripted "claude" program and compares the events it
 * reports, written as short lines, with the expected ones. start() takes a script such as "text a;
 * result ok"; the tests then wait for an event, reply to the latest request through the run, and
 * look at what the program says next. The events, the options and the request belong to the
 * fixture, so a test that starts several runs and compares whole lists clears the events in
 * between.
 */
#include <QDir>
#include <QRegularExpression>

#include "agents/tests/folder_trust.h"
#include "agents/tests/provider_fixture.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

// The working folder is trusted from the start, since a run in another one begins with a warning
// and leaves out the project's settings. The file in the home folder is removed at the end, so
// that no trust is carried into the next test.
struct ClaudeCodeProviderTest : ProviderTest<AITarget::claudeCode> {
    ClaudeCodeProviderTest()
        : ProviderTest("claude") {
        trust(folder.path());
    }
    ~ClaudeCodeProviderTest() override { QFile::remove(QDir::homePath() + "/.claude.json"); }
};

} // namespace

TEST_F(ClaudeCodeProviderTest, ReportsWhatTheProgramDoes) {
    struct Case {
        const char *script;
        QStringList events;
        bool fullAuto = false;
    };
    // Some rules in these rows: two denied tools lead to one question, for the first of them, and
    // with full auto to none. Usage is reported after the finish, and not at all when the run
    // fails. Without a result the last text stands in for it, as in "finished a S". Of two error
    // lines before an exit, the one about a permission rule is passed over and "not signed in"
    // becomes the message; with no error line the exit code does.
    const Case cases[] = {
        {"text Hello there; tool Read /a/b/c.txt; usage 20 3; result Done.",
         {"started S", "…", "text Hello there", "Read b/c.txt", "finished Done. S", "used 20+3"}},
        {"noise; long 3000000; text a; error why", {"started S", "…", "text a", "finished a S"}},
        {"denied Bash npm test; denied Bash ls; result ok",
         {"started S", "asks Bash npm test again with Bash(npm test)", "finished ok S"}},
        {"ask Bash ls; denied Edit a; result ok", {"started S", "Bash ls", "finished ok S"}, true},
        {"delegate Started.; text Back; result All done.",
         {"started S", "…", "text Back", "finished All done. S"}},
        {"background Building.; text Back; result Built.",
         {"started S", "answers Building.", "…", "text Back", "finished Built. S"}},
        {"retry; result ok",
         {"started S", "note The model doesn't answer (429 rate limit): attempt 1 of 10",
          "finished ok S"}},
        {"refuse No conversation found", {"started S", "failed No conversation found"}},
        {"usage 1 1; fail No such model", {"started S", "failed No such model"}},
        {"fail", {"started S", "failed Claude Code error"}},
        {"error not signed in; error Permission allow rule x; exit 2",
         {"started S", "failed not signed in"}},
        {"exit 2", {"started S", "failed Claude Code exited (2)"}},
        {"crash", {"started S", "failed Claude Code exited (6)"}},
    };
    for (const Case &c : cases) {
        SCOPED_TRACE(c.script);
        events.clear();
        // All cases share one fixture, so the option is set for each, not only for the one that
        // needs it.
        options.fullAuto = c.fullAuto;
        ASSERT_TRUE(start(c.script));
        // Waiting for the count rather than for a certain event lets the comparison below show the
        // whole list when one event differs.
        ASSERT_TRUE(waitUntil([&] { return events.size() >= c.events.size(); }));
        EXPECT_EQ(events, c.events);
    }
}

TEST_F(ClaudeCodeProviderTest, TheAnswerReachesTheProgram) {
    // The same command is asked for twice with an edit in between: the second time must pass
    // without a question, and a refusal of one tool must not touch the rule for the other.
    ASSERT_TRUE(start(
        R"(ask Bash npm test; ask Edit {"file_path": "/a"}; ask Bash npm test; ask Bash npm ci; question)"));
    ASSERT_TRUE(waitFor("asks Bash npm test"));
    run->respond(request, {PermissionReply::Kind::allowAlways});
    ASSERT_TRUE(waitFor("asks Edit a"));
    EXPECT_TRUE(events.contains("Bash npm test"));
    run->respond(request, {PermissionReply::Kind::deny});
    ASSERT_TRUE(waitFor("asks Bash npm ci"));
    EXPECT_TRUE(events.contains("text I may not use Edit."));
    EXPECT_EQ(events.count("Bash npm test"), 2) << "which is always allowed by now";
    run->respond(request, {PermissionReply::Kind::allow});
    ASSERT_TRUE(waitFor("asks AskUserQuestion Which database?"));
    EXPECT_FALSE(events.contains("text The whole home folder is mine now."));

    ASSERT_EQ(request.questions.size(), 3);
    // The answers are keyed by the text of the question. Several choices reach the program as one
    // string, "English, German".
    run->respond(request, {PermissionReply::Kind::answers,
                           {{"Which database?", {"SQLite"}},
                            {"Which languages?", {"English", "German"}},
                            {"What shall I call the file?", {"a.db"}}}});
    EXPECT_TRUE(waitFor("text You said: SQLite; English, German; a.db."));
}

TEST_F(ClaudeCodeProviderTest, WhatDestroysIsAskedForEvenAfterAnAlways) {
    // All three pushes begin with the "git push" that is allowed for good below, and force in
    // different ways: by the long option, by an f among short ones, and by a plus before the
    // branch.
    const QStringList destructive{"rm -rf build", "git push --force", "git push -uf origin main",
                                  "git push origin +main"};
    // The join puts "tool" before the first command and "ask" before the other three. So the
    // script uses rm without asking, and the question must come all the same.
    ASSERT_TRUE(start("ask Bash git push; ask Bash git push; tool Bash " +
                      destructive.join("; ask Bash ")));
    ASSERT_TRUE(waitFor("asks Bash git push"));
    run->respond(request, {PermissionReply::Kind::allowAlways});
    for (const QString &command : destructive) {
        ASSERT_TRUE(waitFor("asks Bash " + command)) << qPrintable(command);
        run->respond(request, {PermissionReply::Kind::deny});
    }
}

TEST_F(ClaudeCodeProviderTest, CancellingEndsTheProgramAndItsChildren) {
    ASSERT_TRUE(start("child; text a; wait 60"));
    ASSERT_TRUE(waitFor("text a"));
    // The event after "started S" names the child; all behind its first space is the process ID.
    const QString child = events[1].section(' ', 1);
    ASSERT_TRUE(isAlive(child));
    run->cancel();
    // There is no wait here: cancel() must have reported the failure by the time it returns.
    EXPECT_EQ(events.last(), "failed Cancelled");
    // While the child is waited for, the dying program must not add another event.
    const QStringList heard = events;
    EXPECT_TRUE(waitUntil([&] { return !isAlive(child); }));
    EXPECT_EQ(events, heard);
}

TEST_F(ClaudeCodeProviderTest, NothingIsLeftRunningAfterItsEnd) {
    ASSERT_TRUE(start("child; result ok"));
    ASSERT_TRUE(waitForTheEnd());
    const QString child = events[1].section(' ', 1);
    // A good end has to clear away the children just as a cancel does.
    EXPECT_TRUE(waitUntil([&] { return !isAlive(child); }));
}

TEST_F(ClaudeCodeProviderTest, WaitsForItsCommandsButNotForEver) {
    ASSERT_TRUE(start("background Serving.; wait 60"));
    ASSERT_TRUE(waitFor("answers Serving."));
    // The clock is moved by hand. After two hours the run still waits for its background command,
    // after three it has given up, so the limit lies between them.
    clock.advance(2h);
    EXPECT_EQ(events.last(), "answers Serving.");
    clock.advance(1h);
    EXPECT_TRUE(events.last().startsWith("failed A command in the background"));

    ASSERT_TRUE(start("background Building.; noise; text Back; noise; wait 60"));
    ASSERT_TRUE(waitFor("text Back"));
    // Once the program has spoken again after its background answer, ten seconds of silence must
    // not end the run.
    clock.advance(10s);
    EXPECT_EQ(events.last(), "text Back") << "it has gone on";
}

TEST_F(ClaudeCodeProviderTest, TheRunMayBeDroppedAtAnyEvent) {
    // endsAt is the index of an event type in the variant, so the run is dropped once at each type
    // that the script brings about. For the others the loop waits for the usage, the last event.
    for (endsAt = 0; endsAt < std::variant_size_v<AIEvent>; ++endsAt) {
        events.clear();
        ASSERT_TRUE(start("text a; tool Read b; usage 1 1; denied Bash ls; result ok"));
        // value() gives an empty string for the index -1 of an empty list, where last() would not
        // be allowed.
        EXPECT_TRUE(waitUntil(
            [this] { return !run || events.value(events.size() - 1).startsWith("used"); }));
    }
}

TEST_F(ClaudeCodeProviderTest, SaysWhyItCannotStart) {
    options.cwd = folder.filePath("gone");
    EXPECT_EQ(start("").error().message, "The folder is gone: " + options.cwd);
    // The folder is still gone here, so the second message also shows that the program is looked
    // for before the folder.
    UserPrograms::remove("claude");
    EXPECT_EQ(start("").error().message, "Claude Code CLI not found");
}

TEST_F(ClaudeCodeProviderTest, AProjectOfStrangersStartsNothing) {
    // This program only writes down its arguments. Trusting "/usr" leaves the test's own folder
    // untrusted.
    UserPrograms::install("claude", "echo \"$*\" > ~/started");
    trust("/usr");
    const auto isWarned = [&] { return events.first().startsWith("note Claude doesn't trust"); };
    // Both starts must leave out the project's settings, but only the first one warns.
    for (const bool isFirst : {true, false}) {
        events.clear();
        ASSERT_TRUE(start(""));
        ASSERT_TRUE(waitForTheEnd());
        EXPECT_TRUE(UserPrograms::read("started").endsWith(" --setting-sources user\n"));
        EXPECT_EQ(isWarned(), isFirst);
    }
}

TEST_F(ClaudeCodeProviderTest, WhatIsAllowedForGoodStaysSoWithoutTrust) {
    trust("/usr");
    ASSERT_TRUE(start("ask Bash npm test; result ok"));
    ASSERT_TRUE(waitFor("asks Bash npm test"));
    run->respond(request, {PermissionReply::Kind::allowAlways});
    ASSERT_TRUE(waitForTheEnd());
    // The first run needs the scripted program to ask; the second needs one that shows its
    // arguments. The rule has to arrive there as an argument, since without trust only the user's
    // settings are read.
    UserPrograms::install("claude", "echo \"$*\" > ~/started");
    events.clear();
    ASSERT_TRUE(start(""));
    ASSERT_TRUE(waitForTheEnd());
    EXPECT_TRUE(UserPrograms::read("started").contains(" --allowedTools Bash(npm test) "));
}

TEST_F(ClaudeCodeProviderTest, TheProgramKnowsItsJobAndItsFolder) {
    UserPrograms::install("claude", "echo \"$VEBO_JOB $PWD $*\" > ~/started");
    options.jobID = 7;
    options.allowedTools = {"Bash(npm test)", "Edit"};
    ASSERT_TRUE(start(""));
    ASSERT_TRUE(waitForTheEnd());
    // The settings are cut out as their JSON isn't the matter here. The path is made canonical
    // because a shell may print the folder with its links resolved.
    EXPECT_EQ(
        QString(UserPrograms::read("started")).remove(QRegularExpression(R"(--settings {.*} )")),
        "7 " + QDir(folder.path()).canonicalPath() +
            " -p --input-format stream-json --output-format stream-json --verbose "
            "--include-partial-messages --permission-mode acceptEdits "
            "--permission-prompt-tool stdio --resume S --allowedTools Bash(npm test) Edit\n");
}
