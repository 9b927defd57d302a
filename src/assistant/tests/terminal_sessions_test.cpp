#include <QJsonArray>
#include <QProcess>

#include "assistant/tests/coding_jobs_fixture.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "testing/fake_ntfy.h"

using namespace vebo;

namespace {

QByteArray contentOf(const QString &path) {
    QFile file(path);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

/// Vebo, connected to a terminal whose hooks run as `claude` runs them.
struct TerminalTest : CodingJobsTest {
    const QDir folder{QDir::homePath() + "/.claude"};
    const QString settingsFile = folder.filePath("settings.json");
    std::list<QProcess> hooks;
    FakeNtfy phone;

    void SetUp() override {
        CodingJobsTest::SetUp();
        QDir(folder).removeRecursively();
        Settings::shared().setNtfyServer(phone.address());
        model.actions<HookActions>()->connectHooks();
        ASSERT_EQ(model.jobs().hookStatus(), "Connected");
    }
    void TearDown() override {
        Settings::shared().setExternalSessions(false);
        Settings::shared().setNtfyEnabled(false);
        assistant.reset();
        for (QProcess &hook : hooks)
            EXPECT_EQ(output(hook), "");
    }

    QProcess &run(const QString &event, QJsonObject document, const QString &session = "one") {
        document["hook_event_name"] = event;
        document["session_id"] = session;
        document["cwd"] = QDir::homePath() + "/Desktop/workspace/orto/src";
        const QJsonValue groups = QJsonDocument::fromJson(contentOf(settingsFile))["hooks"][event];
        QProcess &hook = hooks.emplace_back();
        hook.start("sh", {"-c", groups[0]["hooks"][0]["command"].toString()});
        hook.write(QJsonDocument(document).toJson());
        hook.closeWriteChannel();
        return hook;
    }
    /// What the agent gets from a hook that has ended.
    static QByteArray output(QProcess &hook) {
        EXPECT_TRUE(waitUntil([&] { return hook.state() == QProcess::NotRunning; }));
        EXPECT_EQ(hook.exitCode(), 0);
        return hook.readAll();
    }
    static QJsonValue decision(QProcess &hook) {
        return QJsonDocument::fromJson(output(hook))["hookSpecificOutput"]["decision"];
    }
    void tell(const QString &event, const QJsonObject &document = {},
              const QString &session = "one") {
        EXPECT_EQ(output(run(event, document, session)), "");
    }
    /// Returns when Vebo has the request.
    QProcess &ask(const QString &tool, const QJsonObject &input, const QString &session = "one") {
        const auto known = held();
        QProcess &hook =
            run("PermissionRequest", {{"tool_name", tool}, {"tool_input", input}}, session);
        EXPECT_TRUE(waitUntil([&] { return held() > known; }));
        return hook;
    }
    QProcess &ask(const QString &command, const QString &session = "one") {
        return ask("Bash", {{"command", command}}, session);
    }
    size_t held() { return assistant->services().external.heldRequests(); }

    void leaveWithThePhone() {
        model.actions<PhoneActions>()->setPhoneApprovals(true);
        ASSERT_TRUE(waitUntil([&] { return phone.openStreams() == 1; }));
        presence->idle = 61s;
    }
    QJsonObject notification(const QString &message) {
        const auto find = [&] {
            return std::ranges::find_if(
                phone.published, [&](const QJsonObject &one) { return one["message"] == message; });
        };
        return waitUntil([&] { return find() != phone.published.end(); }) ? *find() : QJsonObject();
    }
};

} // namespace

TEST_F(TerminalTest, FromThePromptToItsEnd) {
    QList<PetEventKind> petEvents;
    QObject::connect(&pet, &PetSignals::sent, [&](const PetEvent &one) { petEvents += one.kind; });
    tell("SessionStart");
    tell("UserPromptSubmit", {{"prompt", "fix the tests"}});
    EXPECT_EQ(model.jobs().jobChips(),
              (QList<JobChip>{
                  {.id = -1, .project = "orto", .state = JobState::running, .external = true}}));

    QProcess &hook = ask("npm test");
    ASSERT_TRUE(begins("Claude Code in the terminal (orto) wants to use Bash: npm test. Allow?"));
    EXPECT_EQ(model.jobs().runningCount(), 1);
    speak("yes");
    EXPECT_EQ(output(hook), R"({"hookSpecificOutput":{"decision":{"behavior":"allow"},)"
                            R"("hookEventName":"PermissionRequest"}})");
    tell("Stop", {{"last_assistant_message", "They pass."}});
    EXPECT_TRUE(hears("Claude Code is done in orto."));
    EXPECT_EQ(model.jobs().run()->transcript().plainText(), "They pass.");

    tell("UserPromptSubmit");
    tell("StopFailure", {{"error", "rate_limit"}});
    EXPECT_TRUE(hears("Claude Code hit a problem in orto."));
    EXPECT_EQ(state(1), JobState::failed);
    using enum PetEventKind;
    EXPECT_EQ(petEvents, QList({waiting, done, failed}));

    tell("SessionEnd");
    EXPECT_TRUE(model.jobs().jobChips().isEmpty());
    EXPECT_FALSE(model.jobs().run());
}

TEST_F(TerminalTest, AnInterruptedTurnIsOverThoughNoHookTells) {
    const QString transcript = folder.filePath("session.jsonl");
    QObject::connect(&pet, &PetSignals::sent, [](const PetEvent &) { ADD_FAILURE(); });
    const auto stateAfter = [&](const QByteArray &words) {
        EXPECT_TRUE(VeboFiles::write(
            R"({"type": "user", "message": {"content": [{"type": "text", "text": ")" + words +
                "\"}]}}\n{\"type\": \"mode\"}\n",
            transcript));
        clock.advance(5s);
        return state(1);
    };
    tell("UserPromptSubmit", {{"transcript_path", transcript}});
    EXPECT_EQ(stateAfter("fix the tests"), JobState::running);
    EXPECT_EQ(stateAfter("[Request interrupted by user]"), JobState::done);
}

TEST_F(TerminalTest, APlanIsApprovedWithItsInputAndWaitsLonger) {
    const QJsonObject plan{{"plan", "# Sow\nbeans"}};
    QProcess &hook = ask("ExitPlanMode", plan);
    clock.advance(54s);
    assistant->answer(model.jobs().run()->permission()->id, {PermissionReply::Kind::allow});
    EXPECT_EQ(decision(hook), QJsonObject({{"behavior", "allow"}, {"updatedInput", plan}}));
}

TEST_F(TerminalTest, ARequestGoesWhenNobodyWaitsForIt) {
    const std::function<void(QProcess &)> ends[] = {
        [&](QProcess &) { tell("Stop"); },
        [&](QProcess &) { tell("StopFailure"); },
        [&](QProcess &) { tell("UserPromptSubmit"); },
        [&](QProcess &) { tell("SessionEnd"); },
        [&](QProcess &hook) { // Escape in the terminal
            QProcess::execute(
                "sh",
                {"-c", QString("kill $(cat /proc/%1/task/%1/children)").arg(hook.processId())});
        },
        [&](QProcess &) { model.actions<HookActions>()->disconnectHooks(); },
    };
    for (const auto &end : ends) {
        QProcess &hook = ask("make");
        ASSERT_TRUE(waitUntil([&] { return asked() == "make"; }));
        end(hook);
        EXPECT_EQ(output(hook), "");
        EXPECT_TRUE(waitUntil([&] { return !assistant->services().approvals.isOpen(); }));
        EXPECT_EQ(model.jobs().runningCount(), 0);
    }
    clock.advance(2s);
    EXPECT_FALSE(model.notch().isExpanded());
}

TEST_F(TerminalTest, WhatOnlyTheTerminalStillAsksWaitsThere) {
    QProcess &hook = ask("make");
    clock.advance(45s);
    EXPECT_EQ(output(hook), "");
    EXPECT_FALSE(assistant->services().approvals.isOpen());
    EXPECT_EQ(state(1), JobState::waiting);
    say("yes");
    EXPECT_TRUE(hears("Claude Code in orto waits in the terminal: answer it there."));
    voice->asked.clear();
    say("yes");
    EXPECT_TRUE(voice->asked.empty()) << "it has been told";
    tell("Notification", {{"message", "Claude needs your permission"}});
    EXPECT_EQ(model.jobs().runningCount(), 1);
    tell("PostToolUse", {{"tool_name", "Bash"}, {"tool_input", QJsonObject{{"command", "make"}}}});
    EXPECT_EQ(model.jobs().runningCount(), 0);
}

TEST_F(TerminalTest, WhatWasAllowedInTheTerminalDoesNotHideTheNextRequest) {
    const auto used = [&](const QString &command) {
        tell("PostToolUse",
             {{"tool_name", "Bash"}, {"tool_input", QJsonObject{{"command", command}}}});
    };
    QProcess &first = ask("ls one");
    used("ls");
    EXPECT_EQ(asked(), "ls one");
    used("ls one");
    ask("ls two");
    EXPECT_EQ(asked(), "ls two");
    EXPECT_EQ(output(first), "");
}

TEST_F(TerminalTest, AYesForARequestThatHasRunOutDoesNotReachTheNext) {
    QProcess &first = ask("ls one");
    clock.advance(44s);
    QProcess &second = ask("ls two");
    assistant->talk();
    clock.advance(0ms);
    recognizer->understand("yes");
    clock.advance(3s);
    recognizer->finish("yes", 1);
    EXPECT_EQ(output(first), "");
    EXPECT_EQ(asked(), "ls two");

    ASSERT_TRUE(begins("Claude Code in the terminal (orto) wants to use Bash: ls two"));
    speak("no");
    EXPECT_EQ(decision(second)["behavior"], "deny");
}

TEST_F(TerminalTest, StopLeavesTheJobBehindATerminalAlone) {
    say("claude code in shop work {wait 60}");
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running; }));
    ask("make");
    ASSERT_TRUE(waitUntil([&] { return asked() == "make"; }));
    assistant->stopShownRun();
    assistant->services().agents.stopper().stop(deed::StopJob());
    EXPECT_TRUE(hears("That's a terminal session: stop it there."));
    EXPECT_EQ(state(1), JobState::running);

    assistant->focusJob(1);
    assistant->stopShownRun();
    EXPECT_EQ(state(1), JobState::stopped);
}

TEST_F(TerminalTest, IdleSessionsMakeRoomForNewOnes) {
    const auto known = [&] {
        QList<int> chips;
        for (const JobBoard::Terminal &terminal : assistant->services().agents.board().terminals())
            chips += -terminal.id;
        return chips;
    };
    ask("make");
    for (int session = 2; session <= 9; ++session)
        tell("SessionStart", {}, QString::number(session));
    EXPECT_EQ(known(), QList({1, 3, 4, 5, 6, 7, 8, 9}));
    EXPECT_EQ(model.jobs().jobChips().size(), 5) << "the last four and the one that asks";
    clock.sleep(61min);
    tell("SessionStart", {}, "10");
    EXPECT_EQ(known(), QList({1, 10}));
}

TEST_F(TerminalTest, BothChannelsAreBackAfterARestartAndWithoutVeboNothingHappens) {
    leaveWithThePhone();
    assistant.reset();
    tell("PermissionRequest");
    ASSERT_TRUE(waitUntil([&] { return phone.openStreams() == 0; }));

    restart();
    EXPECT_TRUE(model.jobs().hooksConnected());
    EXPECT_EQ(folder.entryList(QDir::Files), QStringList("settings.json")) << "not written again";
    ASSERT_TRUE(waitUntil([&] { return phone.openStreams() == 1; }));
    presence->locked = true;
    QProcess &hook = ask("make");
    EXPECT_TRUE(phone.press(notification("Bash: make"), "Allow"));
    EXPECT_EQ(decision(hook)["behavior"], "allow");
}

TEST_F(TerminalTest, TheUsersSettingsStayWhole) {
    const QString real = folder.filePath("kept/mine.json");
    const QByteArray mine = R"({"hooks": {"Stop": [{"hooks": [{"command": "say done"}]}]}})";
    const QFile::Permissions mode(0x6640);
    EXPECT_FALSE(QFile::permissions(settingsFile) & QFile::Permissions(0x77)) << "a new one";
    ASSERT_TRUE(folder.mkdir("kept") && VeboFiles::write(mine, real) &&
                QFile::setPermissions(real, mode) && QFile::remove(settingsFile) &&
                QFile::link(real, settingsFile));

    restart();
    EXPECT_TRUE(contentOf(real).contains(Settings::shared().hookToken().toUtf8()));
    EXPECT_EQ(contentOf(folder.filePath("kept/settings.json.vebo-backup-" +
                                        VeboFiles::fromDate(clock.now()).replace(':', '-'))),
              mine);
    model.actions<HookActions>()->disconnectHooks();
    EXPECT_EQ(QJsonDocument::fromJson(contentOf(real)), QJsonDocument::fromJson(mine));
    EXPECT_EQ(QFile::permissions(real), mode);
    EXPECT_TRUE(QFileInfo(settingsFile).isSymLink());

    ASSERT_TRUE(VeboFiles::write("{oops", real));
    model.actions<HookActions>()->connectHooks();
    EXPECT_EQ(model.jobs().hookStatus(),
              "Not connected: ~/.claude/settings.json is not valid JSON");
    EXPECT_EQ(contentOf(real), "{oops");

    ASSERT_TRUE(QFile::remove(real) &&
                folder.mkdir("kept/mine.json")); // which even root can't read
    model.actions<HookActions>()->connectHooks();
    EXPECT_EQ(model.jobs().hookStatus(), "Not connected: ~/.claude/settings.json can't be read");
    EXPECT_FALSE(model.jobs().hooksConnected());
    EXPECT_FALSE(Settings::shared().externalSessions());
}

TEST_F(TerminalTest, ThePhoneGetsRequestsOnlyWhileTheUserIsAway) {
    leaveWithThePhone();
    presence->idle = 60s;
    ask("make here");
    presence->idle = 61s;
    const QJsonObject question{{"question", "Which bed?"}};
    ask("AskUserQuestion", {{"questions", QJsonArray{question}}}, "two");
    EXPECT_EQ(notification("Which bed?"), QJsonObject({{"topic", Settings::shared().ntfyTopic()},
                                                       {"title", "Claude Code · orto"},
                                                       {"message", "Which bed?"},
                                                       {"tags", QJsonArray{"white_check_mark"}}}));
    EXPECT_EQ(phone.published.size(), 1);
    clock.advance(5s);
    EXPECT_FALSE(notification("Bash: make here").isEmpty()) << "the user has left meanwhile";

    assistant->services().agents.orchestrate(
        {.tasks = {{.project = "shop", .task = "{result Done.}"}}}, {}, Announce::no);
    ASSERT_TRUE(waitUntil([&] { return phone.published.size() == 3; }));
    EXPECT_EQ(phone.published.last()["title"], "Vebo");
    EXPECT_TRUE(phone.published.last()["message"].toString().contains("shop"));

    phone.status = 403;
    model.actions<PhoneActions>()->sendPhoneTest();
    EXPECT_TRUE(waitUntil(
        [&] { return model.notch().toast() && model.notch().toast()->text == "Couldn't send"; }));
}

TEST_F(TerminalTest, ThePhoneGetsARequestThatItsServerRefusedAtFirst) {
    leaveWithThePhone();
    phone.status = 429;
    ask("make");
    ASSERT_TRUE(waitUntil([&] { return phone.refused > 0; }));
    phone.status = 200;
    EXPECT_TRUE(waitUntil([&] {
        clock.advance(100ms);
        return !phone.published.isEmpty();
    }));
}

TEST_F(TerminalTest, NothingDestructiveIsAllowedFromThePhone) {
    leaveWithThePhone();
    ask("git reset --hard");
    const QJsonObject warning = notification("Bash: git reset --hard");
    EXPECT_EQ(warning["title"],
              "Claude Code · orto · \u26A0\uFE0E git reset --hard · confirm at the computer");
    EXPECT_FALSE(phone.press(warning, "Allow"));

    phone.post(Settings::shared().ntfyTopic() + "-r",
               warning["actions"][0]["body"].toString().replace("deny ", "allow "));
    ASSERT_TRUE(waitUntil([&] { return model.notch().toast().has_value(); }));
    EXPECT_EQ(model.notch().toast()->text, "Destructive action: confirm at the computer");
    EXPECT_EQ(asked(), "git reset --hard");
}

TEST_F(TerminalTest, ThePhoneHearsThatItsAllowCameTooLate) {
    leaveWithThePhone();
    QProcess &hook = ask("make");
    const QJsonObject request = notification("Bash: make");
    clock.advance(45s);
    EXPECT_EQ(output(hook), "");
    phone.press(request, "Allow");
    EXPECT_FALSE(
        notification("Too late: that request no longer waits for an answer from here.").isEmpty());
    EXPECT_FALSE(model.notch().toast());
}

TEST_F(TerminalTest, ATerminalAJobAndThePhoneEachGetTheirOwnAnswer) {
    leaveWithThePhone();
    QProcess &hook = ask("ls one");
    ASSERT_TRUE(begins("Claude Code in the terminal (orto) wants to use Bash: ls one"));
    assistant->services().agents.continueSession({.project = {"shop", shop.path()}, .id = "S"},
                                                 "{ask Bash ls two; ask Bash ls three}");
    const QJsonObject two = notification("Bash: ls two");

    // The phone is faster than the user's yes, which then is for nobody.
    assistant->talk();
    clock.advance(0ms);
    phone.press(notification("Bash: ls one"), "Deny");
    EXPECT_EQ(decision(hook)["behavior"], "deny");
    speak("yes");
    EXPECT_EQ(state(1), JobState::waiting);

    // What was answered at the desk is not answered again, nor is the job's next request.
    ASSERT_TRUE(begins("Claude Code wants to use Bash: ls two"));
    speak("yes");
    notification("Bash: ls three");
    QProcess &last = ask("ls four");
    phone.press(two, "Allow");
    phone.press(notification("Bash: ls one"), "Allow");
    phone.press(notification("Bash: ls four"), "Allow");
    EXPECT_EQ(decision(last)["behavior"], "allow");
    EXPECT_EQ(assistant->services().agents.board().find(1)->run->permission()->summary, "ls three");
}
