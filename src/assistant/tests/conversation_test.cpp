/*
 * Plays whole conversations against the assistant with a fake voice, microphone, recognizer,
 * desktop and clock. Words come in either through handleUtterance(), as if typed, or through the
 * recognizer while the microphone is open, and some tests depend on that difference. A spoken line
 * lasts until endLine() ends it, and listening, timers and deadlines move on with clock.advance(),
 * so the order of these calls is part of each scenario. The results are read from the model, the
 * lines the voice was asked to say, and the fakes.
 */
#include "assistant/tests/assistant_fixture.h"

#include "base/purpose.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "model/state/voice_state.h"
#include "platform/fake/fake_screen.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A question that no words answer.
struct OpenQuestion : Question {
    using Question::ask;
    using Question::Question;
    // Refusing every answer passes the words on, so that a command given instead of an answer is
    // still obeyed.
    Reception answer(const UserWords &) override { return Reception::notMine; }
};

/// A conversation in which Vebo asks as well.
struct ConversationTest : AssistantTest {
    // Kept until the test ends, since a question has to outlive the call that asks it. As members
    // of the derived fixture they are destroyed before those of AssistantTest.
    std::vector<std::unique_ptr<OpenQuestion>> questions;

    Services &services() { return assistant->services(); }

    /// Vebo asks, and has been heard.
    void ask(const QString &question) {
        // Stops what is still being said, so that the line ended below is the question and not an
        // earlier one.
        services().speaker.stop();
        questions.push_back(std::make_unique<OpenQuestion>(services().io));
        questions.back()->ask(question);
        endLine();
    }
    void endLine() {
        voice->endLine();
        // No time passes, but what is due now gets its turn, such as opening the microphone after
        // a question.
        clock.advance(0ms);
    }
    using Grant = std::optional<GuideQuestion::Grant>;
    // Writes to the caller's variable only once the question is answered. Callers therefore
    // declare the grant before the TaskSlot, so that the task is gone before the variable is.
    Task<> askAboutStep(GuideQuestion::Yes yes, Grant &grant) {
        grant = co_await services().guide.tools().question.ask("Run rm?", yes);
    }
    /// The user says it while the microphone is open, or nothing.
    void say(const QString &words) {
        if (!words.isEmpty())
            recognizer->understand(words);
        // Long enough for listening to end either way: with the words taken, or with nothing heard
        // and the reply page on its way.
        clock.advance(24s);
    }
};

} // namespace

// A bare “yes” is not enough but keeps the request open, while “no” closes it. Another question in
// between sets it aside: “confirm” alone then finds nothing, whereas “yes” has “Push it?” asked
// again, after which “confirm” works. The time limit lies between 59 and 60 seconds.
TEST_F(ConversationTest, RiskyActionsWaitForTheWordConfirm) {
    struct Case {
        QStringList requests;
        // The time between the request and the first answer.
        milliseconds after;
        int runs;
        QString lastLine;
    };
    for (const auto &[requests, after, runs, lastLine] : {
             Case{{"confirm"}, 59s, 1, ""},
             Case{{"confirm"}, 60s, 0, "That was a while ago: ask me again."},
             Case{{"yes"}, 0s, 0, "To go ahead, say “confirm”."},
             Case{{"yes", "confirm"}, 0s, 1, ""},
             Case{{"no"}, 0s, 0, "Okay, I'll leave it."},
             Case{{"no", "confirm"}, 0s, 0, "There's nothing to confirm."},
             Case{{"what time is it", "confirm"}, 0s, 0, "There's nothing to confirm."},
             Case{{"what time is it", "yes"}, 0s, 0, "Push it?"},
             Case{{"what time is it", "yes", "confirm"}, 0s, 1, ""},
         }) {
        int hasRun = 0;
        services().speaker.stop();
        services().confirmations.request("Push it?", [&]() -> Task<> {
            // The action takes a second, so it is still under way when “confirm” has been handled,
            // and counts only after the clock moves on below.
            co_await clock.pause(1s);
            ++hasRun;
        });
        clock.advance(after);
        QString line;
        for (const QString &request : requests) {
            // Silences the previous line, so that what is compared in the end is the reply to the
            // last request.
            services().speaker.stop();
            line = said(request);
        }
        // Lets a confirmed action finish while hasRun, which it refers to, still exists.
        clock.advance(1s);
        EXPECT_EQ(line, lastLine) << requests.join(", ").toStdString();
        EXPECT_EQ(hasRun, runs) << requests.join(", ").toStdString();
    }
}

TEST_F(ConversationTest, ListensForAnAnswerAfterAQuestion) {
    // The microphone opens by itself once the question has been heard. The question refuses the
    // words, so they set a timer, and no reply page opens because something was understood.
    ask("Which one?");
    EXPECT_TRUE(model.voice().isListening());
    say("set a timer for one minute");
    EXPECT_EQ(model.everyday().timers().size(), 1);
    EXPECT_FALSE(model.notch().isExpanded());
}

TEST_F(ConversationTest, TheTalkKeyLeavesTheMicrophoneOpenUntilSomethingIsHeard) {
    assistant->handleUtterance("what time is it");
    ask("Which one?");
    clock.advance(5s);
    ASSERT_TRUE(model.voice().isListening());
    // Pressed while the microphone is already open, the key doesn't close it but starts the wait
    // anew: 10 seconds after the question it is still listening.
    assistant->talk();
    clock.advance(5s);
    EXPECT_TRUE(model.voice().isListening()) << "with all the time to begin";
    recognizer->understand("set a timer for one minute");
    clock.advance(0ms);
    // Once words have been heard, the key no longer prolongs anything: 3 seconds later the
    // microphone is closed and the command done.
    assistant->talk();
    clock.advance(3s);
    EXPECT_FALSE(model.voice().isListening());
    EXPECT_EQ(model.everyday().timers().size(), 1);
}

TEST_F(ConversationTest, WhateverIsSaidSilencesWhatRings) {
    // An empty reply means that nothing is said. The time is compared only up to the hour, because
    // each case takes 2 + 1 + 8 = 11 seconds, and the ninth begins about a minute and a half after
    // the first.
    const std::pair<const char *, const char *> cases[] = {
        {"ok thanks", ""},
        {"turn it off", ""},
        {"got it", ""},
        {"grazie", ""},
        {"stop", ""},
        {"cancel that", ""},
        {"va bene ho capito", ""},
        {"turn off the alarm", ""},
        {"what time is it", "It's 12:"},
    };
    for (const auto &[words, reply] : cases) {
        assistant->handleUtterance("timer 1 second");
        // The second timer has to survive, which shows that “turn it off” or “cancel that” reaches
        // only what rings.
        assistant->handleUtterance("timer 10 minutes");
        voice->endLine();
        clock.advance(2s);
        voice->endLine();
        clock.advance(1s);
        ASSERT_TRUE(model.everyday().alarmRinging());
        // Forgets the lines about setting and ringing, so that the first one left is the reply to
        // these words.
        voice->asked.clear();
        assistant->handleUtterance(words);
        // Ends one line after another, so that a reply waiting behind another line would come up
        // too.
        for (int i = 0; i < 8; ++i) {
            voice->endLine();
            clock.advance(1s);
        }
        const QString line = voice->asked.empty() ? QString("") : voice->asked.front().text;
        EXPECT_TRUE(*reply ? line.startsWith(reply) : line.isEmpty()) << words << qPrintable(line);
        EXPECT_FALSE(model.everyday().alarmRinging()) << words;
        EXPECT_EQ(model.everyday().timers().size(), 1) << words;
        // Otherwise this timer would be counted in the next case.
        assistant->cancelTimer(model.everyday().timers().first().id);
        services().speaker.stop();
    }
}

// The first three phrases put the alarm off by ten minutes. The last one means nothing here, so
// the alarm must go on ringing rather than fall silent without a new time.
TEST_F(ConversationTest, WhoeverPutsOffAnAlarmIsWokenAgain) {
    for (const char *words : {"snooze the alarm", "posponi la sveglia",
                              "let me sleep ten more minutes", "Neptune is blue"}) {
        assistant->handleUtterance("wake me in one minute");
        clock.advance(1min);
        ASSERT_TRUE(model.everyday().alarmRinging());
        services().notices.leave({"Good morning"}); // also where something else has come since
        assistant->handleUtterance(words);
        // Either outcome ends the wait, as a phrase that isn't understood sets no timer.
        EXPECT_TRUE(waitUntil([&] {
            return !model.everyday().timers().isEmpty() || model.everyday().alarmRinging();
        })) << words;
        if (!model.everyday().alarmRinging()) // what nobody has understood puts off nothing
            clock.advance(10min);
        EXPECT_TRUE(model.everyday().alarmRinging()) << words;
        assistant->handleUtterance("stop");
    }
}

// The question about the time silences the alarm, yet “snooze” still finds it afterwards, and “no,
// ten” then corrects how long it is put off.
TEST_F(ConversationTest, AnAlarmIsPutOffAlsoAfterAQuestionAndForAnotherWhile) {
    assistant->handleUtterance("wake me in one minute");
    clock.advance(1min);
    for (const char *words : {"what time is it", "snooze", "no, ten"}) {
        assistant->handleUtterance(words);
        clock.advance(1s);
    }
    // One timer and not two: the correction replaces the first snooze instead of adding another.
    ASSERT_EQ(model.everyday().timers().size(), 1);
    // This makes 9 minutes and 1 second since “no, ten”, too early to ring. One minute more passes
    // the ten.
    clock.advance(9min);
    EXPECT_FALSE(model.everyday().alarmRinging());
    clock.advance(1min);
    EXPECT_TRUE(model.everyday().alarmRinging());
}

// After a minute the first timer rings and the second has nine minutes left. “All” has to cover
// both, not just stop the ringing.
TEST_F(ConversationTest, AllTimersAreMoreThanTheOneThatRings) {
    assistant->handleUtterance("timer 1 minute");
    assistant->handleUtterance("timer 10 minutes");
    clock.advance(1min);
    ASSERT_TRUE(model.everyday().alarmRinging());
    assistant->handleUtterance("cancel all timers");
    EXPECT_FALSE(model.everyday().alarmRinging());
    EXPECT_TRUE(model.everyday().timers().isEmpty());
}

// A timer can be picked by its label, its place in the list or its length, in English or Italian.
// “None” keeps both, and so does a question about something else.
TEST_F(ConversationTest, WhichTimerIsMeantCanBeAnswered) {
    for (const auto &[answer, left] : {std::pair("pasta", "tea"),
                                       {"the first one", "pasta"},
                                       {"tutti e due", ""},
                                       {"the one for 5 minutes", "pasta"},
                                       {"none", "tea pasta"},
                                       {"what time is it", "tea pasta"}}) {
        assistant->handleUtterance("set a tea timer for 5 minutes");
        assistant->handleUtterance("set a pasta timer for 9 minutes");
        // The tea timer now has 4 minutes and 50 seconds left, so “the one for 5 minutes” must go
        // by the length it was set to.
        clock.advance(10s);
        services().timers.perform(deed::Timer{60, "eggs"}, Announce::no); // which was set last
        // The eggs are due after 60 seconds, before tea and pasta, and so come first in the list.
        // With the newest timer gone, “the timer” can't simply mean the last one set.
        services().timers.cancel(model.everyday().timers().first().id);
        assistant->handleUtterance("cancel the timer");
        endLine();
        EXPECT_TRUE(services().matters.hasQuestion());
        assistant->handleUtterance(answer);
        clock.advance(1s);
        // Labels are joined in the order of the list, with a dash for a timer without one, so a
        // wrong leftover shows up in the comparison.
        QStringList labels;
        for (const VeboTimer &timer : model.everyday().timers())
            labels += timer.label.value_or("-");
        EXPECT_EQ(labels.join(' '), left) << answer;
        assistant->handleUtterance("cancel all timers");
    }
}

TEST_F(ConversationTest, TakesBackWhatItHasJustDone) {
    // How long words can take something back depends on them: “never mind” works after 14 seconds
    // but not after 15, “cancel that” and “undo that” still after 5 minutes. A bare “stop” takes
    // nothing back, though “stop it” does.
    const struct {
        const char *words;
        milliseconds after;
        qsizetype timers;
    } cases[] = {{"cancel that", 0s, 0},
                 {"never mind", 14s, 0},
                 {"lascia stare", 1s, 0},
                 {"undo that", 1s, 0},
                 {"non mi serve più, toglilo", 1s, 0},
                 {"undo that", 5min, 0},
                 {"nvm dont need it", 1s, 0},
                 {"nah nvm", 1s, 0},
                 {"stop it", 1s, 0},
                 {"fermalo", 1s, 0},
                 {"non serve", 1s, 0},
                 {"cancel that", 5min, 0},
                 {"never mind", 15s, 1},
                 {"stop", 1s, 1},
                 {"what time is it", 1s, 1}};
    for (const auto &[words, after, timers] : cases) {
        assistant->handleUtterance("timer 10 minutes");
        clock.advance(after);
        // The expected count serves twice: zero timers requires the reply “Undone”, one timer
        // requires any other reply.
        EXPECT_EQ(said(words).startsWith("Undone: “Timer set for 10 minutes"), timers == 0)
            << words;
        EXPECT_EQ(model.everyday().timers().size(), timers) << words;
        for (const VeboTimer &timer : model.everyday().timers())
            assistant->cancelTimer(timer.id);
        services().speaker.stop();
    }
}

TEST_F(ConversationTest, TakesBackWhatABrainOrItselfHasDone) {
    // Performed directly and marked as done by a brain, since that must be as easy to take back as
    // what the user asked for word by word.
    runTask(assistant->conversation().performer.perform(deed::AddReminder{"Call mum", {}},
                                                        {.isByBrain = true}));
    const auto entries = [this] {
        return runTask(services().calendar.service().entries())->size();
    };
    ASSERT_EQ(entries(), 1);
    said("cancel that");
    // Removing the entry from the calendar may not be finished when the reply comes.
    EXPECT_TRUE(waitUntil([&] { return entries() == 0; }));
    services().speaker.stop();
    assistant->handleUtterance("volume 30");
    services().speaker.stop();
    EXPECT_EQ(said("never mind"), "Undone: “Volume 30%”");
    // The volume returns to the 50% it had before the request.
    EXPECT_EQ(desktop->loudness, 0.5);
}

// Setting the volume to the 50% it already has changes nothing. “Undo that” must then neither
// pretend to take it back nor quietly remove the older timer, so it asks first. “Yes” or a second
// “undo that” removes the timer, anything else keeps it.
TEST_F(ConversationTest, AfterWhatHasChangedNothingNothingOlderGoesUnasked) {
    const char *const question = "The last time I changed nothing. Shall I take back what I did "
                                 "before: “Timer set for 10 minutes.”?";
    for (const auto &[answer, timers] :
         {std::pair("yes", 0), {"undo that", 0}, {"no", 1}, {"what time is it", 1}}) {
        assistant->handleUtterance("timer 10 minutes");
        assistant->handleUtterance("volume 50"); // as it is
        services().speaker.stop();
        EXPECT_EQ(said("undo that"), question);
        endLine();
        assistant->handleUtterance(answer);
        EXPECT_EQ(model.everyday().timers().size(), timers) << answer;
        assistant->handleUtterance("cancel all timers");
        services().speaker.stop();
        clock.advance(2s);
    }
}

TEST_F(ConversationTest, WhatWasThereAlreadyStays) {
    for (const char *request :
         {"remind me tomorrow at 9 to call Sue", "remember that I park on level 3",
          "wake me up at 7", "volume 30", "dark mode on"}) {
        // The second time finds everything as requested. Taking that back must not remove what the
        // first time did.
        for (int i = 0; i < 2; ++i) {
            assistant->handleUtterance(request);
            services().speaker.stop();
        }
        EXPECT_TRUE(said("undo that").startsWith("The last time I changed nothing.")) << request;
        endLine();
        // Declines the offer to take back the older deed, so that no question is open in the next
        // round.
        assistant->handleUtterance("no");
        services().speaker.stop();
        clock.advance(2s);
    }
}

// The repeated request changes nothing, but the correction moves the existing alarm from 7 to 8.
// Undoing it leads back to 7 and doesn't delete the alarm.
TEST_F(ConversationTest, WhatWasThereAlreadyCanBeCorrectedAndThatTakenBack) {
    for (const char *request : {"wake me up at 7", "wake me up at 7", "no, at 8"}) {
        assistant->handleUtterance(request);
        clock.advance(1s);
    }
    ASSERT_EQ(model.everyday().timers().first().fireDate.time(), QTime(8, 0));
    services().speaker.stop();
    assistant->handleUtterance("undo that");
    EXPECT_EQ(model.everyday().timers().first().fireDate.time(), QTime(7, 0));
}

// With nothing done yet, the reply speaks only of the time since the start, for the English and
// the Italian request alike.
TEST_F(ConversationTest, OfWhatWasBeforeItsStartItDeniesNothing) {
    for (const char *words : {"undo that", "annulla"}) {
        EXPECT_EQ(said(words), "There's nothing left to take back since I was started, and I don't "
                               "know what I did before.");
        services().speaker.stop();
        clock.advance(2s);
    }
}

TEST_F(ConversationTest, DoesAgainWhatWasDoneToAThingThatItMakesAnew) {
    const auto perform = [this](const Deed &deed) {
        // Each deed gets a request of its own in the history, and the words below take back and
        // redo one deed at a time.
        const Purpose request(services().history.add({History::Kind::request, "put that down"}));
        DeedPerformer &performer = assistant->conversation().performer;
        runTask(performer.perform(*runTask(performer.find(deed, {})), {.isByBrain = true}));
    };
    perform(deed::AddEvent{"Lunch", "2026-03-06 12:30"});
    // The name is found although the entry is written “Lunch”.
    perform(deed::ChangeEntry{.name = "lunch", .change = "2026-03-06 13:30"});
    // Undoing twice first moves the lunch back and then removes it. The first redo makes a new
    // entry, and the second must change that one, not the entry that is gone.
    for (const char *words : {"undo that", "undo that", "redo it", "redo it"}) {
        services().speaker.stop();
        assistant->handleUtterance(words);
        clock.advance(2s);
    }
    const auto entries = runTask(services().calendar.service().entries());
    ASSERT_EQ(entries->size(), 1);
    EXPECT_EQ(entries->first().start->time(), QTime(13, 30));
}

TEST_F(ConversationTest, TakesBackATextThatABrainHasWritten) {
    runTask(
        assistant->conversation().performer.perform(deed::Write{"Dear Anna"}, {.isByBrain = true}));
    ASSERT_TRUE(model.notch().isExpanded());
    // Beyond the 15 seconds after which “never mind” no longer works, but “undo that” still does.
    clock.advance(1min);
    EXPECT_EQ(said("undo that"), "Undone: “Dear Anna”");
    EXPECT_FALSE(model.notch().isExpanded());
}

// Ending everything covers the running timer but not the alarm for 7, and the reply names what was
// ended so that it can be put back.
TEST_F(ConversationTest, StopEverythingNamesWhatItEnds) {
    EXPECT_EQ(said("stop everything"), "Nothing is running.");
    services().speaker.stop();
    assistant->handleUtterance("timer 10 minutes");
    assistant->handleUtterance("wake me up at 7");
    services().speaker.stop();
    EXPECT_EQ(said("stop everything"), "I stopped the timer for 10 minutes.");
    EXPECT_EQ(model.everyday().timers().size(), 1) << "the alarm stays";
    EXPECT_EQ(said("undo that"), "Put back: “the timer for 10 minutes”");
    EXPECT_EQ(model.everyday().timers().size(), 2);
}

// The same words mean two things. While Vebo speaks they end only that speech and leave the
// setting alone; in silence they turn spoken replies off until “unmute”.
TEST_F(ConversationTest, StopTalkingIsForNowWhileVeboSpeaks) {
    assistant->handleUtterance("what can you do");
    ASSERT_TRUE(voice->isSpeaking);
    assistant->handleUtterance("stop talking");
    EXPECT_FALSE(voice->isSpeaking);
    EXPECT_EQ(Settings::shared().spokenReplies(), SpokenReplies::all);
    clock.advance(1s);
    assistant->handleUtterance("stop talking");
    EXPECT_EQ(Settings::shared().spokenReplies(), SpokenReplies::off);
    assistant->handleUtterance("unmute");
    EXPECT_EQ(Settings::shared().spokenReplies(), SpokenReplies::all);
}

TEST_F(ConversationTest, WhoHasHeardEnoughEndsWhatIsRead) {
    for (const char *words : {"silence", "silenzio", "thanks, I got it", "ok ho capito", "shush",
                              "smetti di leggere", "that's all"}) {
        assistant->handleUtterance("what can you do");
        ASSERT_TRUE(voice->isSpeaking);
        // Compared below, as the thanks must not set off another spoken line: the “Okay” is only
        // shown.
        const size_t lines = voice->asked.size();
        assistant->handleUtterance(words);
        clock.advance(1s);
        EXPECT_FALSE(voice->isSpeaking) << words;
        EXPECT_EQ(voice->asked.size(), lines) << words;
        EXPECT_TRUE(model.notch().toast() && model.notch().toast()->text == "Okay") << words;
    }
}

// A question that gets no spoken answer moves to the reply page, with its own text as the prompt.
// This holds for a plain question and for a confirmation.
TEST_F(ConversationTest, WhoDoesNotAnswerMayType) {
    ask("Which one?");
    say("");
    clock.advance(1s);
    EXPECT_TRUE(model.notch().isExpanded());
    EXPECT_EQ(model.notch().page(), NotchPage::reply);
    EXPECT_EQ(model.notch().replyPrompt(), "Which one?");

    // Leaves the page without an answer, so that the second half starts with it closed.
    assistant->skipReply();
    services().confirmations.request("Push it?", nullptr); // listens at once
    endLine();
    EXPECT_TRUE(model.voice().isListening());
    say("");
    clock.advance(1s);
    EXPECT_TRUE(model.notch().isExpanded());
    EXPECT_EQ(model.notch().replyPrompt(), "Push it?");
}

TEST_F(ConversationTest, AFilmConfirmsNothing) {
    int hasRun = 0;
    services().confirmations.request("Push it?", [&]() -> Task<> {
        ++hasRun;
        co_return;
    });
    endLine();
    // While a player is running, a “confirm” from the microphone may come from the film, so it
    // leads to the reply page instead of the action.
    audioUse->playing = {"vlc"};
    say("confirm");
    EXPECT_EQ(hasRun, 0);
    EXPECT_EQ(model.notch().page(), NotchPage::reply);
    clock.advance(1s); // until the page is there
    endLine();
    EXPECT_TRUE(model.voice().isListening()) << "what may be typed may still be said";
    audioUse->playing.clear();
    // With the film over, the spoken word counts again, also inside a longer sentence.
    const QString all = "yes, I confirm, go ahead";
    recognizer->understand(all);
    // Moves on in small steps, for at most 3 seconds, until the recognizer has been told to end.
    // Only then does it deliver its final text.
    for (int i = 0; i < 30 && !recognizer->hasEnded; ++i)
        clock.advance(100ms);
    recognizer->finish(all, 1);
    clock.advance(1s);
    EXPECT_EQ(hasRun, 1);
}

// A yes with more behind it grants nothing and leaves the question open, even where any yes would
// do. “Always” is accepted and is kept apart from a grant for once.
TEST_F(ConversationTest, AQuestionAboutAStepTakesAlwaysButNoMoreThanAYes) {
    Grant grant;
    const TaskSlot asking(askAboutStep(GuideQuestion::Yes::any, grant));
    endLine();
    assistant->handleUtterance("yes, I just said so");
    EXPECT_EQ(grant, Grant());
    clock.advance(2s);
    endLine();
    assistant->handleUtterance("always");
    EXPECT_TRUE(waitUntil([&] { return grant == GuideQuestion::Grant::always; }));
}

TEST_F(ConversationTest, AFilmRunsNoCommandInATerminal) {
    Grant grant;
    const TaskSlot asking(askAboutStep(GuideQuestion::Yes::confirm, grant));
    endLine();
    audioUse->playing = {"vlc"};
    say("confirm");
    EXPECT_EQ(grant, Grant());
    EXPECT_EQ(model.notch().page(), NotchPage::reply);
    // This doesn't come through the microphone, so it counts although the film is still playing,
    // and grants the step just once.
    assistant->handleUtterance("confirm");
    EXPECT_TRUE(waitUntil([&] { return grant == GuideQuestion::Grant::once; }));
}

// Where a plain “yes” is enough, it is held to the same rule: not from the microphone during a
// film, but accepted when typed.
TEST_F(ConversationTest, AFilmLetsNothingBeRead) {
    int hasRun = 0;
    services().confirmations.requestYes(
        "May I read it?",
        [&]() -> Task<> {
            ++hasRun;
            co_return;
        },
        nullptr);
    endLine();
    audioUse->playing = {"vlc"};
    say("yes");
    EXPECT_EQ(hasRun, 0);
    assistant->handleUtterance("yes");
    EXPECT_EQ(hasRun, 1);
}

// What follows the yes might limit it, as in “but only the first”. The request therefore stays
// open and asks for a plain word.
TEST_F(ConversationTest, AYesWithMoreBehindItIsAskedForAgain) {
    services().confirmations.requestYes("Remove it?", nullptr, nullptr);
    endLine();
    for (const auto &[words, line] :
         {std::pair("yes, I just said so", "Just say “yes” or “no”."),
          std::pair("yes, but only the first", "Just say “yes” or “no”.")}) {
        assistant->handleUtterance(words);
        EXPECT_EQ(services().history.lastSpeech(), line) << words;
        EXPECT_TRUE(services().confirmations.isOpen()) << words;
        endLine();
    }
}

TEST_F(ConversationTest, ANoChangesNothing) {
    int hasRun = 0;
    // Unlike a yes, a no may have more words behind it and still counts at once. The count runs
    // across all rounds, so a single wrong removal would show.
    for (const char *words : {"no", "no, leave it", "no lasciala", "no va be rimettilo"}) {
        const auto remove = [&]() -> Task<> {
            ++hasRun;
            co_return;
        };
        services().confirmations.requestYes("Remove it?", remove, nullptr);
        endLine();
        assistant->handleUtterance(words);
        EXPECT_EQ(services().history.lastSpeech(), "Okay, I'll leave it.") << words;
        endLine();
        clock.advance(2s);
    }
    EXPECT_EQ(hasRun, 0);
}

TEST_F(ConversationTest, AQuestionThatGrowsIsHeardOnce) {
    // Each request contains the one before. The last must replace the others in the speaker
    // instead of queueing behind them, so one ended line leaves it idle.
    for (const char *question : {"Remove it?", "Remove it? Open it?", "Remove it? Open it? Go?"})
        services().confirmations.requestYes(question, nullptr, nullptr);
    EXPECT_EQ(services().speaker.caption(), "Remove it? Open it? Go?");
    endLine();
    EXPECT_TRUE(services().speaker.isIdle());
}

TEST_F(ConversationTest, WhatIsAnsweredOnThePageIsNotAskedAfterwards) {
    // The question has to wait behind this answer. It is then answered on the page before its turn
    // comes, and must be dropped from the queue.
    services().announcer.speak("It rains.", SpeechKind::answer);
    services().confirmations.requestYes("Remove it?", nullptr, nullptr);
    services().matters.askOnPage();
    assistant->handleUtterance("no");
    // More rounds than there are lines to say, so a question left in the queue would be spoken and
    // found below.
    for (int line = 0; line < 3; ++line)
        endLine();
    for (const SpeechRequest &line : voice->asked)
        EXPECT_NE(line.text, "Remove it?");
    EXPECT_EQ(voice->asked.back().text, "Okay, I'll leave it.");
}

TEST_F(ConversationTest, TalkInWhichItsNameIsHeardGoesNowhereUnasked) {
    // Feeds sound in pieces of 20 ms, a fiftieth of the audio rate in samples, and moves the clock
    // along with it: 4 seconds make 200 pieces.
    const auto hear = [&](float loudness, milliseconds duration) {
        for (; duration > 0ms; duration -= 20ms) {
            clock.advance(20ms);
            microphone->hear(AudioBuffer(audioRate / 50, loudness));
        }
    };
    // Talk that has gone on for 4 seconds before the name makes it doubtful that Vebo was
    // addressed.
    hear(0.1F, 4s);
    recognizer->understand("hey vebo who is coming on sunday");
    hear(0.1F, 200ms);
    hear(0, 3s);
    recognizer->finish("hey vebo who is coming on sunday");
    clock.advance(0ms);
    ASSERT_FALSE(voice->asked.empty());
    EXPECT_EQ(voice->asked.back().text, "Did you mean me?");
    // Nothing has been passed on for thinking yet. That happens only after the “yes” below.
    EXPECT_FALSE(model.voice().isThinking());
    endLine();
    assistant->handleUtterance("yes");
    EXPECT_TRUE(model.voice().isThinking());
}

// With a microphone, the page comes after listening in vain; without one, it comes directly after
// the question. Neither way depends on the wake word.
TEST_F(ConversationTest, TheReplyPageNeedsNeitherWakeWordNorMicrophone) {
    Settings::shared().setWakeWordEnabled(false);
    for (const bool hasMicrophone : {true, false}) {
        model.notch().collapse();
        microphone->isPlugged = hasMicrophone;
        services().confirmations.request("Push it?", nullptr);
        endLine();
        if (hasMicrophone)
            say("");
        clock.advance(1s);
        EXPECT_TRUE(model.notch().isExpanded() && model.notch().page() == NotchPage::reply);
    }
    Settings::shared().setWakeWordEnabled(true);
}

TEST_F(ConversationTest, TheReplyPageTakesNoKeyboardFromWhoeverIsWriting) {
    microphone->isPlugged = false;
    ask("Which one?");
    // Five keys, 600 ms apart, hold the page back for 3 seconds in all. It opens after a pause of
    // 1100 ms.
    for (int key = 0; key < 5; ++key) {
        clock.advance(600ms);
        desktop->screen->userDoes({UserInput::Kind::key});
        EXPECT_FALSE(model.notch().isExpanded());
    }
    clock.advance(1100ms);
    EXPECT_TRUE(model.notch().isExpanded());
    EXPECT_EQ(model.notch().replyPrompt(), "Which one?");
    EXPECT_FALSE(model.notch().takesKeys()) << "they may write on";
    // Only opening it expressly for typing gives the page the keyboard.
    model.notch().openForTyping();
    EXPECT_TRUE(model.notch().takesKeys());
}

// A plain answer doesn't open the microphone, and neither does a question while the reply page is
// already open.
TEST_F(ConversationTest, DoesNotListenWhereNoAnswerIsExpected) {
    assistant->handleUtterance("what time is it");
    endLine();
    clock.advance(2s);
    EXPECT_FALSE(model.voice().isListening());
    model.notch().open(NotchPage::reply);
    ask("Which one?");
    clock.advance(2s);
    EXPECT_FALSE(model.voice().isListening()) << "the user types";
}

TEST_F(ConversationTest, TheUserMayWantToOpenTheMicrophoneForEachAnswer) {
    Settings::shared().setListenAfterReply(false);
    // Asks, lets the question be heard and tells whether the microphone has opened by itself.
    const auto listensAfter = [&](const std::function<void()> &question) {
        question();
        endLine();
        clock.advance(2s);
        return model.voice().isListening();
    };
    EXPECT_FALSE(listensAfter([&] { services().confirmations.request("Push it?", nullptr); }));
    EXPECT_FALSE(listensAfter([&] { assistant->handleUtterance("claude code"); }));
    // The same request is repeated with the setting on, which shows that the silence before was
    // due to the setting and not to the request.
    Settings::shared().setListenAfterReply(true);
    EXPECT_TRUE(listensAfter([&] { assistant->handleUtterance("claude code"); }));
}

// While dictating, even words that sound like a command end up as text. Afterwards commands are
// obeyed again.
TEST_F(ConversationTest, DictationIsTypedAndNotObeyed) {
    assistant->conversation().listening.toggleDictation();
    clock.advance(0ms);
    say("open the calculator");
    EXPECT_EQ(desktop->clipboard, "open the calculator"); // as no window is open
    services().speaker.stop();
    EXPECT_EQ(said("what time is it"), "It's 12:00.");
}

TEST_F(ConversationTest, EscapeEndsEverythingThatWasBegun) {
    assistant->conversation().listening.toggleDictation();
    clock.advance(0ms);
    recognizer->understand("dear");
    assistant->conversation().stop.stopEverything();
    // Time enough for the unfinished dictation to come through if it had survived. The clipboard
    // checked at the end shows that it didn't.
    clock.advance(8s);
    EXPECT_FALSE(model.voice().isListening());
    EXPECT_FALSE(model.voice().isDictating());
    EXPECT_EQ(said("what time is it"), "It's 12:00.");
    EXPECT_TRUE(voice->isSpeaking);
    assistant->conversation().stop.stopEverything();
    EXPECT_FALSE(voice->isSpeaking);
    EXPECT_EQ(desktop->clipboard, std::nullopt);
}

// Holding Ctrl and Alt begins to listen, but a further key makes it an ordinary shortcut and ends
// that. The longer patience of dictation must not carry over to the next time the talk key is
// used.
TEST_F(ConversationTest, AShortcutLeavesNoPatienceBehind) {
    Q_EMIT keys->modifiersChanged(Qt::ControlModifier | Qt::AltModifier);
    clock.advance(1s);
    EXPECT_TRUE(model.voice().isListening());
    Q_EMIT keys->keyPressed(false);
    clock.advance(0ms);
    EXPECT_FALSE(model.voice().isListening());

    assistant->talk();
    clock.advance(0ms);
    recognizer->understand("set a timer for one minute");
    clock.advance(2500ms); // long enough for a command, too short for dictation
    EXPECT_EQ(model.everyday().timers().size(), 1);
}

// Here the talk key opened the microphone, not the chord. The further key that turns the chord
// into a shortcut must therefore not throw away the words already heard, and the timer is still
// set.
TEST_F(ConversationTest, TheChordCancelsOnlyWhatItBegan) {
    assistant->talk();
    clock.advance(0ms);
    recognizer->understand("set a timer for one minute");
    Q_EMIT keys->modifiersChanged(Qt::ControlModifier | Qt::AltModifier);
    clock.advance(400ms);
    Q_EMIT keys->keyPressed(false); // Space
    assistant->talk();
    clock.advance(1s);
    EXPECT_EQ(model.everyday().timers().size(), 1);
}

// Listening takes both a microphone and a recognizer that knows a language. In the other three
// combinations the page opens instead.
TEST_F(ConversationTest, WhereItCannotHearTheTalkKeyOpensThePageForTyping) {
    for (const bool hasMicrophone : {true, false})
        for (const bool understands : {true, false}) {
            restart();
            model.notch().collapse();
            microphone->isPlugged = hasMicrophone;
            recognizer->languages = understands ? QStringList{"en-US"} : QStringList();
            assistant->talk();
            clock.advance(0ms);
            EXPECT_EQ(model.voice().isListening(), hasMicrophone && understands);
            // Of the two, exactly one must be true: never both, and never neither, which would
            // leave the key without effect.
            EXPECT_NE(model.notch().isExpanded(), model.voice().isListening());
            assistant->conversation().stop.stopEverything();
            clock.advance(1s);
        }
}
