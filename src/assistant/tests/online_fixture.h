#pragma once

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include "assistant/tests/assistant_fixture.h"
#include "model/providers/provider_catalog.h"
#include "testing/run_task.h"

namespace vebo {

/// A user with online brains, of which those that keep a log must never be asked.
struct OnlineTest : AssistantTest {
    enum class Provider { keepsNoLog, keepsALog };

    OnlineTest() {
        providers.onRequest = [this](const FakeProvider::Request &request, const QString &) {
            if (request.path.endsWith("/chat/completions"))
                take(request);
        };
        startWith(Provider::keepsNoLog);
    }

    void startWith(Provider best) {
        providers.setManners("*", {"answer"});
        auto keychain = std::make_unique<MemoryKeychain>(clock);
        if (best == Provider::keepsNoLog)
            keychain->stored["groq"] = "k";
        model.setHasUpperBrain(false);
        restart(std::move(keychain));
        EXPECT_TRUE(waitUntil([&] { return model.hasUpperBrain(); }));
    }

    /// All that Vebo says once it has thought.
    QString heard() {
        EXPECT_TRUE(waitUntil([&] {
            voice->endLine();
            return !model.isThinking() && !voice->isSpeaking;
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
        EXPECT_EQ(request.host, QUrl(ProviderCatalog::entry("groq")->baseURL).host());
        const QJsonArray messages = QJsonDocument::fromJson(request.body)["messages"].toArray();
        asked_ += messages.last()["content"].toString();
    }

    QString asked_;
};

} // namespace vebo
