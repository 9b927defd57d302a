#include "platform/speech_session.h"

#include <csignal>
#include <gmock/gmock.h>
#include <QDir>
#include <QStandardPaths>

#include "language/sentences/word_groups.h"
#include "platform/audio_file.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/speech_recording.h"
#include "testing/stand_in.h"

using namespace vebo;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Vosk's library and models, as a user would put them there.
class SpeechFolder {
public:
    SpeechFolder() {
        folder_.mkpath("vosk-linux");
        QFile::link(standIn("libvosk.so"), folder_.filePath("vosk-linux/libvosk.so"));
    }
    // Takes the library and all models away, so that the next test or round finds only what it
    // adds itself.
    ~SpeechFolder() { folder_.removeRecursively(); }

    void addModel(const QString &name, bool isComplete, const QByteArray &firstWord = {}) {
        folder_.mkpath(name);
        QFile file(folder_.filePath(name + "/complete"));
        if (isComplete)
            EXPECT_TRUE(file.open(QFile::WriteOnly) && file.write(firstWord) >= 0);
    }

private:
    QDir folder_{QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) +
                 "/Vebo/Speech"};
};

/// The newest process that recognises speech for this test.
pid_t recognizer() {
    // The main thread's ID is the process ID, and the kernel lists the children in the order in
    // which they were started, so the last is the newest.
    QFile children(QString("/proc/self/task/%1/children").arg(getpid()));
    EXPECT_TRUE(children.open(QFile::ReadOnly));
    return children.readAll().simplified().split(' ').last().toInt();
}

struct SpeechRecognizerTest : testing::Test {
    ManualClock clock; // however slow the machine, no time limit counts
    SpeechSession session{clock, SpeechRecognizer::ofSystem(clock)};
    QStringList texts;

    SpeechRecognizerTest() { session.request.localeID = "en-US"; }

    void start() {
        session.start([this](const QString &text) { texts.append(text); });
    }
    void hear(const AudioBuffer &sound) {
        // A fiftieth of a second, 20 ms, so that the sound comes bit by bit as from a microphone.
        // The last piece may be shorter.
        constexpr qsizetype pieceSize = audioRate / 50;
        for (qsizetype i = 0; i < sound.size(); i += pieceSize)
            session.append(sound.mid(i, pieceSize));
    }
    /// Such as Vosk's stand-in understands, and a silence.
    void hearWord(milliseconds silence) {
        hear(AudioBuffer(audioRate / 4, 0.5F));
        hear(AudioBuffer(audioRate * silence / 1s, 0));
    }
    RecognitionTake finish() { return runTask(session.finish(1h), 90s); }
};

TEST_F(SpeechRecognizerTest, UnderstandsWhatIsSaidToVebo) {
    session.request.hints = {"Claude", "Codex", "Blog"};
    for (const auto &[voice, text] :
         {std::pair{"rms", "hey vebo what time is it"},
          std::pair{"slt", "ask codex to fix the tests"},
          std::pair{"slt", "merge the changes in blog"}, std::pair{"slt", "turn off bluetooth"},
          // words that no dictionary has
          std::pair{"rms", "tell codex to update the readme in blog"},
          std::pair{"rms", "unmute"}}) {
        start();
        hear(readAudioFile(speechRecording(text, voice)).value());
        const RecognitionTake take = finish();
        EXPECT_EQ(take.text, text);
        EXPECT_EQ(take.localeID, "en-US");
        // The defaults lie outside the range, so a missing confidence fails here: 0 isn't above
        // 0.2, and 2 isn't at most 1.
        EXPECT_GT(take.confidence.value_or(0), 0.2);
        EXPECT_LE(take.confidence.value_or(2), 1);
    }
    EXPECT_THAT(texts, testing::Contains("hey vebo what")); // while it was being said
}

TEST_F(SpeechRecognizerTest, PeopleWhoTalkToEachOtherDoNotCallIt) {
    for (const char *text : {"okay people let us begin", "hey baby how are you doing"}) {
        start();
        hear(readAudioFile(speechRecording(text, "awb")).value());
        EXPECT_FALSE(finish().text.contains("vebo")) << text;
    }
}

TEST_F(SpeechRecognizerTest, AnAnswerIsHeardOverOtherPeoplesTalk) {
    session.request.answers = sentences::waysToAnswer({});
    const AudioBuffer talk =
        readAudioFile(speechRecording("we should have left the house much earlier", "awb")).value();
    // Each answer is mixed with the talk from half a second into it, at a quarter of its loudness.
    // Where the talk has ended, `value` gives 0.
    for (const char *text : {"yes do it", "go ahead", "deny it"}) {
        AudioBuffer sound = readAudioFile(speechRecording(text)).value();
        for (qsizetype i = 0; i < sound.size(); ++i)
            sound[i] += talk.value(i + audioRate / 2) / 4;
        start();
        hear(sound);
        const QString heard = finish().text; // "yeah go ahead" is the same answer
        // What was said and what was heard must stand in the same group, so another wording passes
        // but another meaning doesn't.
        EXPECT_TRUE(std::ranges::any_of(
            session.request.answers,
            [&](const QStringList &ways) { return ways.contains(text) && ways.contains(heard); }))
            << text << " became " << heard.toStdString();
    }
}

TEST_F(SpeechRecognizerTest, AYesIsCertainOnlyWhenItSoundsLikeOne) {
    SpeechFolder folder;
    folder.addModel("vosk-model-it", true, "sì"); // whatever is said
    session.request.localeID = "it-IT";
    for (const auto &[said, isCertain] : {std::pair{"see", true}, std::pair{"no", false}}) {
        start();
        hear(readAudioFile(speechRecording(said)).value());
        const RecognitionTake take = finish();
        EXPECT_EQ(take.text, "sì");
        EXPECT_EQ(take.confidence, isCertain) << said;
    }
}

TEST_F(SpeechRecognizerTest, AnAnswerMayNameAnOption) {
    session.request.hints = {"Red", "Blue", "Apples", "Plums"};
    session.request.answers = sentences::waysToAnswer(session.request.hints,
                                                      {"Wash it first", "Tidy up the old letters"});
    // One option, two joined by "and", the beginning of a longer one, and a sentence that is no
    // option at all but must still be understood as it was said.
    for (const char *text : {"blue", "apples and plums", "tidy up", "close the window please"}) {
        start();
        hear(readAudioFile(speechRecording(text)).value());
        EXPECT_EQ(finish().text, text);
    }
}

TEST_F(SpeechRecognizerTest, FreeSpeechExpectsNoCommandsButLearnsNewWords) {
    session.request.speech = Speech::free;
    for (const auto &[hint, text] : {std::pair{"France", "what is the capital of france"},
                                     std::pair{"Kubernetes", "we run it on kubernetes"}}) {
        session.request.hints = {hint};
        start();
        hear(readAudioFile(speechRecording(text)).value());
        EXPECT_EQ(finish().text, text);
    }
}

TEST_F(SpeechRecognizerTest, InFreeSpeechAPauseEndsASentence) {
    session.request.speech = Speech::free;
    start();
    for (const char *text : {"that is all for today", "what is the capital of france"})
        hear(readAudioFile(speechRecording(text)).value() + AudioBuffer(audioRate / 2));
    EXPECT_EQ(finish().text, "that is all for today. what is the capital of france");

    SpeechFolder folder;
    folder.addModel("vosk-model-en", true);
    start();
    // 200 ms keeps "one" and "two" together, the first 800 ms ends their sentence, and "three"
    // begins another.
    for (const milliseconds silence : {200ms, 800ms, 800ms})
        hearWord(silence);
    EXPECT_EQ(finish().text, "one two. three");
}

TEST_F(SpeechRecognizerTest, VoskIsToldOfTheName) {
    struct Case {
        const char *model, *locale, *firstWord, *said, *text;
    };
    for (const auto &[model, locale, firstWord, said, text] : {
             Case{"vosk-model-en", "en-US", "a", "hey vebo", "hey vebo a"},
             Case{"vosk-model-en", "en-US", "hey", "hey there", "hey two"},
             Case{"vosk-model-it", "it-IT", "ehi", "hey vebo", "ehi vebo ehi"},
             Case{"vosk-model-it", "it-IT", "lei", "hey vebo", "lei two"},
         }) {
        SpeechFolder folder;
        folder.addModel(model, true, firstWord);
        session.request.localeID = locale;
        start();
        hear(readAudioFile(speechRecording(said)).value() + AudioBuffer(audioRate / 4));
        hearWord(200ms);
        const QString heard = finish().text;
        // Without the name, the recording may count as more than one sound and the made-up word
        // adds another, so only the beginning is certain.
        if (QString(text).contains("vebo"))
            EXPECT_EQ(heard, text);
        else
            EXPECT_TRUE(heard.startsWith(text)) << qPrintable(heard);
        session.stop();
        session.recognizer().unload();
    }
}

TEST_F(SpeechRecognizerTest, ASoundRightAfterTheNameHidesNoCall) {
    SpeechFolder folder;
    folder.addModel("vosk-model-en", true, "a");
    const AudioBuffer call = readAudioFile(speechRecording("hey vebo", "slt")).value();
    // Searches from the end for the last sample above 0.01. `rend() - last` is then the number of
    // samples up to and including it: 7 when it has index 6. So the next word follows without the
    // quiet end of the recording.
    const auto last = std::find_if(call.rbegin(), call.rend(), [](float x) { return x > 0.01F; });
    start();
    hear(call.first(call.rend() - last));
    hearWord(200ms);
    EXPECT_EQ(finish().text, "hey vebo a");
}

TEST_F(SpeechRecognizerTest, VoskLooksForTheNameOnlyWhereItMayBe) {
    SpeechFolder folder;
    folder.addModel("vosk-model-en", true, "a");
    const AudioBuffer call = readAudioFile(speechRecording("hey vebo")).value();
    // With `hasBegun` a word comes before the call, which then no longer stands at the start.
    const auto hearCall = [&](NamePlace place, bool hasBegun) {
        session.request.namePlace = place;
        start();
        if (hasBegun)
            hearWord(400ms);
        hear(call + AudioBuffer(audioRate / 2));
        return finish().text.contains("hey vebo");
    };
    EXPECT_TRUE(hearCall(NamePlace::anywhere, true));
    EXPECT_TRUE(hearCall(NamePlace::start, false));
    EXPECT_FALSE(hearCall(NamePlace::start, true));
    EXPECT_FALSE(hearCall(NamePlace::nowhere, false));
}

TEST_F(SpeechRecognizerTest, NothingIsLeftOverFromTheRecognitionBefore) {
    SpeechFolder folder;
    folder.addModel("vosk-model-en", true);
    for (int i = 0; i < 2; ++i) {
        start();
        hearWord(200ms);
        hearWord(0ms);
        // Starting again only when all sound has been worked off makes sure that the leftover
        // really is in the recognizer.
        EXPECT_TRUE(waitUntil([this] { return session.recognizer().backlog() == 0ms; }, 40s));
    }
    EXPECT_EQ(finish().text, "one two");
}

TEST_F(SpeechRecognizerTest, VoskUnderstandsOtherLanguages) {
    const SpeechRecognizer &vosk = session.recognizer();
    // Without the library the message says how to get it. With the library but no model, Italian
    // still isn't understood.
    EXPECT_THAT(vosk.understands("it-IT").error().message.toStdString(), HasSubstr("./run"));
    SpeechFolder folder;
    EXPECT_FALSE(vosk.understands("it-IT"));
    folder.addModel("vosk-model-small-it-0.22", true);
    ASSERT_TRUE(vosk.understands("it-IT"));

    // It forgets what was said before a pause; we don't.
    session.request.localeID = "it-IT";
    start();
    for (const milliseconds silence : {200ms, 200ms, 800ms, 200ms})
        hearWord(silence);
    const RecognitionTake take = finish();
    EXPECT_EQ(take.text, "one two three four");
    EXPECT_EQ(take.confidence, 0.8);
    EXPECT_THAT(texts, ElementsAre("one", "one two", "one two three", "one two three four"));
}

struct StubbornRecognizerTest : SpeechRecognizerTest {
    SpeechFolder folder;

    StubbornRecognizerTest() {
        folder.addModel("vosk-model-small-it-0.22", true);
        session.request.localeID = "it-IT";
    }
    /// Sends it a signal once it has understood a word.
    void disturb(int signal) {
        texts.clear();
        start();
        hearWord(200ms);
        // The signal may come only when "one" has been reported and no sound is waiting, so that
        // what was already understood is at stake.
        ASSERT_TRUE(waitUntil(
            [&] { return !texts.isEmpty() && session.recognizer().backlog() == 0ms; }, 40s));
        kill(recognizer(), signal);
    }
};

TEST_F(StubbornRecognizerTest, NothingIsLostWhenItCrashesOrHangs) {
    for (const int signal : {SIGSEGV, SIGSTOP}) {
        disturb(signal);
        const pid_t before = recognizer();
        hearWord(200ms);
        if (signal == SIGSTOP) // until it notices that, however late it began to wait
            ASSERT_TRUE(waitUntil(
                [&] {
                    // A hang shows only by a time limit, and that runs on the manual clock, so
                    // each look moves it on by a second.
                    clock.advance(1s);
                    return recognizer() != before;
                },
                40s));
        // A new process counts from "one" again. It can only get to "two" if it is given the first
        // word's sound once more; otherwise the second word would be another "one".
        EXPECT_EQ(finish().text, "one two");
        EXPECT_NE(recognizer(), before);
    }
}

TEST_F(StubbornRecognizerTest, BeingKilledWhileLoadingIsNoDamage) {
    start();
    // It dies before it has heard anything. That must not be taken for a damaged model, so Italian
    // is still understood afterwards.
    kill(recognizer(), SIGKILL);
    hearWord(200ms);
    EXPECT_EQ(finish().text, "one");
    EXPECT_TRUE(session.recognizer().understands("it-IT"));
}

TEST_F(StubbornRecognizerTest, GivesWhatItHasWhenTheTimeIsUp) {
    disturb(SIGSTOP);
    // Its copies share one state: the coroutine completes its own, and the test sees it here.
    const Completion<RecognitionTake> end;
    const auto finishInTime = [](SpeechSession &speech,
                                 Completion<RecognitionTake> take) -> Task<> {
        take.complete(co_await speech.finish(300ms));
    };
    const TaskSlot finishing(finishInTime(session, end));
    // The stopped process never answers, so `finish` ends by its limit, with the last partial text
    // and no confidence.
    clock.advance(300ms);
    ASSERT_TRUE(waitUntil([&] { return end.isComplete(); }));
    const RecognitionTake take = end.take();
    EXPECT_EQ(take.text, "one");
    EXPECT_EQ(take.confidence, std::nullopt);
    session.stop();
    EXPECT_EQ(runTask(session.finish(0ms)).text, "");
}

TEST_F(SpeechRecognizerTest, ADamagedModelIsTold) {
    SpeechFolder folder;
    folder.addModel("vosk-model-it-0.22", false);
    SpeechRecognizer &vosk = session.recognizer();
    const Completion<> change;
    // Holds a copy, since the recognizer belongs to the fixture and outlives this test's
    // variables.
    vosk.onChange = [change] { change.complete(); };
    session.request.localeID = "it-IT";
    start();
    ASSERT_TRUE(waitUntil([&] { return change.isComplete(); }));
    EXPECT_THAT(vosk.understands("it-IT").error().message.toStdString(),
                HasSubstr("vosk-model-it-0.22"));
    EXPECT_EQ(finish().text, "");

    folder.addModel("vosk-model-small-it-0.22", true); // does instead
    start();
    hearWord(0ms);
    EXPECT_EQ(finish().text, "one");
}

} // namespace
