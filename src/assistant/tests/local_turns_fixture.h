#pragma once

#include "assistant/tests/assistant_fixture.h"
#include "model/state/brains_state.h"
#include "testing/run_task.h"

namespace vebo {

/// A user without an online brain, but with a model on this computer.
struct LocalTurnsTest : AssistantTest {
    bool waits = false;

    LocalTurnsTest() {
        modelServer.models = {"qwen3.5:4b"};
        modelServer.onWait = [this] { waits = true; };
        restart();
        for (const char *keyless : {"kilo", "ovh"})
            assistant->services().brains.health().setStatus({BrainTarget::Kind::free, keyless},
                                                            {BrainStatus::State::invalidKey});
        EXPECT_TRUE(waitUntil([&] { return model.brains().brainReady(); }));
    }

    void ask(const QString &question, const QStringList &manners) {
        modelServer.manners = manners;
        voice->asked.clear();
        waits = false;
        assistant->handleUtterance(question);
    }

    QStringList asked() const {
        QStringList lines;
        for (const SpeechRequest &line : voice->asked)
            lines += line.text;
        return lines;
    }
    /// Until Vebo has said this, after whatever comes before it.
    bool says(const QString &last) {
        return waitUntil([&] {
            voice->endLine();
            return asked().value(asked().size() - 1) == last;
        });
    }
};

} // namespace vebo
