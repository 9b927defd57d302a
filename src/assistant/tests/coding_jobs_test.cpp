/*
 * Follows coding jobs from the user's order through an agent's requests and questions to the news
 * of the result. The fake agents act on what stands between braces in the prompt, or on a script
 * such as .fake-claude in the project, while the tests play the user by typing with say() or
 * speaking with speak(). Vebo's time is a fake clock, but agents need real time, hence the many
 * waits. hears() plays on until a line has been said and also accepts one from earlier in the
 * test, whereas begins() stops while the line is still being spoken, which matters where an
 * interruption is tested.
 */
#include "assistant/tests/coding_jobs_fixture.h"
#include "model/notch/notch.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "platform/fake/fake_screen.h"

using namespace vebo;

TEST_F(CodingJobsTest, ARequestAboutTheScreenBringsItsText) {
    // The braces stand in the text on the screen and not in the order, so the agent can report
    // this result only if the screen's text was handed to it.
    desktop->screen->text = {{"{result I have read the error.}", {10, 10, 200, 20}}};
    say("claude code, fix this error in project orto");
    EXPECT_TRUE(hears("Claude Code is done in orto: I have read the error."));
}

// The script asks, writes and reports in that order, so b.txt appears only after the "yes". The
// news counts that one file, although the script itself was written into the project as well.
TEST_F(CodingJobsTest, FromTheRequestToItsResult) {
    orto.write(".fake-claude", "ask Bash npm test; write b.txt x; result They pass.");
    say("claude code, fix the tests in project orto");
    EXPECT_TRUE(hears("Asking Claude Code in orto."));
    EXPECT_TRUE(hears("Claude Code wants to use Bash: npm test. Allow?"));
    EXPECT_EQ(model.notch().page(), NotchPage::jobs);
    say("yes");
    EXPECT_EQ(model.notch().toast()->text, "Allowed");
    EXPECT_TRUE(hears("Claude Code is done in orto: They pass. 1 new file: b.txt; +1 −0."));
}

TEST_F(CodingJobsTest, ClaudeIsClaudeCodeWhereThereIsNoApplicationOfThatName) {
    // The name "claude" can stand for the agent only once the agent has been found. Looking for it
    // takes real time after the start.
    ASSERT_TRUE(waitUntil(
        [&] { return assistant->services().agents.installed().contains(AITarget::claudeCode); }));
    say("claude, fix the tests in project orto {result They pass.}");
    EXPECT_TRUE(hears("Asking Claude Code in orto."));
    EXPECT_TRUE(hears("Claude Code is done in orto: They pass."));
    // No work on a project this time, so the words go to the chat application, which is not there.
    // The agent does not take the story in its place.
    say("claude, tell me a story");
    EXPECT_TRUE(hears("Claude hit a problem: Claude is not installed"));
}

TEST_F(CodingJobsTest, EscapeKeepsAPromptOutOfAChatApplication) {
    desktop->installed = {{.path = "/apps/chatgpt.desktop", .windowClasses = {"chatgpt"}}};
    say("claude code in orto work {wait 60}");
    say("ask chatgpt for a recipe");
    // A prompt for a chat application counts as a job too, here the second. The key must stop that
    // one and leave the agent's job alone.
    ASSERT_TRUE(waitUntil([&] { return state(2) == JobState::running; }));
    Q_EMIT keys->keyPressed(true);
    EXPECT_EQ(state(1), JobState::running);
    EXPECT_EQ(state(2), JobState::stopped);
}

TEST_F(CodingJobsTest, StopToTheNewsOfOneJobTellsWhoStillWorks) {
    say("claude code in orto work {wait 60}");
    say("claude code in shop write {result Written.}");
    ASSERT_TRUE(begins("Claude Code is done in shop"));
    // Goes straight to the assistant, as say() would first let a second pass. The news is still
    // being spoken, so "stop" silences it, and the job in orto lives on and is mentioned.
    assistant->handleUtterance("stop");
    EXPECT_TRUE(hears("Claude Code is still working in orto."));
}

// While "Asking Claude Code" is being spoken, even a mild "never mind" takes the order back. The
// next test shows that the same words spare a job once the talk has moved on.
TEST_F(CodingJobsTest, WhoeverStopsTheAnnouncementOfAJobMeansTheJob) {
    for (const char *words : {"stop", "never mind", "no, wait", "lascia stare"}) {
        say("claude code in orto work {wait 60}");
        ASSERT_TRUE(begins("Asking Claude Code in orto."));
        assistant->handleUtterance(words);
        EXPECT_TRUE(hears("I stopped Claude Code in orto.")) << words;
        EXPECT_TRUE(waitUntil([&] { return model.jobs().runningCount() == 0; })) << words;
        // hears() searches everything said so far, so the line of this round would otherwise
        // satisfy the next one.
        voice->asked.clear();
    }
}

TEST_F(CodingJobsTest, OnlyStopEndsAJobThatWasNotHeardOfLast) {
    say("claude code in orto one {text Working.; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running; }));
    hearOut();
    for (const char *words : {"never mind", "lascia stare"}) {
        // Makes the answer about the time the last thing heard, so that "never mind" refers to it
        // and the job keeps running. A plain "stop" afterwards does reach the job.
        say("what time is it");
        hearOut();
        say(words);
        hearOut();
        EXPECT_EQ(state(1), JobState::running) << words;
    }
    say("stop");
    EXPECT_TRUE(waitUntil([&] { return state(1) == JobState::stopped; }));
}

// Unlike "never mind", "undo that" skips the question about the time, which left nothing to undo,
// and goes back to the order that started the job.
TEST_F(CodingJobsTest, AnOrderIsUndoneWhateverWasAskedSince) {
    say("claude code in orto one {text Working.; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running; }));
    say("what time is it");
    hearOut();
    say("undo that");
    EXPECT_TRUE(waitUntil([&] { return state(1) == JobState::stopped; }));
}

TEST_F(CodingJobsTest, WorkThatGoesOnIsTakenBack) {
    say("claude code in orto one {result One.}");
    ASSERT_TRUE(hears("Claude Code is done in orto: One."));
    // "continue" carries no braces, so the agent takes its part from this file. It has to be
    // written before the order, and its long wait keeps the job alive until it is stopped.
    orto.write(".fake-claude", "text Working.; wait 60");
    say("continue");
    ASSERT_TRUE(begins("Continuing with Claude Code in orto."));
    assistant->handleUtterance("no, wait");
    EXPECT_TRUE(hears("I stopped Claude Code in orto."));
}

TEST_F(CodingJobsTest, NeverMindRefusesWhatStopEnds) {
    say("claude code in orto one {ask Bash ls one; result One.}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash"));
    hearOut();
    say("lascia stare");
    EXPECT_TRUE(hears("Claude Code is done in orto: I may not use Bash."));
    say("claude code in orto two {question; wait 60}");
    ASSERT_TRUE(begins("Claude Code asks"));
    hearOut();
    say("stop");
    EXPECT_EQ(state(2), JobState::stopped);
}

// "tell claude to" can mean an answer or a new order. The first one answers question 1 even after
// talk about the time, and the count of running jobs stays at 1. The second is an order of its own
// and makes it 2.
TEST_F(CodingJobsTest, WhatAnAgentIsToldAnswersItsQuestion) {
    say("claude code in orto one {question; wait 60}");
    ASSERT_TRUE(begins("Claude Code asks: Question 1 of 3"));
    hearOut();
    say("what time is it");
    hearOut();
    say("tell claude to use what the others use");
    EXPECT_TRUE(begins("Question 2 of 3"));
    EXPECT_EQ(model.jobs().runningCount(), 1);
    hearOut();
    say("tell claude to write a readme");
    EXPECT_TRUE(waitUntil([&] { return model.jobs().runningCount() == 2; })) << "no answer to that";
}

TEST_F(CodingJobsTest, WhatWasRefusedCanBeAllowedUntilTheUserAnswers) {
    // Here the agent does not wait for an answer: the tool was denied and the job runs to its end.
    // What was denied is still announced like a request and stays on a card.
    say("claude code in orto one {denied Bash npm test; result I may not. Shall I go on without?}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash: npm test."));
    hearOut();
    // The agent's closing question is left out of the news. The "yes" below therefore has one
    // meaning, the card with "npm test".
    EXPECT_TRUE(hears("Claude Code is done in orto: I may not."));
    EXPECT_TRUE(model.notch().showsCard());
    EXPECT_EQ(asked(), "npm test");
    say("yes");
    // The finished job can't take the permission any more, so a second one is started with it.
    EXPECT_TRUE(waitUntil([&] { return model.jobs().jobChips().size() == 2; })) << "it tries again";
}

TEST_F(CodingJobsTest, WhatTheUserHasRefusedCanStillBeAllowed) {
    say("claude code in orto one {text Working.; ask Bash npm test; result Done.}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash: npm test."));
    hearOut();
    say("no");
    EXPECT_TRUE(hears("Claude Code is done in orto: I may not use Bash."));
    // The job that is resumed gets a prompt without braces, so its part has to come from the
    // script file.
    orto.write(".fake-claude", "result It passes.");
    say("actually, allow it");
    EXPECT_TRUE(hears("Okay, I'll tell Claude Code."));
    EXPECT_TRUE(hears("Claude Code is done in orto: It passes."));
    const JobPointer again = assistant->services().agents.manager().jobs().last();
    // The late permission is narrow: the new job may run this one command, not Bash as a whole,
    // and it resumes the old session and so keeps what the agent knew.
    EXPECT_EQ(again->options.allowedTools, QStringList("Bash(npm test)"));
    EXPECT_TRUE(again->options.resumeID);
    // The offer is used up by the first time. A repeated permission must not start a third job.
    say("actually, allow it");
    EXPECT_EQ(model.jobs().jobChips().size(), 2) << "once";
    say("status");
    EXPECT_TRUE(hears("Nothing is running. Claude Code · orto, last: “It passes.”"));
}

TEST_F(CodingJobsTest, AStatusEndsWithWhatCanBeReadAloud) {
    for (const auto &[written, told] : {std::pair("I run it now: ```npm test", "I run it now:"),
                                        {"The port is {\"port\": 80, ", "The port is"}}) {
        orto.write(".fake-claude", QByteArray("text ") + written + "; wait 60");
        say("claude code in orto one");
        // Waits for the whole text, since a status asked for in the middle of it would quote less.
        // The second text ends in a space, which the transcript drops, hence trimmed().
        ASSERT_TRUE(waitUntil([&] {
            const auto &run = model.jobs().run();
            return run && run->transcript().plainText() == QString(written).trimmed();
        }));
        hearOut();
        say("how is it going");
        EXPECT_TRUE(
            hears(QString("1 job running: Claude Code · orto. Claude Code, last: “%1”").arg(told)));
        say("stop");
        ASSERT_TRUE(waitUntil([&] { return model.jobs().runningCount() == 0; }));
    }
}

// A request that may destroy something takes "confirm" and nothing weaker. "yes" brings a
// reminder, and "no, wait" leaves the request open, where a plain "no" refuses it.
TEST_F(CodingJobsTest, ADestructiveActionNeedsItsOwnWord) {
    say("claude code in orto clean up {ask Bash rm -rf build; ask Bash rm -rf src}");
    EXPECT_TRUE(hears("Careful: Claude Code wants to do something that may be destructive, rm -rf "
                      "build. Say “confirm” "
                      "to go ahead, or “no”."));
    say("yes");
    EXPECT_TRUE(
        hears("That may be destructive (rm -rf build): say “confirm” to go ahead, or “no”."));
    say("no, wait");
    EXPECT_TRUE(hears("Take your time."));
    EXPECT_EQ(asked(), "rm -rf build");
    say("confirm");
    ASSERT_TRUE(waitUntil([&] { return asked() == "rm -rf src"; }));
    ASSERT_TRUE(begins("Careful"));
    // Sent without the second that say() lets pass. The card for "rm -rf src" has only just
    // replaced the one for "rm -rf build", so this word may still have been meant for the old one
    // and must not count.
    assistant->handleUtterance("confirm");
    EXPECT_EQ(asked(), "rm -rf src") << "nobody reads a card that fast";
    say("no");
    EXPECT_TRUE(hears("Claude Code is done in orto: I may not use Bash."));
}

TEST_F(CodingJobsTest, AnAnswerIsForTheRequestThatWasAsked) {
    startTwo("ask Bash ls one; result One.", "ask Bash ls two");
    EXPECT_EQ(asked(), "ls one");
    // Both jobs wait, but the request of orto is the one read out. The "yes" lets job 1 finish,
    // and the request of shop is then read with its project's name instead of being approved along
    // with it.
    speak("yes");
    EXPECT_TRUE(hears("Claude Code (shop) wants to use Bash: ls two. Allow?"));
    EXPECT_TRUE(hears("Claude Code is done in orto: One."));

    hearOut();
    // Takes the request away together with its job, so that the "confirm" that follows has nothing
    // left to act on.
    say("stop");
    EXPECT_EQ(state(2), JobState::stopped);
    EXPECT_EQ(asked(), "");
    say("confirm");
    EXPECT_TRUE(hears("There's nothing to confirm."));
}

TEST_F(CodingJobsTest, AYesAfterAnothersNewsIsStillForTheRequest) {
    // The job in shop waits until this file exists. The test can thus let it finish at a chosen
    // moment, after the request of orto has been read out.
    const QString go = QDir::homePath() + "/go";
    say("claude code in shop two {until " + go + "; result Two.}");
    say("claude code in orto one {ask Bash ls one; wait 60}");
    ASSERT_TRUE(begins("Claude Code (orto) wants to use Bash: ls one"));
    hearOut();
    ASSERT_TRUE(QFile(go).open(QFile::WriteOnly));
    EXPECT_TRUE(hears("Claude Code is done in shop: Two."));
    hearOut();
    // The news from shop was the last thing spoken, yet the card still shows the request of orto.
    // The "yes" goes by what is open, not by what was said last.
    EXPECT_EQ(asked(), "ls one");
    say("yes");
    EXPECT_EQ(state(2), JobState::running);
}

TEST_F(CodingJobsTest, AConfirmDoesNotPassOnToAnotherJob) {
    startTwo("ask Bash rm -rf build", "ask Bash git push --force");
    // Opens the microphone while the first request is the current one. Its job is then stopped, so
    // the "confirm" that comes in was begun for a request that is gone and must not approve the
    // push of the other job.
    assistant->talk();
    clock.advance(0ms);
    assistant->stopShownRun();
    speak("confirm");
    EXPECT_EQ(state(2), JobState::waiting);

    // Only after its own request has been read out can a "confirm" start the second job again.
    ASSERT_TRUE(begins(
        "Careful: Claude Code (shop) wants to do something that may be destructive, git push"));
    speak("confirm");
    EXPECT_EQ(state(2), JobState::running);
}

// Stopping the shown job must clear up at each stage: first while its line is being spoken, which
// gives way to the next request, then while Vebo listens for an answer, which closes the
// microphone.
TEST_F(CodingJobsTest, ARequestThatGoesTakesItsAnnouncementAndItsListeningAlong) {
    startTwo("ask Bash ls one", "ask Bash ls two");
    assistant->stopShownRun();
    EXPECT_NE(model.voice().speechCaption(), "Claude Code wants to use Bash: ls one. Allow?");
    ASSERT_TRUE(begins("Claude Code (shop) wants to use Bash: ls two"));
    voice->endLine();
    ASSERT_TRUE(waitUntil([&] { return model.voice().isListening(); }));
    assistant->stopShownRun();
    clock.advance(2s);
    EXPECT_FALSE(model.voice().isListening());
}

TEST_F(CodingJobsTest, EachRequestHasItsTurnAndNothingIsSpokenIntoTheMicrophone) {
    // An open brace and quotes inside a command are read out unchanged. A status would cut its
    // text at such a brace, but a request has to name exactly what would be run.
    startTwo(R"(ask Bash echo '{"a": 1' x)", "ask Bash ls two");
    const QString line = R"(Claude Code wants to use Bash: echo '{"a": 1' x. Allow?)";
    EXPECT_EQ(voice->asked.back().text, line);
    voice->endLine(); // "Asking Claude Code in shop." waits behind it
    clock.advance(0ms);
    // The recognized text grows each second, so the user seems to go on talking for 11 seconds.
    // Vebo must say nothing new in that time, or the microphone would pick it up.
    for (int second = 0; second < 11; ++second) {
        recognizer->understand(QString("hm ").repeated(second + 1));
        clock.advance(1s);
    }
    EXPECT_EQ(voice->asked.back().text, line);
    EXPECT_TRUE(hears("Claude Code (shop) wants to use Bash: ls two. Allow?"));
    EXPECT_EQ(asked(), "ls two");
}

// Two kinds of questions compete for one "confirm": one of Vebo's own and one from an agent. The
// newer takes it, which is tried in both orders, and the older stays unanswered.
TEST_F(CodingJobsTest, ConfirmIsForWhatWasAskedLast) {
    bool hasPushed = false;
    const auto askToPush = [&] {
        assistant->services().confirmations.request("Push it?", [&]() -> Task<> {
            hasPushed = true;
            co_return;
        });
    };
    askToPush();
    // An empty text stands for a user who says nothing. The question about the push stays
    // unanswered while the agent's request arrives.
    speak("");
    clock.advance(4s);
    assistant->skipReply(); // of the page that opens after a silence
    assistant->services().agents.continueSession({.project = {"orto", orto.path()}, .id = "S"},
                                                 "{ask Bash rm -r a; ask Bash rm -r b}");
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::waiting; }));
    EXPECT_TRUE(
        hears("Careful: Claude Code wants to do something that may be destructive, rm -r a. Say "
              "“confirm” to go ahead, or “no”."));
    say("confirm");
    EXPECT_FALSE(hasPushed);

    ASSERT_TRUE(waitUntil([&] { return asked() == "rm -r b"; }));
    ASSERT_TRUE(begins("Careful"));
    // Now Vebo's own question is the later one. The word sets off the push and leaves "rm -r b"
    // waiting.
    askToPush();
    say("confirm");
    EXPECT_TRUE(hasPushed);
    EXPECT_EQ(asked(), "rm -r b");
}

// The words typed belong to the question that stood above the field when it was opened, even if
// another has come up in the meantime. Both questions here take a plain "yes", so the count of
// pages and the state of the job show which one got it.
TEST_F(CodingJobsTest, WhatIsTypedAnswersTheQuestionAboveItsField) {
    int pages = 0;
    const auto askToOpen = [&] {
        assistant->services().confirmations.requestYes(
            "Open it?",
            [&]() -> Task<> {
                ++pages;
                co_return;
            },
            nullptr);
    };
    // Closes the notch before the words are handled, so the question they answer has to be
    // remembered from the time the field was open.
    const auto type = [&](const char *words) {
        model.notch().collapse();
        assistant->handleUtterance(words);
        clock.advance(1s);
    };
    Settings::shared().setSpokenReplies(SpokenReplies::off);
    askToOpen();
    assistant->services().speaker.interrupt(); // as the talk key does
    model.notch().openForTyping();
    EXPECT_EQ(model.notch().replyPrompt(), "Open it?");
    assistant->services().matters.putOther(); // "Time's up"
    // The agent's request arrives while the field for "Open it?" is already open. The "yes" must
    // still open the page and leave the job waiting.
    assistant->services().agents.continueSession({.project = {"orto", orto.path()}, .id = "S"},
                                                 "{ask Bash npm test; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::waiting; }));
    type("yes");
    EXPECT_EQ(pages, 1);
    EXPECT_EQ(state(1), JobState::waiting);

    ASSERT_TRUE(waitUntil([&] { return model.notch().showsCard(); }));
    clock.advance(1s); // the card is seen
    model.notch().openForTyping();
    EXPECT_EQ(model.notch().replyPrompt(), "Claude Code wants to use Bash: npm test. Allow?");
    type("yes");
    // Still 1: the second "yes" went to the request of the agent and did not open the page again.
    EXPECT_EQ(pages, 1);
    EXPECT_EQ(state(1), JobState::running);
}

// The card and Vebo's own question both wait for the word "confirm". The question therefore
// replaces the card by a band while it is open, and the card comes back once it has been answered.
TEST_F(CodingJobsTest, AQuestionOfVeboTakesThePlaceOfACard) {
    int pushes = 0;
    const auto askToPush = [&] {
        assistant->services().confirmations.request("Push it?", [&]() -> Task<> {
            ++pushes;
            co_return;
        });
    };
    Settings::shared().setSpokenReplies(SpokenReplies::off);
    say("claude code in orto one {ask Bash rm -rf build; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return model.notch().showsCard(); }));
    clock.advance(1s);
    assistant->services().voice.cancel();
    clock.advance(0ms);

    askToPush();
    EXPECT_EQ(model.notch().phase(), NotchPhase::band)
        << "else the card would seem to ask for the word";
    assistant->talk();
    clock.advance(0ms);
    // No time has passed since the question appeared, so the word counts for neither the push nor
    // the card. Three seconds later the same word is accepted.
    speak("confirm");
    EXPECT_EQ(pushes, 0) << "nobody reads that fast";
    clock.advance(3s);
    speak("confirm");
    EXPECT_EQ(pushes, 1);
    EXPECT_TRUE(waitUntil([&] { return model.notch().showsCard(); }));
    EXPECT_EQ(asked(), "rm -rf build");

    clock.advance(1s);
    // Opens the field while the card is shown and lets the question come in between. The first
    // "confirm" is ignored by both, and say() lets a second pass before the next, which reaches
    // the question.
    model.notch().open(NotchPage::reply);
    ASSERT_TRUE(waitUntil([&] { return model.notch().takesTyping(); }));
    askToPush();
    assistant->handleUtterance("confirm"); // which was begun for the card
    EXPECT_EQ(pushes, 1);
    EXPECT_EQ(asked(), "rm -rf build");
    say("confirm");
    EXPECT_EQ(pushes, 2);
}

TEST_F(CodingJobsTest, WithoutSpeechTheCardAsksAndNoBandHidesIt) {
    Settings::shared().setSpokenReplies(SpokenReplies::off);
    say("claude code in orto one {ask Bash ls one; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return model.notch().showsCard(); }));
    assistant->handleUtterance("what time is it");
    // The boundary is one second after the typed question: at 999 ms the card is shown and the
    // microphone is closed, and with one more millisecond speak() finds Vebo listening.
    clock.advance(999ms);
    EXPECT_TRUE(model.notch().showsCard());
    EXPECT_FALSE(model.voice().isListening());
    clock.advance(1ms);
    speak("yes");
    EXPECT_EQ(asked(), "");

    say("claude code in shop two {ask Bash ls two; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return model.notch().showsCard(); }));
    // With speech off this news needs a band, which would cover the card. It holds back for the
    // whole minute and appears when the card is collapsed.
    assistant->services().announcer.speak("All done.", SpeechKind::jobResult);
    clock.advance(60s);
    model.notch().collapse();
    EXPECT_EQ(model.notch().phase(), NotchPhase::band) << "which could not be read before";
}

// What is spoken in a dictation is text, even if it is the word "yes". The request waits in
// silence until the dictation has ended, and only then is it read out and open to an answer.
TEST_F(CodingJobsTest, ARequestWaitsForTheEndOfADictation) {
    say("claude code in orto one {ask Bash ls one; wait 60}");
    assistant->conversation().listening.toggleDictation();
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::waiting; }));
    recognizer->understand("yes");
    clock.advance(4s);
    recognizer->finish("yes");
    clock.advance(1s);
    EXPECT_EQ(asked(), "ls one");
    ASSERT_TRUE(begins("Claude Code wants"));
    speak("yes");
    EXPECT_EQ(asked(), "");
}

TEST_F(CodingJobsTest, NothingIsHeardBehindALockedScreen) {
    say("claude code in orto one {ask Bash ls one; wait 60}");
    ASSERT_TRUE(begins("Claude Code wants"));
    presence->locked = true;
    // While the screen is locked, neither the end of the line opens the microphone nor does a
    // typed "yes" allow anything.
    clock.advance(2s);
    voice->endLine();
    clock.advance(1s);
    EXPECT_FALSE(microphone->isOpen);
    say("yes");
    EXPECT_EQ(asked(), "ls one");

    // Emptied so that the check after a minute sees new lines only. A request that is still open
    // must not be repeated to a locked screen.
    voice->asked.clear();
    clock.advance(60s);
    EXPECT_TRUE(voice->asked.empty());
    presence->locked = false;
    clock.advance(2s);
    EXPECT_TRUE(begins("Claude Code wants")) << "once more, as nobody may have been there";
}

TEST_F(CodingJobsTest, AChipReadsTheQuestionThatTakesTheAnswer) {
    startTwo("question", "ask Bash ls two");
    speak("the first");
    // Moving to job 2 and back makes job 1 the current one again, and its open question is read,
    // now the second of three. The answer must go there and not to the request of job 2.
    assistant->focusJob(2);
    assistant->focusJob(1);
    ASSERT_TRUE(begins("Claude Code asks: Question 2 of 3"));
    speak("skip");
    // Job 1 runs on at once, although only its second question of three was open: "skip" does not
    // lead to the third.
    EXPECT_EQ(state(1), JobState::running);
    EXPECT_EQ(state(2), JobState::waiting);
}

TEST_F(CodingJobsTest, AnOfferToTryAgainGoesWithAStop) {
    for (const char *stop : {"stop", "stop everything"}) {
        say("claude code in shop one {wait 60}");
        say("claude code in orto two {denied Bash make; result Done.}");
        // Job 2 is done by now and has left an offer to allow "make", while job 1 still works. The
        // count of 1 makes sure of the first half, the text of the request of the second.
        ASSERT_TRUE(
            waitUntil([&] { return asked() == "make" && model.jobs().runningCount() == 1; }));
        hearOut();
        say(stop);
        EXPECT_EQ(model.jobs().runningCount(), 0);
        // Stopping also withdraws the offer. Otherwise a later "yes" could start work again after
        // everything was stopped.
        EXPECT_FALSE(assistant->services().approvals.isOpen());
        clock.advance(6s);
    }
}

TEST_F(CodingJobsTest, TheOneThatIsNamedStops) {
    say("claude code in shop one {text Working.; wait 60}");
    say("claude code in orto two {text Working.; wait 60}");
    // The comparison of the two states means that both jobs are running.
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running && state(2) == state(1); }));
    hearOut();
    say("ferma quello su shop");
    EXPECT_TRUE(hears("I stopped Claude Code in shop."));
    EXPECT_EQ(state(2), JobState::running);
    // Takes the way past the spoken words, with the project in another case than its folder:
    // "Orto" has to find orto.
    assistant->services().agents.stopper().stop(deed::StopJob{.project = "Orto"});
    EXPECT_TRUE(hears("I stopped Claude Code in orto."));
}

// "both of them" means the two agents. The timer, though it was set first and is running too, is
// no part of it.
TEST_F(CodingJobsTest, AllAgentsStopAndTimersGoOn) {
    say("set a timer for 20 minutes");
    say("claude code in orto one {wait 60}");
    say("claude code in shop two {wait 60}");
    ASSERT_TRUE(waitUntil([&] { return state(2) == JobState::running; }));
    say("stop both of them");
    EXPECT_TRUE(hears("I stopped Claude Code in orto and Claude Code in shop."));
    EXPECT_FALSE(assistant->services().timers.isEmpty());
}

TEST_F(CodingJobsTest, WhoeverIsToldToStopDoes) {
    int jobs = 0;
    for (const char *words : {"tell him to stop i changed my mind", "tell claude he can stop",
                              "tell him to stop, I changed my mind", "tell it it can stop now"}) {
        say("claude code in orto one {wait 60}");
        // Jobs of earlier rounds keep their chips, so round one looks at job 1, round two at job 2
        // and so on. The counter goes up only when the stopped job is checked.
        ASSERT_TRUE(waitUntil([&] { return state(jobs + 1) == JobState::running; })) << words;
        hearOut();
        say(words);
        EXPECT_TRUE(hears("I stopped Claude Code in orto.")) << words;
        EXPECT_NE(state(++jobs), JobState::running) << words;
    }
}

TEST_F(CodingJobsTest, StoppedWorkIsResumed) {
    say("claude code in orto one {text Working.; wait 60}");
    // Stops the agent only after its first text, so that there is a session with some work in it
    // to resume.
    ASSERT_TRUE(waitUntil(
        [&] { return model.jobs().run() && model.jobs().run()->transcript().hasText(); }));
    say("stop claude");
    say("ok resume");
    EXPECT_TRUE(hears("Continuing with Claude Code in orto."));
}

TEST_F(CodingJobsTest, SeveralRequestsAreAnsweredAtOnce) {
    startTwo("ask Bash ls one; result One.", "ask Bash ls two; result Two.");
    EXPECT_TRUE(hears("Claude Code (shop) wants to use Bash: ls two. Allow?"));
    // Neither request needs to be the current one: "orto" is found by its name, and "the other
    // one" is what remains. The two results show that each job got its own answer.
    say("yes to orto, no to the other one");
    EXPECT_TRUE(hears("Claude Code is done in orto: One."));
    EXPECT_TRUE(hears("Claude Code is done in shop: I may not use Bash."));
}

TEST_F(CodingJobsTest, OnlyTheirStateTellsHowTheyAreDoing) {
    // A brain is there and would answer "All good." to anything it is asked. The first questions
    // must be answered from the state of the jobs without it.
    providers.setManners("*", {"answer"});
    say("claude code in orto one {text Working.; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running; }));
    hearOut();
    for (const char *question : {"how far is it?", "what is claude up to", "what is it doing"}) {
        say(question);
        EXPECT_TRUE(hears("1 job running: Claude Code · orto.")) << question;
        hearOut();
    }
    // The same words change their meaning: after the brain has spoken about Claude, "what is it
    // doing" follows that talk and goes to the brain, although the job is still running.
    for (const char *question : {"what is claude good at", "what is it doing"}) {
        say(question);
        EXPECT_TRUE(hears("All good.")) << question;
        hearOut();
    }
}

TEST_F(CodingJobsTest, AYesCountsAlsoWhereMoreIsWanted) {
    say("claude code in orto test it {ask Bash npm test; result Tested.}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash"));
    hearOut();
    // One sentence does two things: the request is settled at once, and the rest is carried out as
    // an order of its own.
    say("sure, and set a timer for 5 minutes");
    EXPECT_EQ(asked(), "");
    EXPECT_TRUE(hears("Timer set for 5 minutes."));
    EXPECT_TRUE(hears("Claude Code is done in orto: Tested."));
}

TEST_F(CodingJobsTest, ANoMayTellWhatToDoInstead) {
    say("claude code in orto test it {ask Bash npm test; wait 60}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash"));
    // Neither a yes nor a no, so the request stays open and Vebo asks back. The "no" that follows
    // settles it even with an instruction after it.
    say("yes but later");
    EXPECT_TRUE(hears("Is that a yes? Say “yes” or “no”."));
    speak("no, tell it to use yarn");
    EXPECT_EQ(asked(), "");
    EXPECT_EQ(model.notch().toast()->text, "Denied");
}

TEST_F(CodingJobsTest, AYesForGoodMayHaveMoreWords) {
    say("claude code in orto test it {ask Bash npm test; result Done.}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash"));
    // Asking about the request repeats it and settles nothing. It can be repeated as often as
    // needed, also after the talk has turned to the time.
    say("what does it want to do?");
    EXPECT_EQ(asked(), "npm test");
    EXPECT_TRUE(begins("Claude Code wants to use Bash")) << "once more";
    hearOut();
    speak("hey vebo, what time is it");
    hearOut();
    say("what does the agent want");
    EXPECT_TRUE(begins("Claude Code wants to use Bash")) << "also after something else";
    hearOut();
    say("yes, and always allow that");
    EXPECT_TRUE(model.notch().toast()->text.startsWith("Always allowed"));
}

// For this tool "always" can't be kept as a rule. It counts as a single yes, and the toast says
// "Allowed" and not "Always allowed".
TEST_F(CodingJobsTest, AYesForGoodIsAYesWhereNothingCanBeAllowedForGood) {
    say("claude code in orto test it {ask Grep login; result Done.}");
    ASSERT_TRUE(begins("Claude Code wants to use Grep"));
    say("always");
    ASSERT_TRUE(model.notch().toast());
    EXPECT_EQ(model.notch().toast()->text, "Allowed");
    EXPECT_TRUE(hears("Claude Code is done in orto: Done."));
}

TEST_F(CodingJobsTest, OnlyAnAnswerIsHeardAfterARequest) {
    say("claude code in orto test it {ask Bash npm test; result Done.}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash"));
    // Begins like a yes but isn't one. Right after a request the microphone is open for an answer,
    // so other words neither allow anything nor reach a brain, and the timer in the next sentence
    // is not set either.
    speak("sure I'd love some coffee");
    EXPECT_FALSE(model.voice().isThinking());
    speak("set a timer for one minute");
    EXPECT_TRUE(model.everyday().timers().isEmpty());
    speak("no");
    EXPECT_TRUE(hears("Claude Code is done in orto: I may not use Bash."));
}

TEST_F(CodingJobsTest, AYesThatMayHaveBeenTheOppositeIsAskedForOnceMore) {
    say("claude code in orto test it {ask Bash npm test; result Done.}");
    ASSERT_TRUE(begins("Claude Code wants to use Bash"));
    // The low confidence means the word may have been misheard. The request is kept open until a
    // yes that was clearly understood, for which speak() uses a confidence of 1.
    speak("yes", 0.1);
    ASSERT_TRUE(begins("I didn't get that"));
    speak("yes");
    EXPECT_TRUE(hears("Claude Code is done in orto: Done."));
}

// Walks through three kinds of answer: one option by its place, several options by name in one
// sentence, and free text. A "yes" names no option and brings the question back. The result shows
// that "the second one" became SQLite.
TEST_F(CodingJobsTest, QuestionsAreAnsweredInWords) {
    say("claude code in orto ask me {question}");
    EXPECT_TRUE(hears("Claude Code asks: Question 1 of 3: Which database? Options: 1, Postgres: A "
                      "server of its own; 2, SQLite."));
    say("yes");
    EXPECT_TRUE(hears("Which one? Say the option's number or name."));
    say("the second one");
    EXPECT_TRUE(hears("Question 2 of 3: Which languages? Options: 1, English; 2, Italian; 3, "
                      "German."));
    say("english and german");
    EXPECT_TRUE(hears("Question 3 of 3: What shall I call the file?"));
    speak("notes");
    EXPECT_TRUE(hears("Claude Code is done in orto: You said: SQLite; English, German; notes."));
}

TEST_F(CodingJobsTest, WithoutWorktreesASecondOneInTheSameProjectWaits) {
    // Without worktrees two agents would write into the same folder, so job 2 is queued behind job
    // 1, while job 3 in the other project runs. The queued job counts as running, which makes 3.
    Settings::shared().setAutoWorktree(false);
    say("claude code in orto one {text Working.; wait 60}");
    say("claude code in orto two {result Two.}");
    say("claude code in shop three {text Working.; wait 60}");
    ASSERT_TRUE(waitUntil(
        [&] { return model.jobs().runningCount() == 3 && state(3) == JobState::running; }));
    EXPECT_EQ(state(2), JobState::queued);
    EXPECT_EQ(said("how is it going"), "");
    EXPECT_TRUE(
        hears("3 jobs running: Claude Code · orto, Claude Code · orto (queued), Claude Code "
              "· shop."));
    // Makes job 1 the one that "stop" refers to, as job 3 was ordered last. When it ends, job 2
    // gets its turn in orto and reports "Two."
    assistant->focusJob(1);
    hearOut();
    say("stop");
    EXPECT_TRUE(hears("Claude Code is done in orto: Two."));
    say("stop everything");
    EXPECT_TRUE(waitUntil([&] { return model.jobs().runningCount() == 0; }));
}

TEST_F(CodingJobsTest, AStopThatComesTooLateForAnAnswerIsNotForTheJob) {
    say("claude code in orto one {text Working.; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running; }));
    hearOut();
    History &history = assistant->services().history;
    history.add({History::Kind::question, "tell me about the sea"});
    // Vebo has just answered a question, so the first "stop" is taken for one that came a moment
    // too late for that answer. Five seconds later the same word stops the job.
    history.addSpeech("It is deep.", 1);
    say("stop");
    EXPECT_EQ(state(1), JobState::running);
    clock.advance(5s);
    say("stop");
    EXPECT_TRUE(waitUntil([&] { return state(1) == JobState::stopped; }));
}

TEST_F(CodingJobsTest, EndWithVeboWhichThenSaysSo) {
    for (const WorkspaceProject *project : {&orto, &shop})
        project->write(".fake-claude", "text Working.; wait 60"); // also when it is continued
    QStringList sessions;
    for (const QString project : {"orto", "shop"}) {
        say("claude code in " + project + " one");
        // A session can be continued only by its ID, which the agent sends some time after its
        // start. Both are collected here to be compared after the restarts.
        ASSERT_TRUE(waitUntil([&] {
            return model.jobs().run() && model.jobs().run()->projectName() == project &&
                   model.jobs().run()->sessionID();
        }));
        sessions.append(*model.jobs().run()->sessionID());
    }
    // Four ways to ask for both jobs. The last one takes two sentences: it names no project, so
    // Vebo asks for it and "both" is the answer.
    for (const QStringList &words : {QStringList{"continue"},
                                     {"continue with both"},
                                     {"claude code, continue"},
                                     {"continue with the tests", "both"}}) {
        restart(); // while nobody is there
        // The news must survive a start after which nobody spoke with Vebo, so it has to be there
        // again after the second one.
        restart();
        EXPECT_TRUE(hears("Closing Vebo also stopped the work of Claude Code · orto, Claude Code · "
                          "shop. Say “continue” to go on with all of them."));
        for (const QString &request : words) {
            say(request);
            EXPECT_TRUE(request == words.last() || hears("In which project: orto or shop?"));
        }
        const JobManager &jobs = assistant->services().agents.manager();
        ASSERT_TRUE(waitUntil([&] { return jobs.jobs().size() == 2; }))
            << words.last().toStdString();
        // Each ID is taken off the list once. Two jobs that continued the same session would leave
        // the second without a match.
        QStringList left = sessions;
        for (const JobPointer &job : jobs.jobs())
            EXPECT_TRUE(waitUntil([&] { return left.removeOne(job->run->sessionID()); }));
    }
}

TEST_F(CodingJobsTest, AYesAnswersWhatTheAgentHasAskedAtTheEnd) {
    // The result ends in a question, so a "yes" later on continues the session of the finished
    // job, although no request is open.
    say("claude code in orto one {result All tests pass. Shall I commit?}");
    ASSERT_TRUE(hears("Claude Code is done in orto: All tests pass. Shall I commit?"));
    say("yes please");
    EXPECT_TRUE(hears("Continuing with Claude Code in orto."));
}

TEST_F(CodingJobsTest, ContinueIsForWhoeverSpokeLast) {
    // Forgets the earlier lines first, so that begins() can't find an old "All good." It then
    // waits for the end of the answer, as the next request depends on who spoke last.
    const auto answersWith = [this](const char *request, const QString &line) {
        voice->asked.clear();
        say(request);
        return begins(line) && waitUntil([&] { return !model.voice().isAnswering(); });
    };
    providers.setManners("*", {"answer"});
    say("claude code in orto one {result Done.}");
    EXPECT_TRUE(hears("Claude Code is done in orto: Done."));
    EXPECT_TRUE(answersWith("why is the sky blue", "All good."));
    // The brain spoke last, so it goes on. After the news of job 2 the same word continues the
    // agent.
    EXPECT_TRUE(answersWith("continue", "All good."));
    say("claude code in orto two {result Two.}");
    EXPECT_TRUE(begins("Claude Code is done in orto: Two."));
    EXPECT_TRUE(answersWith("continue", "Continuing with Claude Code in orto."));
}

TEST_F(CodingJobsTest, ProjectsAreLookedForAgain) {
    QDir workspace(QDir::homePath() + "/Desktop/workspace");
    // Removes the links in the workspace, not the repositories they point to. After the restart
    // Vebo knows of no project at all.
    workspace.remove("orto");
    workspace.remove("shop");
    restart();
    ASSERT_TRUE(waitUntil([&] { return model.jobs().projects().isEmpty(); }));
    say("claude code in orto one {result Done.}");
    EXPECT_TRUE(
        hears("I can't find any project. I look for them in the folder ~/Desktop/workspace."));
    // Appears after the search at the start. The next order has to look again to find it, without
    // a restart.
    const WorkspaceProject made("orto");
    say("claude code in orto one {result Done.}");
    EXPECT_TRUE(hears("Claude Code is done in orto: Done."));
    const WorkspaceProject alike("orto-shop");
    // The spoken "orto shop" fits both orto and orto-shop. The longer name wins, and the space
    // stands for the hyphen.
    say("claude code in orto shop two {result New.}");
    EXPECT_TRUE(hears("Claude Code is done in orto-shop: New."));
    const WorkspaceProject later("orto-blog");
    // Opening the field starts a search as well, so the third project is known before any order
    // names it.
    model.notch().openForTyping();
    ASSERT_TRUE(waitUntil([&] { return model.jobs().projects().size() == 3; }));
    say("let's work on orto blog");
    EXPECT_TRUE(hears("Okay, working on orto-blog."));
    workspace.remove("orto-shop");
    workspace.remove("orto-blog");
    // A folder without git is recognized by its name, and the user is told what it lacks instead
    // of that no project was found.
    workspace.mkdir("diary");
    say("claude code, add a list to diary");
    EXPECT_TRUE(hears("The folder diary is no project yet: it has no git. Run “git init” in it, "
                      "then ask me again."));
    workspace.rmdir("diary");
}

TEST_F(CodingJobsTest, TellWhatWentWrong) {
    say("claude code in orto one {error not signed in; exit 1}");
    EXPECT_TRUE(hears("Claude Code hit a problem: not signed in"));
    // Vebo still believes the agent is installed, so the failure shows when the job starts and is
    // told as a problem of that job.
    UserPrograms::remove("claude");
    say("claude code in orto one");
    EXPECT_TRUE(hears("Claude Code hit a problem: Claude Code CLI not found"));
    EXPECT_EQ(said("stop"), "") << "nothing runs any more";
    EXPECT_EQ(said("how is it going"), "Nothing is running.");
}

TEST_F(CodingJobsTest, AnAgentIsLookedForWhenItIsNeeded) {
    // Codex is missing, so the work goes to the agent that is there, and Vebo says so. Once it is
    // installed, the next order finds it without a restart. With neither of them left the order is
    // refused.
    say("codex in orto one {result One.}");
    EXPECT_TRUE(hears("Codex isn't installed. Asking Claude Code in orto."));
    EXPECT_TRUE(hears("Claude Code is done in orto: One."));
    UserPrograms::installAgent("codex");
    say("codex in orto two {text Two.}");
    EXPECT_TRUE(hears("Asking Codex in orto."));
    UserPrograms::remove("codex");
    UserPrograms::remove("claude");
    restart();
    say("codex in orto three");
    EXPECT_TRUE(hears("Codex isn't installed on this computer. Once you have installed it, ask me "
                      "again."));
}

TEST_F(CodingJobsTest, WithoutAModelWorkOnCodeIsAnAgents) {
    // Sets the project for what follows. The next order names neither a project nor an agent and
    // still runs in orto.
    say("let's work on orto");
    EXPECT_TRUE(hears("Okay, working on orto."));
    say("correggi il bug del login {result Fixed.}");
    EXPECT_TRUE(hears("Claude Code is done in orto: Fixed."));
}

TEST_F(CodingJobsTest, AnAgentIsCalledThenToldWhatToDoAndWhere) {
    // The order comes in three parts: the agent, the task and the project. Vebo asks for what is
    // missing, and the prompt at the end joins the task and the place. As none of the parts has
    // braces, the agent takes its part from the script in shop.
    EXPECT_EQ(said("claude code"), "Go ahead.");
    say("write a readme");
    EXPECT_TRUE(hears("Which project?"));
    shop.write(".fake-claude", "result Done.");
    say("in shop");
    EXPECT_TRUE(hears("Claude Code is done in shop: Done."));
    EXPECT_EQ(model.jobs().run()->prompt(), "write a readme — in shop");
}

namespace {

/// All three agents are installed, and only a model on this computer answers.
struct SeveralAgentsTest : CodingJobsTest {
    void SetUp() override {
        CodingJobsTest::SetUp();
        UserPrograms::installAgent("codex");
        UserPrograms::installAgent("gemini");
        modelServer.models = {"qwen3.5:4b"};
        start();
    }
    // The programs would outlast the test, and others count on Codex or Gemini not being
    // installed.
    void TearDown() override {
        UserPrograms::remove("codex");
        UserPrograms::remove("gemini");
    }

    // Starts Vebo anew and returns once the three agents are found and a brain is ready. Claude is
    // then barred as a brain, which leaves the model on this computer to answer, while Claude Code
    // can still work as an agent.
    void start() {
        restart();
        BrainHealth &health = assistant->services().brains.health();
        // Waits for the check of Claude to finish as well. A result that came in later would
        // replace the status that is set below.
        ASSERT_TRUE(waitUntil([&] {
            return agents().installed().size() == 3 && model.brains().brainReady() &&
                   health.statuses().claude.state != BrainStatus::State::checking;
        }));
        health.setStatus({BrainTarget::Kind::claude}, {BrainStatus::State::blocked});
    }
    // Looked up at each call, as a restart may come between two uses.
    CodingJobs &agents() { return assistant->services().agents; }
    /// Waits until the job is there.
    JobPointer job(int id) {
        EXPECT_TRUE(waitUntil([&] { return agents().board().find(id); }));
        return agents().board().find(id);
    }
};

} // namespace

TEST_F(SeveralAgentsTest, WorkSideBySideAndTheirWorkIsMerged) {
    say("claude code in orto one {text Working.; wait 60}");
    say("gemini in shop two {write g.txt x; text Written.}");
    say("codex in orto three {write c.txt x; text Done.}");
    // Job 1 is still at work in orto, so job 3 gets a worktree with a branch of its own. Gemini
    // has shop to itself and needs none.
    const QString branch = job(3)->worktree.value().branch;
    EXPECT_TRUE(hears("Asking Codex in orto. Working in a separate worktree (" + branch + ")."));
    EXPECT_TRUE(hears("Gemini is done in shop: Written. 1 new file: g.txt; +1 −0."));
    EXPECT_TRUE(hears("Codex is done in orto: Done. 1 new file: c.txt; +1 −0. The changes are in "
                      "worktree " +
                      branch + ": say “merge” to bring them into the project."));
    say("what changed"); // with the job that Vebo has just told of
    EXPECT_TRUE(hears("1 new file: c.txt; +1 −0."));
    say("merge");
    EXPECT_TRUE(
        hears("Done: merged " + branch + " into main of orto. Still at work: Claude Code."));

    const Repository origin;
    // Git refuses a push to the branch that is checked out in the receiving repository unless this
    // is set. The remote that the fixture gave orto leads nowhere and is replaced below.
    origin.git({"config", "receive.denyCurrentBranch", "ignore"});
    orto.git({"remote", "set-url", "origin", origin.path()});
    say("push");
    EXPECT_TRUE(hears("Push main of orto to origin? Say “confirm”."));
    // No branch has arrived yet: nothing is pushed before the "confirm". Afterwards c.txt is found
    // there, which the merge had brought into main.
    EXPECT_EQ(origin.git({"branch"}), "");
    say("confirm");
    EXPECT_TRUE(hears("Pushed. Still at work: Claude Code."));
    EXPECT_EQ(origin.git({"show", "main:c.txt"}), "x");
}

TEST_F(SeveralAgentsTest, NewsThatHadToWaitIsToldAsItIsByThen) {
    say("claude code in orto one {text Working.; wait 60}");
    say("codex in orto two {write c.txt x; text Done.}");
    ASSERT_TRUE(waitUntil([&] { return job(2)->state == JobState::done; }));
    // Lets what follows the end of a job finish before the merge is asked for, since the state
    // "done" comes earlier.
    runTask(agents().manager().woundUp(job(2)));
    clock.advance(1s);
    say("merge codex's work");
    ASSERT_TRUE(waitUntil([&] { return !job(2)->worktree; }));
    // The offer to merge is missing from the news. The worktree was merged and removed while the
    // news waited, so it is put into words when it is told and not when the job ends.
    EXPECT_TRUE(hears("Codex is done in orto: Done. 1 new file: c.txt; +1 −0."));
}

TEST_F(SeveralAgentsTest, WhoWasSpokenOfLastGoesOn) {
    say("codex in orto one {text One.}");
    EXPECT_TRUE(hears("Codex is done in orto: One."));
    say("claude code in orto two {result Two.}");
    EXPECT_TRUE(hears("Claude Code is done in orto: Two."));
    // The question makes Codex the one last spoken of, so "continue" goes to it, although Claude
    // Code finished later.
    say("what did codex change");
    EXPECT_TRUE(hears("In orto: No files changed."));
    say("continue");
    EXPECT_TRUE(hears("Continuing with Codex in orto."));
}

TEST_F(SeveralAgentsTest, WhoHasLeftNoWorkGoesOnBesideOthers) {
    say("claude code in orto one {text Working.; wait 60}");
    say("codex in orto two {text Two.}");
    EXPECT_TRUE(hears("Codex is done in orto: Two."));
    // Job 2 changed no files and is completely wound up. Continuing it while Claude Code is at
    // work in orto needs a separate worktree once more.
    runTask(agents().manager().woundUp(job(2)));
    say("continue with codex");
    EXPECT_TRUE(begins("Continuing with Codex in orto. Working in a separate worktree"));
}

TEST_F(SeveralAgentsTest, WhoeverIsNamedGoesOn) {
    say("codex in orto one {text One.}");
    EXPECT_TRUE(hears("Codex is done in orto: One."));
    say("claude code in orto two {text Two.}");
    EXPECT_TRUE(hears("Claude Code is done in orto: Two."));
    say("continue with codex");
    EXPECT_TRUE(hears("Continuing with Codex in orto."));
    EXPECT_TRUE(begins("Codex is done in orto: "));
    hearOut();
    // Gemini has no session to continue here. It gets the last order given in orto, the prompt of
    // job 2, as a new job: the fourth, after the continued one of Codex.
    say("continue with gemini"); // which has done nothing here, and takes over
    EXPECT_TRUE(hears("Asking Gemini in orto."));
    EXPECT_EQ(job(4)->prompt, "two {text Two.}");
}

TEST_F(SeveralAgentsTest, TheUserHearsWhatASeparateWorktreeLacks) {
    // A worktree starts from what is committed, so these three changes are not in it. Vebo names
    // two files and counts the rest: 3 − 2 leaves "1 more".
    for (const char *const name : {"a.txt", "b.txt", "c.txt"})
        orto.write(name, "x");
    say("claude code in orto one {text Working.; wait 60}");
    say("codex in orto two {text Done.}");
    EXPECT_TRUE(hears("Asking Codex in orto. Working in a separate worktree (" +
                      job(2)->worktree.value().branch +
                      "). It lacks what isn't committed yet: a.txt, b.txt and 1 more."));
}

TEST_F(SeveralAgentsTest, AWrittenQuestionCanBeReadBeforeVeboListens) {
    say("codex in orto one {text Done.}");
    EXPECT_TRUE(hears("Codex is done in orto: Done."));
    voice->endLine();
    clock.advance(0ms);
    assistant->services().voice.cancel();
    model.notch().collapse();
    // The question is shown as text now. Listening starts about three seconds after it appears,
    // which leaves time to read it first.
    Settings::shared().setSpokenReplies(SpokenReplies::off);
    say("push");
    ASSERT_TRUE(waitUntil([&] { return model.stealth().band().has_value(); }));
    EXPECT_EQ(model.stealth().band()->answer, "Push main of orto to origin? Say “confirm”.");
    EXPECT_FALSE(assistant->services().voice.isListening());
    clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return assistant->services().voice.isListening(); }));
}

TEST_F(SeveralAgentsTest, WhatOneIsToldIsForTheWorkThatItDoes) {
    orto.write(".fake-claude", "until .git/go; result Done."); // there it is no change
    say("claude code in orto one");
    say("codex in shop two {text Two.}");
    EXPECT_TRUE(hears("Codex is done in shop: Two."));
    const JobPointer first = job(1);
    say("tell claude to add a title");
    const JobPointer next = job(3);
    // The new order goes to the same session, which is still busy, so it waits. It gets no
    // worktree although these are switched on, as it must go on in the folder of the first job.
    EXPECT_EQ(next->state, JobState::queued);
    EXPECT_FALSE(next->worktree);
    orto.write(".git/go", "");
    EXPECT_TRUE(hears("Claude Code is done in orto: Done."));
    say("claude, use tabs"); // it has just answered
    // If neither job had an ID, the comparison below would hold for two empty values and prove
    // nothing.
    ASSERT_TRUE(first->run->sessionID());
    for (const JobPointer &later : {next, job(4)}) {
        EXPECT_TRUE(waitUntil([&] { return later->options.resumeID == first->run->sessionID(); }));
        EXPECT_EQ(later->options.cwd, first->options.cwd);
    }
}

TEST_F(SeveralAgentsTest, ASessionKeepsItsWorktreeOverARestart) {
    say("claude code in orto one {text Working.; wait 60}");
    say("codex in orto two {text Working.; wait 60}");
    const auto worktree = job(2)->worktree;
    ASSERT_TRUE(worktree);
    // Without a session ID there would be nothing to continue after the restart. The worktree is
    // copied beforehand, as the job itself is gone by then.
    ASSERT_TRUE(waitUntil([&] { return job(2)->run->sessionID(); }));
    start();
    const QList<JobSummary> known = agents().summaries();
    ASSERT_EQ(known.size(), 2);
    // Both jobs are known from before the restart only, hence the ID 0 and no entry among the
    // running ones. "continue" makes new jobs of them.
    EXPECT_EQ(known[1], (JobSummary{0, AITarget::codex, "orto", "two {text Working.; wait 60}",
                                    "stopped by the restart"}));
    EXPECT_EQ(agents().reports().status({"orto", orto.path()}),
              "Nothing is running in orto. Stopped by the restart: Claude Code · orto (“one {text "
              "Working.; wait 60}”). Stopped by the restart: Codex · orto (“two {text Working.; "
              "wait 60}”).");
    say("continue");
    ASSERT_TRUE(waitUntil([&] { return agents().manager().jobs().size() == 2; }));
    EXPECT_EQ(job(2)->worktree, worktree);
}

TEST_F(SeveralAgentsTest, AJobThatStillWaitedBeginsAfterARestart) {
    Settings::shared().setAutoWorktree(false);
    say("claude code in orto one {text Working.; wait 60}");
    ASSERT_TRUE(waitUntil([&] { return job(1)->run->transcript().hasText(); }));
    // Job 1 has read its part already, so this changes only what it does when it is continued. It
    // has to end then, or the job of Codex would wait for the folder again.
    orto.write(".fake-claude", "result One.");
    say("codex in orto two {text Two.}");
    ASSERT_TRUE(waitUntil([&] { return agents().manager().jobs().size() == 2; }));
    start();
    EXPECT_TRUE(
        hears("Closing Vebo also stopped the work of Claude Code · orto. The job of Codex · "
              "orto never began. Say “continue” to go on with all of them."));
    say("continue");
    EXPECT_TRUE(hears("Claude Code is done in orto: One."));
    EXPECT_TRUE(hears("Codex is done in orto: Two."));
}

TEST_F(SeveralAgentsTest, ABrainStartsSeveralJobsAndUsesGit) {
    Settings::shared().setAutoWorktree(false);
    orto.write(".fake-codex", "write o.txt x; text Fixed.");
    // The first reply is the model's call, the second its answer when Vebo checks that call. With
    // "NO" in its place the call is not carried out, as a later test shows.
    modelServer.manners = {R"(call orchestrate {"tasks": [
        {"project": "orto", "agent": "codex", "task": "fix"},
        {"project": "shop", "agent": "codex", "task": "test"},
        {"project": "shop", "agent": "codex", "task": "more"}]})",
                           "say YES"};
    // Holds the second job until the file "go" exists. The third shares its folder and stays
    // queued, which gives the test time to cancel it before it begins. The final news counts the
    // two jobs that ran.
    shop.write(".fake-codex", "until go; fail No network");
    say("get codex to fix the menu in orto and add tests in shop");
    EXPECT_TRUE(hears("Starting 3 jobs in parallel: orto with Codex, shop with Codex, shop with "
                      "Codex. I'll tell you when they finish."));
    agents().manager().cancel(job(3)); // which still waits for its turn
    shop.write("go", "");
    EXPECT_TRUE(hears("All done: 2 jobs. orto: done. shop: problem, No network."));

    // Even when a model calls for the push, the user is asked first, in the same words as for a
    // typed order.
    modelServer.manners = {R"(call git {"action": "push", "project": "orto"})"};
    say("please send that off now");
    EXPECT_TRUE(hears("Push main of orto to origin? Say “confirm”."));
}

TEST_F(SeveralAgentsTest, SeveralJobsGoToTheAgentsThatAreNamed) {
    const WorkspaceProject barn{
        "barn"}; // Vebo hasn't seen it yet, and as a brain Claude has failed
    // Claude is barred as a brain by start(), but that must not keep Claude Code from getting a
    // task as an agent. The project barn was made after the start and has to be found as well.
    modelServer.manners = {R"(call orchestrate {"tasks": [
        {"project": "orto", "agent": "claude", "task": "fix {result Fixed.}"},
        {"project": "barn", "agent": "codex", "task": "test {text Tested.}"}]})",
                           "say YES"};
    say("claude should fix the menu in orto while codex adds tests in barn");
    EXPECT_TRUE(hears("Starting 2 jobs in parallel: orto with Claude Code, barn with Codex. I'll "
                      "tell you when they finish."));
}

TEST_F(SeveralAgentsTest, TheQuestionNamesTheJobThatWouldStop) {
    say("claude code in orto write one {text Working.; wait 60}");
    say("codex in shop write two {text Working.; wait 60}");
    ASSERT_TRUE(isActive(job(1)->state) && isActive(job(2)->state));
    // The user means the job in shop, but the model picks job 1, which is in orto, and the check
    // says "NO". Vebo then asks and names the job, so the user can notice the mix-up, and nothing
    // has been stopped.
    modelServer.manners = {R"(call jobs {"action": "cancel", "id": 1})", "say NO"};
    say("the shop one can stop, I'll do it myself");
    EXPECT_TRUE(hears("Stop Claude Code ('write one {text Working.; wait 60}') in orto?"));
    EXPECT_TRUE(isActive(job(1)->state));
}

TEST_F(SeveralAgentsTest, WhatABrainSpokeOfIsNoOldTask) {
    Settings::shared().setAutoWorktree(false);
    orto.write(".fake-codex", "text Done.");
    say("codex, fix the menu in orto");
    EXPECT_TRUE(hears("Codex is done in orto: Done."));
    // From here the talk is about a new idea. "do that" must mean the dark mode and not the menu
    // that Codex fixed before, so the prompt of job 2 is searched for it.
    modelServer.manners = {"say A dark mode would suit it."};
    say("what would suit the shop page best?");
    EXPECT_TRUE(hears("A dark mode would suit it."));
    modelServer.manners = {R"(call delegate {"project": "orto", "agent": "codex",
                                             "task": "add a dark mode"})",
                           "say YES"};
    say("let codex do that in orto");
    EXPECT_TRUE(waitUntil([&] { return agents().manager().jobs().size() == 2; }));
    EXPECT_TRUE(job(2)->prompt.contains("add a dark mode")) << job(2)->prompt.toStdString();
}

TEST_F(SeveralAgentsTest, AnOrderIsMovedOnlyByACorrection) {
    // The first three cases correct the order: job 1 is cancelled, and job 2 takes over its task
    // with another project or another agent. The last one only adds a project, so both jobs go on.
    const struct {
        const char *words;
        AITarget agent;
        const char *project;
        bool isMoved;
    } cases[] = {{"no, I meant in shop", AITarget::claudeCode, "shop", true},
                 {"sorry, with Codex", AITarget::codex, "orto", true},
                 {"no, use Codex", AITarget::codex, "orto", true},
                 {"and in shop", AITarget::claudeCode, "shop", false}};
    for (const auto &[words, agent, project, isMoved] : cases) {
        // Gives each case a Vebo without jobs, so that the numbers begin at 1 again.
        restart();
        say("claude code, fix the header {text Working.; wait 60} in orto");
        ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running; }));
        say(words);
        ASSERT_TRUE(waitUntil([&] { return agents().manager().jobs().size() == 2; })) << words;
        EXPECT_EQ(job(1)->cancelled, isMoved) << words;
        EXPECT_EQ(job(2)->agent, agent) << words;
        EXPECT_EQ(job(2)->run->projectName(), project) << words;
    }
}

TEST_F(SeveralAgentsTest, WhoeverIsAskedForTheProjectGetsTheJobThatWasMeant) {
    // The call lacks the project, so Vebo asks for it. The answer "shop" must complete this call,
    // with its agent and its task, and not become an order of its own.
    modelServer.manners = {R"(call delegate {"agent": "codex", "task": "add a dark mode"})",
                           "say YES"};
    say("get codex to add what we talked about to orto or shop");
    ASSERT_TRUE(hears("In which project: orto or shop?"));
    say("shop");
    ASSERT_TRUE(waitUntil([&] { return agents().manager().jobs().size() == 1; }));
    EXPECT_EQ(job(1)->agent, AITarget::codex);
    EXPECT_EQ(job(1)->run->projectName(), "shop");
    EXPECT_EQ(job(1)->prompt, "add a dark mode");
}

TEST_F(SeveralAgentsTest, WorkOnCodeWaitsForNoBrain) {
    modelServer.manners = {"500"};
    // The model's reply is no use here, yet the order is recognized as work on code. Vebo gets as
    // far as asking for the project, in either of two wordings.
    say("fix the failing unit tests in the code");
    EXPECT_TRUE(hears("In which project: orto or shop?") || hears("Which project?"));
}
