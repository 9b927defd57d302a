#include <QJsonArray>
#include <QPointer>

#include "assistant/tests/local_turns_fixture.h"
#include "model/notch/notch.h"
#include "model/state/stealth_state.h"

using namespace vebo;

namespace {

/// These two tell whether they are still there.
struct Ear : QObject, FakeMicrophone {};
struct Recognizer : QObject, ScriptedRecognizer {};

struct StealthTest : LocalTurnsTest {
    QPointer<Ear> ear;
    QString listenedTo;
    QList<QPointer<Recognizer>> recognizers;
    QList<QJsonObject> requests; ///< but for the requests that only load the model
    QStringList languages{"en-US"};

    StealthTest() {
        stealthDevices.recognizer = [this] {
            auto made = std::make_unique<Recognizer>();
            made->languages = languages;
            recognizers.append(made.get());
            return made;
        };
        stealthDevices.program = [this](const QString &program) {
            listenedTo = program;
            auto made = std::make_unique<Ear>();
            ear = made.get();
            return made;
        };
        stealthDevices.microphone = [this] { return stealthDevices.program("room"); };
        restart();
        EXPECT_TRUE(waitUntil([&] { return assistant->services().brains.local.isReady(); }));
        modelServer.onQuestion = [this] {
            if (modelServer.questions.last()["options"].toObject()["num_predict"] != 1)
                requests.append(modelServer.questions.last());
        };
    }

    void switchOn() {
        recognizers.clear();
        assistant->handleUtterance("stealth mode on");
    }
    void setMicUsers(const QStringList &users) {
        audioUse->recording = users;
        clock.advance(2s);
    }
    void overhear(const QString &sentence, const QString &manner = "say Paris.") {
        modelServer.manners = {manner};
        waits = false;
        for (int piece = 0; piece < 20; ++piece)
            ear->hear(AudioBuffer(audioRate / 10, piece < 5 ? 0.1F : 0));
        recognizers.first()->finish(sentence, 0.9);
        clock.advance(0ms);
    }
    std::string band() const {
        const StealthBand shown = model.stealth().band().value_or(StealthBand());
        return (shown.question.value_or("") + '|' + shown.answer).toStdString();
    }
    /// Until the model has written all that it will.
    bool modelEnds(qsizetype questions) {
        return waitUntil([&] {
            return requests.size() == questions && modelServer.open() == 0 &&
                   !assistant->services().stealth.isAnswering();
        });
    }
    QStringList lastMessages() const {
        QStringList messages;
        for (const QJsonValue &message : requests.last()["messages"].toArray())
            messages.append(message["content"].toString());
        return messages;
    }
};

TEST_F(StealthTest, FollowsTheCallInSilenceAndLeavesNothingBehind) {
    said("what time is it");
    switchOn();
    EXPECT_FALSE(voice->isSpeaking);
    EXPECT_EQ(band(), "|Stealth: listening to the room. No voice. To end it, type "
                      "“stealth off”.");
    EXPECT_FALSE(microphone->isOpen || recognizer->isLoaded);
    EXPECT_EQ(said("what time is it"), "");

    setMicUsers({"Zoom"});
    EXPECT_EQ(listenedTo, "Zoom");
    EXPECT_EQ(model.notch().toast()->text, "Stealth: listening to Zoom");
    ear->onLost();
    EXPECT_TRUE(model.stealth().band()->answer.startsWith("Lost the call audio"));
    overhear("what is the capital of france", "say It |wait");
    ASSERT_TRUE(waitUntil([&] { return band() == "what is the capital of france|It "; }));
    EXPECT_EQ(model.stealth().band()->sourceName, "Zoom");

    assistant->handleUtterance("stealth off");
    EXPECT_FALSE(ear || recognizers.first() || recognizers.last() || model.stealth().band());
    EXPECT_TRUE(modelEnds(1));
    EXPECT_TRUE(microphone->isOpen);
    setMicUsers({});
    EXPECT_FALSE(ear);
}

TEST_F(StealthTest, ListensInTheLanguageThatItHas) {
    languages = {"it-IT"};
    switchOn();
    overhear("qual è la capitale della francia");
    ASSERT_TRUE(modelEnds(1));
    EXPECT_TRUE(lastMessages().first().contains("DOMANDA:"));

    assistant->handleUtterance("stealth off");
    languages.clear();
    switchOn();
    EXPECT_EQ(band(), "|Stealth: I can't listen. No voice. To end it, type “stealth off”.");
    EXPECT_FALSE(ear);
}

TEST_F(StealthTest, AnswersQuestionsAloneAndEachOnce) {
    switchOn();
    clock.advance(8s);
    overhear("can you hear me");
    overhear("let's talk about europe");
    overhear("the weather was fine yesterday", "say SKIP");
    ASSERT_TRUE(modelEnds(1));
    EXPECT_FALSE(model.stealth().band());

    overhear("what is the capital of friends",
             "say TOPIC: Geography\nQUESTION: What is the capital of France?\n|say  Paris.");
    ASSERT_TRUE(modelEnds(2));
    EXPECT_EQ(band(), "What is the capital of France?|Paris.");
    EXPECT_EQ(model.stealth().band()->topic, "Geography");
    EXPECT_TRUE(lastMessages().first().endsWith("Room: the weather was fine yesterday"));

    clock.advance(19s);
    overhear("what is the capital of friends");
    clock.advance(41s);
    EXPECT_FALSE(model.stealth().band());
    overhear("your opinion of spain please", "say Sunny.");
    EXPECT_FALSE(model.stealth().band()); // until the model has taken it for a request
    ASSERT_TRUE(modelEnds(3));
    EXPECT_EQ(band(), "your opinion of spain please|Sunny.");
    EXPECT_EQ(lastMessages().mid(1), QStringList({"What is the capital of France?", "Paris.",
                                                  "your opinion of spain please"}));
}

TEST_F(StealthTest, AQuestionInTwoHalvesIsOne) {
    switchOn();
    overhear("what is the difference between");
    clock.advance(3900ms);
    overhear("mitosis", "wait");
    ASSERT_TRUE(waitUntil([&] { return waits; }));
    overhear("and meiosis", "say Much.");
    ASSERT_TRUE(modelEnds(2));
    EXPECT_EQ(band(), "what is the difference between mitosis and meiosis|Much.");
    EXPECT_EQ(lastMessages().size(), 2);
}

TEST_F(StealthTest, WhatIsSaidToVeboIsNotOverheard) {
    switchOn();
    assistant->talk();
    clock.advance(0ms);
    overhear("what time is it");
    EXPECT_FALSE(model.stealth().band()->question);
}

TEST_F(StealthTest, FailuresAreShownAndNeverKept) {
    switchOn();
    overhear("what is the capital of peru", "500");
    ASSERT_TRUE(modelEnds(1));
    EXPECT_EQ(band(), "what is the capital of peru|No answer: the local model isn't ready.");
    assistant->toggleDetails();
    EXPECT_EQ(model.notch().toast()->text, "No answer to expand");

    overhear("who wrote hamlet");
    ASSERT_TRUE(modelEnds(2));
    EXPECT_EQ(lastMessages().size(), 2);
    for (const auto &[manner, text] :
         {std::pair{"500", "I can't write the details: the local model isn't ready."},
          {"say Long.", "Long."},
          {"say Anew.", "Long."}}) {
        modelServer.manners = {manner};
        assistant->toggleDetails();
        ASSERT_TRUE(waitUntil([&] { return model.stealth().details()->done; }));
        EXPECT_EQ(model.stealth().details()->text, text);
        assistant->toggleDetails();
    }
}

TEST_F(StealthTest, TheDetailsLeaveANewerBandAlone) {
    switchOn();
    overhear("what is the capital of france");
    ASSERT_TRUE(modelEnds(1));
    clock.advance(1min);
    modelServer.manners = {"wait"};
    assistant->toggleDetails();
    EXPECT_EQ(band(), "what is the capital of france|Paris.");
    ASSERT_TRUE(waitUntil([&] { return waits; }));

    overhear("who wrote hamlet", "wait|say Shakespeare.");
    EXPECT_FALSE(model.stealth().details());
    ASSERT_TRUE(waitUntil([&] { return waits && modelServer.open() == 1; }));
    modelServer.manners = {"say Long."};
    assistant->toggleDetails();
    EXPECT_EQ(model.stealth().details()->answer, "Paris.");
    modelServer.goOn();
    EXPECT_TRUE(waitUntil([&] { return band() == "who wrote hamlet|Shakespeare."; }));
}

TEST_F(StealthTest, TheUsersTopicLastsUntilTheModeEnds) {
    assistant->services().stealth.setTopic("Kubernetes");
    switchOn();
    overhear("what is a pod", "say TOPIC: Peas\nA group.");
    EXPECT_EQ(recognizers.first()->request.hints.first(), "Kubernetes");
    ASSERT_TRUE(modelEnds(1));
    EXPECT_EQ(model.stealth().band()->topic, "Kubernetes");

    assistant->handleUtterance("stealth off");
    switchOn();
    overhear("what is a pod");
    EXPECT_EQ(model.stealth().band()->topic, std::nullopt);
}

} // namespace
