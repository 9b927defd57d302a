/*
 * Tests requests that go to online providers, from the question to what Vebo says, writes or does.
 * ask() sets how the fake providers behave, empties the list of spoken lines and sends the
 * utterance; the test then waits, often through spoken(), and compares the lines, the model and
 * the recorded requests. Other cases cover what Vebo manages alone when the providers fail, and
 * how much of the earlier conversation is sent along, and to whom. Requests pile up over a test,
 * so one that searches them for something new clears the list first.
 */
#include "assistant/tests/assistant_fixture.h"
#include "model/providers/provider_catalog.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A user whose online providers answer.
struct BrainTurnsTest : AssistantTest {
    BrainTurnsTest() {
        // The base constructor has already started an assistant whose providers refuse, hence the
        // second start. The wait keeps a test from asking before there is a brain to ask.
        providers.setManners("*", {"answer"});
        restart();
        EXPECT_TRUE(waitUntil([&] { return model.brains().hasUpperBrain(); }));
    }

    /// How many were asked; requests for the lists of models come at any time.
    qsizetype questions() const {
        // Counts requests, not utterances: a question that is sent a second time counts twice.
        return std::ranges::count_if(providers.requests, [](const FakeProvider::Request &request) {
            return request.path.endsWith("/chat/completions");
        });
    }

    void ask(const QString &question, const QStringList &manners) {
        // Set before the utterance, as the request may leave at once. Several manners let
        // successive requests fare differently: with {"stall", "answer"} the first hangs and
        // another would be answered. Nothing is awaited here; that is left to the caller.
        providers.setManners("*", manners);
        voice->asked.clear();
        assistant->handleUtterance(question);
    }

    /// All that Vebo says from now on, once nothing more comes.
    QStringList spoken() {
        // Each look ends the line being spoken, so that the next can begin. At least one line is
        // needed, so this fails where Vebo stays silent. The list isn't cleared here and therefore
        // reaches back to the last ask().
        EXPECT_TRUE(waitUntil([&] {
            voice->endLine();
            return !model.voice().isThinking() && !voice->isSpeaking && !voice->asked.empty();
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
    ask("why is the sky blue", {"text+half+stall"});
    // Waiting for the stall as well shows that the sentence is spoken while the rest of the reply
    // is still held back.
    EXPECT_TRUE(waitUntil([&] { return hasStalled && !voice->asked.empty(); }));
    EXPECT_EQ(voice->asked.front().text, "All good.");
    EXPECT_FALSE(model.voice().isThinking());
}

TEST_F(BrainTurnsTest, FillsALongSilence) {
    ask("why is the sky blue", {"stall"});
    EXPECT_TRUE(waitUntil([&] { return questions() == 1; }));
    EXPECT_TRUE(model.voice().isThinking());
    // Silence at 1400 ms and a line at 1600 ms: the filler comes somewhere between, and the test
    // leaves the exact moment open.
    clock.advance(1400ms);
    EXPECT_TRUE(voice->asked.empty());
    clock.advance(200ms);
    ASSERT_EQ(voice->asked.size(), 1u);
    EXPECT_EQ(voice->asked.front().text, "Let me think…");
}

TEST_F(BrainTurnsTest, SaysNothingMoreAfterEscape) {
    // The second manner would answer if the question were sent once more, so silence after 20 s
    // shows that the whole turn has ended and not just the stalled request.
    ask("why is the sky blue", {"stall", "answer"});
    EXPECT_TRUE(waitUntil([&] { return questions() == 1; }));
    assistant->conversation().stop.stopEverything();
    EXPECT_FALSE(model.voice().isThinking());
    clock.advance(20s);
    EXPECT_TRUE(voice->asked.empty()) << "nobody else was asked either";
    EXPECT_EQ(questions(), 1);
}

TEST_F(BrainTurnsTest, AnswersAllQuestionsButThoseThatAreSaidAgain) {
    ask("why is the sky blue", {"answer"});
    // Said again while the first is still open, this is dropped: three utterances make two
    // requests and two answers.
    assistant->handleUtterance("why is the sky blue");
    assistant->handleUtterance("why is grass green");
    EXPECT_TRUE(waitUntil([&] {
        voice->endLine();
        return questions() == 2 && voice->asked.size() == 2;
    }));
}

TEST_F(BrainTurnsTest, NeverMindIsForTheLastOfTwoQuestions) {
    ask("why is the sky blue", {"answer"});
    assistant->handleUtterance("why is grass green");
    // Takes back only the second question, which hasn't been sent yet, so one request remains. The
    // two lines are the reply to this and the answer to the first question.
    assistant->handleUtterance("never mind");
    EXPECT_TRUE(waitUntil([&] {
        voice->endLine();
        return questions() == 1 && voice->asked.size() == 2;
    }));
    EXPECT_EQ(voice->asked.front().text, "Okay, I'll leave it.");
}

TEST_F(BrainTurnsTest, NeverMindIsForTheQuestionAndNotForTheTimerBeforeIt) {
    // The question is taken back once while Vebo is still thinking and once while it speaks the
    // answer. Both times the older timer has to survive.
    for (const bool isAnswered : {false, true}) {
        assistant->handleUtterance("timer 10 minutes");
        voice->endLine();
        clock.advance(1s);
        ask("why is the sky blue", {isAnswered ? "answer" : "stall"});
        EXPECT_TRUE(
            waitUntil([&] { return isAnswered ? voice->isSpeaking : model.voice().isThinking(); }));
        assistant->handleUtterance("never mind");
        EXPECT_FALSE(model.voice().isThinking() || voice->isSpeaking) << isAnswered;
        EXPECT_EQ(model.everyday().timers().size(), 1) << isAnswered;
        // Removes the timer, so that the next round can again expect exactly one.
        assistant->handleUtterance("cancel the timer");
        voice->endLine();
    }
}

TEST_F(BrainTurnsTest, SaysSoWhenNobodyAnswers) {
    ask("why is the sky blue", {"500"});
    EXPECT_EQ(spoken(),
              QStringList("No online model is answering: try again shortly, or set one up "
                          "in Settings → AI."));
    // The band may come later than the spoken line, so it is awaited before its text is read.
    ASSERT_TRUE(waitUntil([&] { return model.stealth().band().has_value(); }));
    EXPECT_TRUE(model.stealth().band()->answer.contains("ollama pull"));

    ask("why is the sky blue", {"500"});
    EXPECT_EQ(spoken().size(), 1);
    EXPECT_FALSE(model.stealth().band()) << "that advice is given once";

    // From here on Vebo can settle the requests without a model, so its own answer has to take the
    // place of the line about online models.
    ask("open the tollbooth", {"500"});
    EXPECT_EQ(spoken(), QStringList("I can't find tollbooth."));
    // Not waited for: the alarm is requested while this question is open, and its confirmation
    // must still be the first line.
    ask("does the parcel come tomorrow", {"500"});
    ask("set an alarm for 7", {"500"});
    EXPECT_TRUE(spoken().value(0).startsWith("Alarm set for"));
    assistant->handleUtterance("cancel the alarm");
    // This fails and changes nothing. "undo that" then refers to it and doesn't reach back to the
    // alarm.
    ask("order me a pizza", {"500"});
    spoken();
    ask("undo that", {"500"});
    EXPECT_TRUE(spoken().value(0).startsWith("The last time I changed nothing."));
    ask("no", {"500"});
    ask("how much time is left", {"500"});
    EXPECT_EQ(spoken(), QStringList("No timers running."));
    ask("thank you", {"500"});
    EXPECT_EQ(spoken(), QStringList("You're welcome!"));
}

TEST_F(BrainTurnsTest, AsksForAMissingTimeWhereNobodyElseDoes) {
    // With every provider failing, Vebo has to ask for the time itself and relate the reply to its
    // question: "ten" after "For how long?" becomes 10 minutes, "half past seven" sets the alarm,
    // and "no" drops the request.
    for (const auto &[request, question, answer, done] :
         {std::tuple("set a timer for the pasta", "For how long?", "ten",
                     "Timer set for 10 minutes"),
          {"wake me up tomorrow", "At what time?", "make it half past seven", "Alarm set for"},
          {"set a timer", "For how long?", "no", "Okay."}}) {
        ask(request, {"500"});
        EXPECT_EQ(spoken(), QStringList(question));
        ask(answer, {"500"});
        EXPECT_TRUE(spoken().value(0).startsWith(done)) << answer;
    }
    ask("what reminders do I have", {"500"});
    EXPECT_FALSE(spoken().value(0).startsWith("No online model")) << "that needs none";
}

TEST_F(BrainTurnsTest, WhatIsRefusedDoesNotGoAlongWithTheNextQuestion) {
    // A 400 turns down the request itself, so the question is left out of what is sent next. A 500
    // only says that the server failed, so the question stays in the conversation.
    for (const auto &[manner, goesAlong] : {std::pair("400", false), {"500", true}}) {
        ask("which poison is it", {manner});
        EXPECT_TRUE(spoken().join(' ').contains("No online model is answering: try again shortly"));
        ask("why is the sky blue", {"answer"});
        EXPECT_TRUE(waitUntil([&] { return !voice->asked.empty(); }));
        EXPECT_EQ(providers.requests.last().body.contains("poison"), goesAlong) << manner;
    }
}

TEST_F(BrainTurnsTest, WritesThatNobodyAnswersOnceTheUserHasGoneOn) {
    ask("why is the sky blue", {"stall"});
    ASSERT_TRUE(waitUntil([&] { return model.voice().isThinking(); }));
    assistant->handleUtterance("timer 10 minutes");
    voice->endLine();
    // Moves the clock a second per look until the stalled question is given up, without fixing how
    // long that takes.
    ASSERT_TRUE(waitUntil([&] {
        clock.advance(1s);
        return model.stealth().band().has_value();
    }));
    EXPECT_TRUE(model.stealth().band()->answer.startsWith("No online model is answering"));
    // The lines since ask() include the timer's confirmation, but the failure may stand only in
    // the band.
    EXPECT_FALSE(spoken().contains(model.stealth().band()->answer));
}

TEST_F(BrainTurnsTest, SaysSoWhenAnAnswerIsNotWhole) {
    // For a reply that ends after "And": the first sentence is already spoken and can't be taken
    // back, so a second line admits that the rest is missing.
    const QString brokeOff = "All good.|The answer broke off.";
    // A valid call. One case puts it after prose with a stray quotation mark, another repeats it
    // 40 times; each has to start a single timer.
    const QString timer = R"({"tool": "timer", "args": {"action": "start", "seconds": 60}})";
    // "rest" in a manner stands for the text in rest. heard joins the spoken lines with '|' and is
    // compared whole, or only as a beginning where timers are expected. Where a second manner
    // follows, the first reply is unusable or cut short and another is fetched; "All good." must
    // still be heard only once.
    const struct {
        QStringList manners;
        QString rest, heard;
        int timers = 0;
    } cases[] = {
        {{"text+rest+length", "text"}, R"({"actions": [{"tool": "tim)", "All good."},
        {{"text+rest+close"}, "And", brokeOff},
        {{"text+rest", "text"}, R"({"actions": [{"tool": "tim)", "All good."},
        {{"text+rest"}, R"({"actions": [{"tool": "timer", "args": "one minute"}]})", "All good."},
        {{"rest", "text"}, R"(<think>Hm.</think>{"actions": []})", "All good."},
        {{"rest", "text"}, QString(20'000, ' ') + "Hi", "All good."},
        {{"rest+number"}, "<think>Hm.</think>**Rome**: ", "Rome: 753"},
        {{"rest"}, R"(A 5" egg. {"actions": [)" + timer + "]}", "Timer set for 1 minute", 1},
        {{"text+rest"},
         R"({"actions": [)" + QStringList(40, timer).join(',') + "]}",
         "Timer set for 1 minute",
         1},
    };
    for (const auto &[manners, rest, heard, timers] : cases) {
        SCOPED_TRACE(rest.left(80).toStdString());
        // Timers of earlier cases may still be there, so only the difference counts.
        const qsizetype before = model.everyday().timers().size();
        providers.rest = rest;
        ask(timers ? "the egg needs one minute" : "why is the sky blue", manners);
        // isThinking() is already false once the first sentence is out, so spoken() alone could
        // return before the rest of the reply has been dealt with.
        ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
        const QString all = spoken().join('|');
        EXPECT_TRUE(timers ? all.startsWith(heard) : all == heard) << all.toStdString();
        EXPECT_EQ(model.everyday().timers().size() - before, timers);
    }
}

TEST_F(BrainTurnsTest, HasABrainDoWhatItOnlyClaimsToHaveDone) {
    const QString call =
        R"({"actions": [{"tool": "timer", "args": {"action": "start", "seconds": 60}}]})";
    const struct {
        QString second, heard;
        int timers;
    } cases[] = {
        {call, "Timer set for 1 minute.", 1},
        {"For how long?", "For how long?", 0},
        {"Done!", "I haven't done anything.", 0},
    };
    providers.firstSentence = "Done!";
    for (const auto &[second, heard, timers] : cases) {
        SCOPED_TRACE(second.toStdString());
        const qsizetype before = model.everyday().timers().size();
        providers.rest = second;
        ask("look after the eggs", {"text", "rest"});
        ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
        EXPECT_EQ(spoken().join('|'), heard);
        EXPECT_EQ(model.everyday().timers().size() - before, timers);
    }
}

TEST_F(BrainTurnsTest, LeavesSmallTalkAndItsSequelToTheBrain) {
    EXPECT_EQ(said("continue"), "There's nothing to continue.");
    // The order counts: "continue" goes to the brain here because a brain has just answered "thank
    // you", whereas on its own, above, Vebo answered it alone.
    for (const char *words : {"thank you", "continue"}) {
        ask(words, {"text"});
        ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
        EXPECT_EQ(spoken(), QStringList("All good.")) << words;
    }
}

TEST_F(BrainTurnsTest, TellsNobodyWhatItWasToForget) {
    const auto isTold = [&] {
        return std::ranges::any_of(providers.requests, [](const FakeProvider::Request &request) {
            return request.body.contains("Zorro");
        });
    };
    // The second wish is the same in Italian; the reply is English for both.
    for (const char *words : {"forget what I said", "dimentica quello che ho detto"}) {
        ask("why is my bike called Zorro", {"answer"});
        spoken();
        // Makes sure that the name was sent at all, or its absence further down would prove
        // nothing.
        EXPECT_TRUE(isTold());
        EXPECT_EQ(said(words), "I've forgotten what we talked about.");
        // Leaves only the requests made after the forgetting to be searched.
        providers.requests.clear();
        ask("why is the sky blue", {"answer"});
        spoken();
        EXPECT_FALSE(isTold()) << words;
    }
}

TEST_F(BrainTurnsTest, KnowsWhatCameOfTheLastRequests) {
    // The situation pairs each request with its outcome, and a failed one with its error, so that
    // a brain can be told of both.
    const auto isToldOf = [&](const char *did) {
        return assistant->conversation().context.situation().whole.contains(did);
    };
    assistant->handleUtterance("timer 3 minutes");
    assistant->handleUtterance("close this window");
    EXPECT_TRUE(isToldOf("\"timer 3 minutes\" → Timer set for 3 minutes."));
    EXPECT_TRUE(isToldOf("\"close this window\" → error: There's no open window."));
    // Ten minutes later the request is no longer listed.
    clock.advance(10min);
    EXPECT_FALSE(isToldOf("timer 3 minutes"));
}

TEST_F(BrainTurnsTest, ChangesATimerThatHasJustBegun) {
    // Lengths in seconds, with 0 for a timer that has none. Comparing the whole list also shows
    // that a change doesn't add a second timer.
    const auto lengths = [&] {
        QList<int> seconds;
        for (const VeboTimer &timer : model.everyday().timers())
            seconds += timer.duration.value_or(0);
        return seconds;
    };
    assistant->handleUtterance("timer 3 minutes for the eggs");
    assistant->handleUtterance("make it ten minutes");
    EXPECT_EQ(lengths(), QList<int>{600});
    EXPECT_EQ(model.everyday().timers().first().label, "eggs");
    // Changes apply to the timer as it now stands: 180 s became 600, and this makes it 300.
    assistant->handleUtterance("no, 5 minutes");
    EXPECT_EQ(lengths(), QList<int>{300});
    // Once another request has come between, "make it ten minutes" no longer means the timer,
    // which stays at 300 s.
    assistant->handleUtterance("volume 30");
    assistant->handleUtterance("make it ten minutes");
    EXPECT_EQ(lengths(), QList<int>{300});
}

TEST_F(BrainTurnsTest, TakesTheKeysWhenTheyCome) {
    auto keychain = std::make_unique<MemoryKeychain>(clock);
    keychain->mood = MemoryKeychain::Mood::asksForItsPassword;
    keychain->stored["groq"] = "k";
    // Taken before the pointer is moved away. The object itself stays where it is, so the
    // reference holds while the new assistant keeps the keychain.
    MemoryKeychain &locked = *keychain;
    // The model outlives the restart and still says true from the constructor; without this the
    // wait below would end at once.
    model.brains().setHasUpperBrain(false);
    restart(std::move(keychain));
    EXPECT_TRUE(waitUntil([&] { return model.brains().hasUpperBrain(); }))
        << "those that need no key";
    clock.advance(1min);
    // Set before the prompt completes, so that whoever then reads the keys finds the keychain
    // working.
    locked.mood = MemoryKeychain::Mood::works;
    locked.passwordTyped.complete();
    // groq comes first in the chain only after its stored key has been read, which shows that a
    // late password still counts.
    EXPECT_TRUE(waitUntil([&] {
        return assistant->services()
                   .brains.upper.runner()
                   .chain(Lane::quick, Privacy::anybody)[0]
                   .provider == "groq";
    }));
}

} // namespace

// How the jobs stand is no observation for the model, yet it stays in the conversation.
TEST_F(BrainTurnsTest, WhatIsPrivateReachesNobodyWhoKeepsALog) {
    // The call has Vebo read how the jobs stand, which puts something private into the
    // conversation.
    providers.rest = R"({"actions": [{"tool": "jobs", "args": {"action": "status"}}]})";
    ask("why is the sky blue", {"answer"});
    ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
    // The fake records the host of each request, so the provider is recognized by the host of its
    // catalog address.
    const QString keepsALog = QUrl(ProviderCatalog::entry("kilo")->baseURL).host();
    const auto wasAsked = [&] {
        return std::ranges::any_of(providers.requests, [&](const FakeProvider::Request &request) {
            return request.host == keepsALog && request.path.endsWith("/chat/completions");
        });
    };
    // Before anything private was read this provider was asked, so its absence later is due to
    // what was read.
    ASSERT_TRUE(wasAsked());

    // With the status in the conversation, the next question is sent once, and to another host.
    providers.requests.clear();
    ask("why is grass green", {"answer"});
    ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
    EXPECT_EQ(questions(), 1);
    EXPECT_FALSE(wasAsked());

    // A new question is for anybody, but not what was read.
    spoken();
    providers.requests.clear();
    providers.rest = "Perché no?";
    // ask() sets "*" afterwards, yet this host keeps its own manner. The others fail with 500, so
    // the question has to come round to this one.
    providers.setManners(keepsALog, {"answer"});
    ask("why is snow white", {"500"});
    ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
    EXPECT_EQ(spoken().join(' '), "All good. Perché no?");
    ASSERT_TRUE(wasAsked());
    const QString jobs = "Nothing is running";
    EXPECT_TRUE(providers.requests.first().body.contains(jobs.toUtf8())) << "others may read it";
    // More than the status is withheld: "sky" and "grass" come from the earlier questions, so this
    // host gets the new question without the talk before it.
    for (const FakeProvider::Request &request : std::as_const(providers.requests))
        if (request.host == keepsALog)
            for (const QString &secret : {jobs, QString("sky"), QString("grass")})
                EXPECT_FALSE(request.body.contains(secret.toUtf8())) << secret.toStdString();
}

// A call that names something unclearly, or what isn't there, is told what there is.
TEST_F(BrainTurnsTest, WhatThereIsReachesNobodyWhoKeepsALog) {
    // "operation" fits two of the reminders below and "plumber" fits nothing, so each call is one
    // that can't be carried out as it stands.
    const std::pair<const char *, const char *> calls[] = {
        {"reminders", R"("action": "remove", "title": "operation")"},
        {"reminders", R"("action": "remove", "title": "plumber")"},
        {"change_note", R"("action": "add", "title": "plumber", "text": "tiles")"},
    };
    const Deed known[] = {deed::AddReminder{"First kidney operation", {}},
                          deed::AddReminder{"Second kidney operation", {}},
                          deed::Note{"no salt", "Kidney"}};
    // Performed directly instead of being said, so the entries exist without the test having
    // spoken of them to a brain.
    for (const Deed &deed : known)
        runTask(assistant->conversation().performer.perform(deed, {.isByBrain = true}));
    const QString keepsALog = QUrl(ProviderCatalog::entry("kilo")->baseURL).host();
    for (const auto &[tool, arguments] : calls) {
        SCOPED_TRACE(QString("%1 %2").arg(tool, arguments).toStdString());
        // Each call starts without the titles that an earlier round brought into the conversation.
        assistant->services().brains.upper.forgetConversation();
        providers.rest =
            QString(R"({"actions": [{"tool": "%1", "args": {%2}}]})").arg(tool, arguments);
        // What the first question brings to light could go along with the second, so both are sent
        // before the requests are searched.
        for (const char *question : {"see to that for me, would you", "why is the sky blue"}) {
            ask(question, {"answer"});
            ASSERT_TRUE(waitUntil([&] { return !model.voice().isAnswering(); }));
        }
        // Taking the list out also empties it for the next call. The text is lowered first, since
        // one entry is written "Kidney".
        for (const FakeProvider::Request &request : std::exchange(providers.requests, {}))
            EXPECT_FALSE(request.host == keepsALog && request.body.toLower().contains("kidney"));
    }
}
