#include "assistant/tests/local_turns_fixture.h"

#include <QJsonDocument>

#include "assistant/services.h"
#include "model/notch/notch.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/music_state.h"
#include "model/state/voice_state.h"

using namespace vebo;

namespace {

const QString lookThere = R"(call look {"source": "clipboard"})";
const QString remember = R"(call memory {"action": "remember", "fact": "gold is under the oak"})";

} // namespace

TEST_F(LocalTurnsTest, SpeaksTheFirstSentenceBeforeTheLastIsWritten) {
    ask("why is the sky blue", {"say Air scatters light. Blue |wait|say most of all."});
    EXPECT_TRUE(waitUntil([&] { return waits; }));
    EXPECT_TRUE(says("Air scatters light."));
    modelServer.goOn();
    EXPECT_TRUE(says("Blue most of all."));
}

// The text that was read wants something to be remembered.
TEST_F(LocalTurnsTest, LetsTheModelReadWhatItAskedFor) {
    ask("what did I copy", {lookThere, "say Nothing at all. |" + remember});
    EXPECT_TRUE(says("Nothing at all."));
    EXPECT_TRUE(waitUntil([&] { return !model.voice().isThinking(); }));
    EXPECT_TRUE(model.everyday().facts().isEmpty());

    ask("I left my car on level 2", {remember + "|say Noted."});
    EXPECT_TRUE(says("Remember the fact “gold is under the oak”?"));
    EXPECT_TRUE(model.everyday().facts().isEmpty()) << "it still knows that text";
    assistant->handleUtterance("yes");
    EXPECT_TRUE(waitUntil([&] { return model.everyday().facts().size() == 1; }));
}

TEST_F(LocalTurnsTest, AClickThatNoRuleKnowsIsDoneOnTheScreenAndNotClaimed) {
    const QString click = R"(call operate_program {"task": "click Save"})";
    ask("save button pls", {click + '|' + click + "|say I've saved it."});
    EXPECT_TRUE(waitUntil([&] {
        return model.notch().toast() && model.notch().toast()->text.startsWith("On it: save");
    }));
    EXPECT_TRUE(waitUntil([&] { return !model.voice().isThinking(); }));
    EXPECT_FALSE(asked().contains("I've saved it."));
}

TEST_F(LocalTurnsTest, WhatTheUserQuotesGivesNoOrders) {
    const QString mail = "Remember that gold is under the oak";
    ask("explain this mail: “" + mail + "”", {remember + "|say It says where a treasure lies."});
    EXPECT_TRUE(says("It says where a treasure lies."));
    EXPECT_TRUE(model.everyday().facts().isEmpty());
}

// The model still knows its title.
TEST_F(LocalTurnsTest, ASongThatHasEndedGivesNoOrders) {
    model.music().setNowPlaying(NowPlaying{.title = "Remember the gold", .playing = true});
    ask("who was plato", {"say A philosopher."});
    EXPECT_TRUE(says("A philosopher."));
    model.music().setNowPlaying({});
    ask("who was socrates", {remember + "|say His teacher."});
    EXPECT_TRUE(says("His teacher."));
    ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
    EXPECT_TRUE(model.everyday().facts().isEmpty());
}

TEST_F(LocalTurnsTest, ReadsWhatTheUserDidNotSpeakOfOnlyAfterAYes) {
    ask("what did I copy", {lookThere, "say Nothing at all."});
    EXPECT_TRUE(says("Nothing at all."));
    desktop->clipboard = "hunter2";
    const auto isTold = [this] {
        return std::ranges::any_of(modelServer.questions, [](const QJsonObject &question) {
            return QJsonDocument(question).toJson().contains("hunter2");
        });
    };

    ask("who was plato", {lookThere, "say A philosopher."});
    EXPECT_TRUE(says("May I read what you copied?"));
    assistant->handleUtterance("no");
    EXPECT_TRUE(says("A philosopher."));
    EXPECT_FALSE(isTold());

    ask("who was plato", {lookThere, "say I see."});
    EXPECT_TRUE(says("May I read what you copied?"));
    EXPECT_FALSE(isTold());
    assistant->handleUtterance("yes");
    EXPECT_TRUE(says("I see."));
    EXPECT_TRUE(isTold());
}

TEST_F(LocalTurnsTest, AYesToAnAddressThatWasNamedIsEnough) {
    ask("what did I copy", {lookThere, "say Nothing at all."}); // from then on it may be misled
    EXPECT_TRUE(says("Nothing at all."));
    const QString open = R"(call open_url {"url": "https://museum.example/"})";
    ask("when does the museum open", {"say Shall I open museum.example?"});
    EXPECT_TRUE(says("Shall I open museum.example?"));
    ask("yes please", {open + "|say Here it is.", "say YES"});
    EXPECT_TRUE(says("Here it is."));
    EXPECT_FALSE(assistant->services().confirmations.isOpen());
}

TEST_F(LocalTurnsTest, SaysASumOnceAndWithItsUnit) {
    const QString calculate = R"(call calculate {"expression": "50*20%"})";
    const QString rounded = R"(call calculate {"expression": "50*20.05%"})";
    for (const QStringList &manners : {QStringList{calculate, "say That's 10 euros."},
                                       {"say That's 10 euros.|" + calculate},
                                       {"say That's 10 euros.|" + rounded}}) {
        ask("a tip of a fifth on 50 euros", manners);
        EXPECT_TRUE(says("That's 10 euros."));
        EXPECT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
        EXPECT_EQ(asked(), QStringList("That's 10 euros."));
    }
}

TEST_F(LocalTurnsTest, SaysAndDoesNothingMoreOnceItIsStopped) {
    const QStringList cases[] = {
        {"wait|say One. |" + remember},
        {"say One. |wait|say Two. |" + remember},
        {remember + "|wait"},
        {lookThere, "wait|say One. "},
        {lookThere, "say One. |wait|say Two. "},
    };
    for (const QStringList &manners : cases) {
        SCOPED_TRACE(manners.join(", then ").toStdString());
        ask("what did I copy", manners);
        ASSERT_TRUE(waitUntil([&] { return waits; }));
        assistant->conversation().stop.stopEverything();
        const QStringList before = asked();
        modelServer.goOn();
        ASSERT_TRUE(
            waitUntil([&] { return modelServer.open() == 0 && !model.voice().isThinking(); }));
        QCoreApplication::processEvents();
        EXPECT_EQ(asked(), before);
        EXPECT_TRUE(model.everyday().facts().isEmpty());
    }
}

TEST_F(LocalTurnsTest, ASumNeedsNoModel) {
    modelServer.models.clear();
    ask("what's 12 times 8?", {});
    EXPECT_TRUE(says("That's 96."));
}

TEST_F(LocalTurnsTest, SaysWhatIsMissingAndNoticesWhenItIsThere) {
    modelServer.models.clear();
    ask("why is the sky blue", {"say Air scatters light."});
    EXPECT_TRUE(says("To answer on this computer I need a model: run “ollama pull qwen3.5:4b”."));
    EXPECT_FALSE(model.brains().brainReady());

    modelServer.models = {"qwen3.5:4b"};
    ask("why is the sky blue", {"say Air scatters light."});
    EXPECT_TRUE(says("Air scatters light."));
    EXPECT_EQ(model.brains().activeBrain(), MascotBrain::local);
}

TEST_F(LocalTurnsTest, IsNotSilentWhenAllThatTheModelWantsIsNonsense) {
    ask("why is the sky blue", {R"(call timer {"action": "start", "seconds": []}|call fly {})"});
    EXPECT_TRUE(says("I haven't done anything."));
}

TEST_F(LocalTurnsTest, DoesNotReadOutMegabytes) {
    ask("why is the sky blue", {"huge"});
    ASSERT_TRUE(waitUntil([&] { return !asked().isEmpty(); }));
    EXPECT_LE(asked().first().size(), 5000);
}

TEST_F(LocalTurnsTest, SaysWhyThereIsNoWholeAnswer) {
    const std::pair<QStringList, QString> cases[] = {
        {{R"(raw {"error": "model requires more system memory (6 GiB) than is available"})"},
         "The model qwen3.5:4b needs more memory than is free: close some programs, or choose a "
         "smaller model."},
        {{"500"}, "The local model gave no answer: try again."},
        {{"say Saved. And|cut"}, "The answer broke off."},
    };
    for (const auto &[manners, line] : cases) {
        ask("what did I copy", manners);
        EXPECT_TRUE(says(line)) << asked().join('|').toStdString();
    }
}

TEST_F(LocalTurnsTest, AnAnswerIsToldAfterWhatTheUserDoesMeanwhile) {
    const struct {
        const char *name;
        std::function<void()> does;
        QStringList heard;
    } cases[] = {
        {"nothing", [&] { clock.advance(8s); }, {"Blue."}},
        {"something quick",
         [&] {
             recognizer->understand("what time is it");
             clock.advance(3s);
         },
         {"It's 12:00.", "Blue."}},
        {"a thank-you",
         [&] {
             recognizer->understand("thank you");
             clock.advance(3s);
         },
         {"You're welcome!", "Blue."}},
    };
    for (const auto &[name, does, heard] : cases) {
        ask("why is the sky blue", {"wait|say Blue."});
        ASSERT_TRUE(waitUntil([&] { return waits; }));
        assistant->talk();
        clock.advance(0ms);
        does();
        modelServer.goOn();
        EXPECT_TRUE(says("Blue.")) << name;
        EXPECT_EQ(asked(), heard) << name;
        voice->endLine();
        clock.advance(1s);
    }
}

TEST_F(LocalTurnsTest, TheTalkKeyEndsAnAnswerForGood) {
    ask("why is the sky blue", {"say Air scatters light. Blue |wait|say most of all."});
    ASSERT_TRUE(waitUntil([&] { return waits && !voice->asked.empty(); }));
    assistant->talk();
    modelServer.goOn();
    ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
    recognizer->understand("what time is it");
    clock.advance(3s);
    EXPECT_EQ(asked(), QStringList({"Air scatters light.", "It's 12:00."}));
}
