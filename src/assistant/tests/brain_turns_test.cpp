#include "assistant/tests/assistant_fixture.h"
#include "model/providers/provider_catalog.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A user whose online providers answer.
struct BrainTurnsTest : AssistantTest {
    BrainTurnsTest() {
        providers.setManners("*", {"answer"});
        restart();
        EXPECT_TRUE(waitUntil([&] { return model.hasUpperBrain(); }));
    }

    /// How many were asked; requests for the lists of models come at any time.
    qsizetype questions() const {
        return std::ranges::count_if(providers.requests, [](const FakeProvider::Request &request) {
            return request.path.endsWith("/chat/completions");
        });
    }

    void ask(const QString &question, const QStringList &manners) {
        providers.setManners("*", manners);
        voice->asked.clear();
        assistant->handleUtterance(question);
    }

    /// All that Vebo says from now on, once nothing more comes.
    QStringList spoken() {
        EXPECT_TRUE(waitUntil([&] {
            voice->endLine();
            return !model.isThinking() && !voice->isSpeaking && !voice->asked.empty();
        }));
        QStringList lines;
        for (const SpeechRequest &line : voice->asked)
            lines.append(line.text);
        return lines;
    }
};

TEST_F(BrainTurnsTest, SpeaksTheFirstSentenceBeforeTheLastIsWritten) {
    bool hasStalled = false;
    providers.onStall = [&] { hasStalled = true; };
    ask("why is the sky blue", {"text+stall"});
    EXPECT_TRUE(waitUntil([&] { return hasStalled && !voice->asked.empty(); }));
    EXPECT_EQ(voice->asked.front().text, "All good.");
    EXPECT_FALSE(model.isThinking());
}

TEST_F(BrainTurnsTest, FillsALongSilence) {
    ask("why is the sky blue", {"stall"});
    EXPECT_TRUE(waitUntil([&] { return questions() == 1; }));
    EXPECT_TRUE(model.isThinking());
    clock.advance(1400ms);
    EXPECT_TRUE(voice->asked.empty());
    clock.advance(200ms);
    ASSERT_EQ(voice->asked.size(), 1u);
    EXPECT_EQ(voice->asked.front().text, "Let me think…");
}

TEST_F(BrainTurnsTest, SaysNothingMoreAfterEscapeOrANewerQuestion) {
    ask("why is the sky blue", {"stall", "answer"});
    EXPECT_TRUE(waitUntil([&] { return questions() == 1; }));
    assistant->conversation().stop.stopEverything();
    EXPECT_FALSE(model.isThinking());
    clock.advance(20s);
    EXPECT_TRUE(voice->asked.empty()) << "nobody else was asked either";
    EXPECT_EQ(questions(), 1);

    ask("why is the sky blue", {"stall", "answer"});
    EXPECT_TRUE(waitUntil([&] { return questions() == 2; }));
    assistant->handleUtterance("why is grass green");
    EXPECT_EQ(spoken().value(0), "All good.");
    EXPECT_EQ(questions(), 3);
}

TEST_F(BrainTurnsTest, SaysSoWhenNobodyAnswers) {
    ask("why is the sky blue", {"500"});
    EXPECT_EQ(spoken(), QStringList("No online model is answering: try again shortly."));
    ASSERT_TRUE(waitUntil([&] { return model.band().has_value(); }));
    EXPECT_TRUE(model.band()->answer.contains("ollama pull"));

    ask("why is the sky blue", {"500"});
    EXPECT_EQ(spoken().size(), 1);
    EXPECT_FALSE(model.band()) << "that advice is given once";
}

} // namespace

// How the jobs stand is no observation for the model, yet it stays in the conversation.
TEST_F(BrainTurnsTest, WhatIsPrivateReachesNobodyWhoKeepsALog) {
    providers.rest = R"({"actions": [{"tool": "jobs", "args": {"action": "status"}}]})";
    ask("why is the sky blue", {"answer"});
    ASSERT_TRUE(waitUntil([&] { return !model.isAnswering(); }));
    const QString keepsALog = QUrl(ProviderCatalog::entry("kilo")->baseURL).host();
    const auto wasAsked = [&] {
        return std::ranges::any_of(providers.requests, [&](const FakeProvider::Request &request) {
            return request.host == keepsALog && request.path.endsWith("/chat/completions");
        });
    };
    ASSERT_TRUE(wasAsked());

    providers.requests.clear();
    ask("why is grass green", {"answer"});
    ASSERT_TRUE(waitUntil([&] { return !model.isAnswering(); }));
    EXPECT_EQ(questions(), 1);
    EXPECT_FALSE(wasAsked());
}
