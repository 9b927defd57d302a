#pragma once

#include "agents/tests/folder_trust.h"
#include "agents/tests/repository.h"
#include "assistant/tests/assistant_fixture.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

namespace vebo {

/// A project in the user's workspace.
struct WorkspaceProject : Repository {
    explicit WorkspaceProject(const QString &name) {
        write("a.txt", "1\n");
        commitAll();
        git({"remote", "add", "origin", "/nowhere"});
        const QString workspace = QDir::homePath() + "/Desktop/workspace/";
        QDir().mkpath(workspace);
        QFile::remove(workspace + name);
        QFile::link(path(), workspace + name);
    }
};

/// Stands before Vebo starts, which looks for agents at once.
struct Workspace {
    const WorkspaceProject orto{"orto"};
    const WorkspaceProject shop{"shop"};
    Workspace() {
        UserPrograms::installAgent("claude");
        trust(QFileInfo(orto.path()).path());
    }
};

/// Two projects, and an agent that does what its prompt says between braces.
struct CodingJobsTest : Workspace, AssistantTest {
    void SetUp() override {
        Settings::shared().setAutoWorktree(true);
        ASSERT_TRUE(waitUntil([&] { return model.jobs().projects().size() == 2; }));
    }

    /// Waits until Vebo has said this, hearing out all that comes before.
    testing::AssertionResult hears(const QString &line) {
        const bool heard = waitUntil([&] {
            voice->endLine();
            clock.advance(250ms); // in small steps, as a model server needs real time
            return std::ranges::any_of(voice->asked,
                                       [&](const SpeechRequest &one) { return one.text == line; });
        });
        if (heard)
            return testing::AssertionSuccess();
        auto failure = testing::AssertionFailure() << "not said: " << line.toStdString();
        for (const SpeechRequest &one : voice->asked)
            failure << "\n  said: " << one.text.toStdString();
        return failure;
    }
    /// Types it, after a look at what is on show.
    void say(const QString &text) {
        clock.advance(1s);
        assistant->handleUtterance(text);
    }
    /// Says it into the microphone, which Vebo has opened or is about to.
    void speak(const QString &text, double confidence = 1) {
        voice->endLine();
        clock.advance(0ms);
        ASSERT_TRUE(model.voice().isListening());
        recognizer->understand(text);
        for (int i = 0; i < 30 && !recognizer->hasEnded; ++i)
            clock.advance(100ms);
        recognizer->finish(text, confidence);
        clock.advance(1s);
    }
    /// Until Vebo is silent.
    void hearOut() {
        EXPECT_TRUE(waitUntil([&] {
            voice->endLine();
            clock.advance(100ms);
            return !voice->isSpeaking;
        }));
    }
    /// Waits until this line has begun, hearing out all that comes before, but letting no time
    /// pass.
    bool begins(const QString &start) {
        return waitUntil([&] {
            const bool has = voice->isSpeaking && !voice->asked.empty() &&
                             voice->asked.back().text.startsWith(start);
            if (!has)
                voice->endLine();
            return has;
        });
    }
    /// Two jobs that wait; the first one's request is being read out.
    void startTwo(const QString &first, const QString &second) {
        say("claude code in orto one {" + first + "; wait 60}");
        ASSERT_TRUE(waitUntil([&] { return !asked().isEmpty(); }));
        say("claude code in shop two {" + second + "; wait 60}");
        ASSERT_TRUE(waitUntil([&] { return state(2) == JobState::waiting; }));
        ASSERT_TRUE(waitUntil([&] {
            const bool isReadOut = !voice->asked.back().text.startsWith("Asking");
            if (!isReadOut)
                voice->endLine();
            return isReadOut;
        }));
    }

    /// The request that the notch shows, or an empty text.
    QString asked() const {
        return model.jobs().run() && model.jobs().run()->permission()
                   ? model.jobs().run()->permission()->summary
                   : QString();
    }
    JobState state(int job) const { return model.jobs().jobChips().value(job - 1).state; }
};

} // namespace vebo
