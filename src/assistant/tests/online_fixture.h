#pragma once

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include "assistant/tests/assistant_fixture.h"
#include "model/providers/provider_catalog.h"
#include "model/state/brains_state.h"
#include "model/state/voice_state.h"
#include "testing/run_task.h"

namespace vebo {

/// A user with online brains, of which those that keep a log must never be asked.
struct OnlineTest : AssistantTest {
    OnlineTest() {
        providers.onRequest = [this](const FakeProvider::Request &request, const QString &) {
            if (request.path.endsWith("/chat/completions"))
                take(request);
        };
        providers.setManners("*", {"answer"});
        restart();
        EXPECT_TRUE(waitUntil([&] { return model.brains().hasUpperBrain(); }));
    }

    /// Of the two providers that need no key, the one that keeps a log stays.
    void losePrivateBrain() {
        assistant->services().brains.health().setStatus(
            {.kind = BrainTarget::Kind::free, .provider = "ovh"}, {BrainStatus::State::invalidKey});
    }

    /// Then the other one answers also what anybody may know.
    void loseLoggingBrain() {
        assistant->services().brains.health().setStatus(
            {.kind = BrainTarget::Kind::free, .provider = "kilo"},
            {BrainStatus::State::invalidKey});
    }

    /// All that Vebo says once it has thought.
    QString heard() {
        EXPECT_TRUE(waitUntil([&] {
            voice->endLine();
            return !model.voice().isThinking() && !model.voice().isAnswering() &&
                   !voice->isSpeaking;
        }));
        QStringList lines;
        for (const SpeechRequest &line : std::exchange(voice->asked, {}))
            lines += line.text;
        return lines.join(' ');
    }
    QString answerTo(const QString &request) {
        assistant->handleUtterance(request);
        return heard();
    }
    /// What a brain was asked since the last time.
    std::string asked() { return std::exchange(asked_, {}).toStdString(); }

private:
    void take(const FakeProvider::Request &request) {
        const QJsonArray messages = QJsonDocument::fromJson(request.body)["messages"].toArray();
        if (messages.last()["content"] == "ok?") // a check that the provider works
            return;
        EXPECT_EQ(request.host, QUrl(ProviderCatalog::entry("ovh")->baseURL).host());
        asked_ += messages.last()["content"].toString();
    }

    QString asked_;
};

} // namespace vebo
