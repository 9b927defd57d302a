/*
 * Plays scripted sound and scripted words to a VoiceController and checks the signals that come
 * back. A manual clock and two fakes replace time, microphone and recogniser, so a minute of sound
 * needs no waiting. The fixture turns signals into short strings in one list, which also shows
 * their order; takeEvents() empties it, so a check sees what came since the last one. The hear
 * functions move the clock along with the sound, while words come from understand() and finish().
 */
#include "voice/voice_controller.h"

#include <gmock/gmock.h>
#include <numbers>
#include <numeric>

#include "model/settings.h"
#include "platform/fake/fake_microphone.h"
#include "platform/fake/scripted_recognizer.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "voice/voice_features.h"

using namespace vebo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto piece = 20ms;
// A fiftieth of a second of samples, so it has to change together with piece.
constexpr qsizetype pieceSize = audioRate / 50;

/// Somebody who hums, deep or high.
AudioBuffer hum(double pitch) {
    // The position outlives the call, so the next piece goes on where this one ended and a steady
    // tone has no jump every 20 ms.
    static qsizetype position = 0;
    AudioBuffer sound(pieceSize);
    for (float &sample : sound) {
        const double phase = 2 * std::numbers::pi * pitch * double(++position) / audioRate;
        sample = float(0.05 * (std::sin(phase) + std::sin(2 * phase) + std::sin(5 * phase)));
    }
    return sound;
}

struct VoiceControllerTest : testing::Test {
    ManualClock clock;
    // The controller owns both fakes through its unique_ptrs, so these references end with it.
    // They stand before voice because its initialiser takes their addresses.
    FakeMicrophone &microphone = *new FakeMicrophone;
    ScriptedRecognizer &recognizer = *new ScriptedRecognizer;
    VoiceController voice{clock, std::unique_ptr<AudioCapture>(&microphone),
                          std::unique_ptr<SpeechRecognizer>(&recognizer)};
    QStringList events;

    VoiceControllerTest() {
        Settings::shared().setLocaleID("en-US");
        const auto log = [this](auto signal, auto describe) {
            QObject::connect(&voice, signal,
                             [this, describe](auto... values) { events += describe(values...); });
        };
        log(&VoiceController::activityChanged, [](bool on) { return on ? "active" : "waits"; });
        log(&VoiceController::listeningChanged, [](bool on) { return on ? "listens" : "ends"; });
        log(&VoiceController::transcriptChanged, [](const QString &text) { return "…" + text; });
        log(&VoiceController::commandHeard, [](const QString &text) { return "=" + text; });
        log(&VoiceController::wakeIgnored, [] { return "ignored"; });
        log(&VoiceController::failed, [](const QString &reason) { return reason; });
        log(&VoiceController::languageMissing, [](const QString &advice) { return advice; });
        // Comes after the connections, so that signals it sends are recorded as well.
        voice.setLocale("en-US");
    }

    void listen() {
        voice.setWakeWordEnabled(true);
        voice.start();
    }

    void hear(const AudioBuffer &sound, milliseconds duration) {
        for (; duration > 0ms; duration -= piece) {
            // The clock moves first, so a piece arrives when its time is over. Durations are
            // rounded up to whole pieces: 50 ms gives three.
            clock.advance(piece);
            microphone.hear(sound);
        }
    }
    void hearVoice(milliseconds duration, double pitch = 120) {
        // Makes a new hum for each piece, since hear() alone would repeat one buffer and break the
        // wave.
        for (; duration > 0ms; duration -= piece)
            hear(hum(pitch), piece);
    }
    void hearSilence(milliseconds duration) { hear(AudioBuffer(pieceSize, 0.0001F), duration); }

    QStringList takeEvents() {
        for (int i = 0; i < 3; ++i) // a task goes on, and posts signals
            QCoreApplication::processEvents();
        return std::exchange(events, {});
    }
};

TEST_F(VoiceControllerTest, HearsACommandAfterTheWakeWord) {
    listen();
    hearSilence(3s);
    hearVoice(200ms);
    EXPECT_THAT(takeEvents(), ElementsAre("active"));
    recognizer.understand("hey");
    recognizer.understand("hey vebo");
    recognizer.understand("hey vebo open the male");
    EXPECT_THAT(takeEvents(), ElementsAre("listens", "…", "…open the male"));

    // This silence ends the recognition, but the command waits for the final text, which here
    // turns "male" into "mail".
    hearSilence(1400ms);
    EXPECT_TRUE(recognizer.hasEnded);
    recognizer.finish("hey vebo open the mail"); // with hindsight
    EXPECT_THAT(takeEvents(), ElementsAre("waits", "ends", "=open the mail"));
    EXPECT_TRUE(microphone.isOpen);
    EXPECT_FALSE(recognizer.isRunning());
}

TEST_F(VoiceControllerTest, TheFirstWordIsNotCut) {
    listen();
    // Hides the number of a piece in its second sample, in millionths: at most 0.000199, so it
    // hardly changes the level. Reading it back shows which pieces arrived, and in which order.
    const auto numbered = [](float level, int number) {
        AudioBuffer sound(pieceSize, level);
        sound[1] = float(number) / 1e6F;
        return sound;
    };
    constexpr int onset = 100;
    for (int i = 0; i < 2 * onset; ++i)
        hear(numbered(i < onset ? 0.0001F : 0.1F, i), piece);
    // From 1.2 seconds before it was sure that there is a sound, all of it in its order.
    QList<int> numbers;
    for (qsizetype i = 0; i < recognizer.heard.size(); i += pieceSize)
        numbers.append(qRound(recognizer.heard[i + 1] * 1e6F));
    QList<int> expected(2 * onset - numbers.first());
    std::iota(expected.begin(), expected.end(), numbers.first());
    EXPECT_EQ(numbers, expected);
    // Loud pieces start at 100, and the sixth, 105, makes it sure. The 60 pieces up to that one
    // are 1.2 seconds, so the first is 46, and 154 pieces arrive in all.
    EXPECT_EQ(numbers.first(), onset + 6 - 60);
}

TEST_F(VoiceControllerTest, MissesNoSoundThatComesAllAtOnce) {
    listen();
    hearSilence(3s);
    // The six pieces arrive at one moment of the clock, and their 120 ms must count although no
    // time passes between them.
    clock.advance(6 * piece);
    for (int i = 0; i < 6; ++i)
        microphone.hear(hum(120));
    EXPECT_THAT(takeEvents(), ElementsAre("active"));
}

TEST_F(VoiceControllerTest, ACommandIsHandedOverWhateverFollows) {
    listen();
    // Leaves a command whose silence is over but whose final text hasn't come, the state from
    // which each part below goes on.
    const auto command = [this] {
        voice.startCommand(false);
        recognizer.understand("stop the music");
        hearSilence(1400ms);
        takeEvents();
    };
    command();
    hearSilence(300ms); // the recogniser takes too long
    EXPECT_THAT(takeEvents(), ElementsAre("ends", "=stop the music"));

    command();
    // A new command mustn't swallow the old one, which is handed over with its last words before
    // the next begins.
    voice.startCommand(false);
    EXPECT_THAT(takeEvents(), ElementsAre("ends", "=stop the music", "active", "listens", "…"));
    voice.cancel();
    takeEvents();

    command();
    voice.cancel(); // just in time
    hearSilence(1s);
    EXPECT_THAT(takeEvents(), ElementsAre("ends"));
}

TEST_F(VoiceControllerTest, ARecogniserThatIsBehindMissesNoCall) {
    listen();
    hearSilence(2s);
    hearVoice(140ms);
    recognizer.behind = 1200ms; // what came before
    for (; recognizer.behind < 4s; recognizer.behind += piece)
        hear(recognizer.behind < 3s ? hum(120) : AudioBuffer(pieceSize), piece);
    // The backlog shrinks by 200 ms with each piece, so 15 pieces bring it from 4 seconds to 1.
    // The check must still be open when the words come.
    for (; recognizer.behind > 1s; recognizer.behind -= 10 * piece) // it catches up
        hearSilence(piece);
    recognizer.understand("hey vebo stop");
    EXPECT_THAT(takeEvents(), ElementsAre("active", "listens", "…stop"));
}

TEST_F(VoiceControllerTest, ACallBehindANoiseIsHeardAgain) {
    listen();
    hearVoice(200ms);
    for (; recognizer.behind < 4s; recognizer.behind += piece)
        hear(recognizer.behind < 3s ? AudioBuffer(pieceSize) : AudioBuffer(pieceSize, 0.5F), piece);
    recognizer.behind = 2s; // far enough for the noise's check to end
    hearSilence(piece);
    EXPECT_THAT(takeEvents(), ElementsAre("active", "waits", "active"));
    // The loud second was still in the backlog when the first check ended. The second check gets
    // all of it, and each sample once.
    EXPECT_EQ(recognizer.heard.count(0.5F), audioRate);
}

TEST_F(VoiceControllerTest, SilenceEndsWhateverTheRecogniserStillDoes) {
    voice.start();
    for (const bool isSpeaking : {false, true}) {
        voice.startCommand(false);
        // The backlog grows as fast as the sound, so the recogniser gets through none of it.
        // Without speech the command ends empty; after a second of speech no empty command may be
        // reported, since words are still due.
        for (recognizer.behind = 0ms; recognizer.behind < 7s; recognizer.behind += piece)
            isSpeaking &&recognizer.behind < 1s ? hearVoice(piece) : hearSilence(piece);
        EXPECT_EQ(takeEvents().contains("="), !isSpeaking);
    }
}

TEST_F(VoiceControllerTest, WithoutTheWakeWordTheRecogniserIsLoadedForCommandsAlone) {
    voice.start();
    voice.setContextualStrings({"Codex"});
    EXPECT_FALSE(recognizer.isLoaded);

    voice.startCommand(true);
    for (; recognizer.behind < 1s; recognizer.behind += piece)
        hearVoice(piece);
    voice.finishCommand(); // while it still loads
    clock.advance(5s);
    recognizer.behind = 0ms;
    recognizer.finish("next song");
    EXPECT_THAT(takeEvents(), testing::Contains("=next song"));
    clock.advance(15s);
    EXPECT_FALSE(recognizer.isLoaded);

    // With the wake word it stays loaded through an idle minute; without, it is unloaded within
    // one.
    for (const bool isOn : {true, false}) {
        voice.setWakeWordEnabled(isOn);
        clock.advance(1min);
        EXPECT_EQ(recognizer.isLoaded, isOn);
    }
}

TEST_F(VoiceControllerTest, TheMicrophoneIsOpenOnlyWhenNeeded) {
    voice.start();
    EXPECT_FALSE(microphone.isOpen);
    voice.toggleCommand();
    EXPECT_TRUE(microphone.isOpen);
    voice.startCommand(true); // one is being taken
    recognizer.understand("next");
    voice.finishCommand();
    recognizer.finish("next");
    EXPECT_FALSE(microphone.isOpen);
    EXPECT_THAT(takeEvents(),
                ElementsAre("active", "listens", "…", "…next", "waits", "ends", "=next"));

    voice.setWakeWordEnabled(true);
    EXPECT_TRUE(microphone.isOpen);
    voice.setSuspended(true);
    EXPECT_FALSE(microphone.isOpen);
}

TEST_F(VoiceControllerTest, WordsOfACancelledRecognitionAreForgotten) {
    listen();
    hearVoice(200ms);
    recognizer.understand("nobody asked");
    // Replaces the running check with a command, which gets neither the sound nor the words from
    // before.
    voice.toggleCommand();
    EXPECT_THAT(recognizer.heard, IsEmpty()); // nor are they heard again
    takeEvents();
    hearSilence(6s);
    EXPECT_THAT(takeEvents(), ElementsAre("ends", "=", "waits"));
}

TEST_F(VoiceControllerTest, WhileMediaPlaysOnlyTheUsersCallCounts) {
    VoiceProfile profile;
    QList<AudioBuffer> sound;
    for (int i = 0; i < 100; ++i)
        sound.append(hum(120));
    const auto own = VoiceFeatures::of(sound);
    ASSERT_TRUE(own);
    // A profile gives no distance before it has three samples of one kind, so the same one is
    // learned three times.
    for (int i = 0; i < 3; ++i)
        profile.learn(*own);

    struct Case {
        const char *text;
        double pitch;
        bool isHeard;
    };
    // The first case lacks only the "hey", the last only the right pitch. Either is enough for the
    // call to be ignored.
    for (const auto &[text, pitch, isHeard] :
         {Case{"vebo what time is it", 120, false}, Case{"hey vebo what time is it", 120, true},
          Case{"hey vebo what time is it", 300, false}}) {
        listen();
        voice.setWakeGuard(true, profile);
        hearVoice(1s, pitch);
        takeEvents();
        recognizer.understand(text);
        EXPECT_THAT(takeEvents(), isHeard ? ElementsAre("listens", "…what time is it")
                                          : ElementsAre("ignored", "waits"));
        voice.cancel();
        takeEvents();
    }
}

TEST_F(VoiceControllerTest, LearnsTheVoiceOfCommands) {
    QList<VoiceSample> samples;
    QObject::connect(&voice, &VoiceController::voiceHeard,
                     [&](const VoiceSample &sample) { samples.append(sample); });
    voice.start();
    // Of the three commands only the last may be learned: the first has no words, and the second
    // comes while the guard is on.
    const auto command = [this](const char *text) {
        voice.toggleCommand();
        hearVoice(1s);
        recognizer.understand(text);
        voice.finishCommand();
    };
    command("");
    voice.setWakeGuard(true, {});
    command("play it louder"); // may be the film's voice
    voice.setWakeGuard(false, {});
    command("next");
    ASSERT_TRUE(waitUntil([&] { return !samples.isEmpty(); }));
    // The last value of a sample is the pitch in semitones above 1 Hz: 120 Hz is 12 * log2(120),
    // about 82.9.
    EXPECT_NEAR(std::exp2(samples.first().last() / 12), 120, 3);
    EXPECT_EQ(samples.size(), 1);
}

TEST_F(VoiceControllerTest, AMissingMicrophoneIsToldOnce) {
    microphone.isPlugged = false;
    listen();
    for (const bool muted : {true, false, true, false})
        voice.setMuted(muted);
    EXPECT_THAT(takeEvents(), ElementsAre("Microphone unavailable"));
    EXPECT_FALSE(voice.canListen());
    voice.toggleCommand();
    EXPECT_THAT(takeEvents(), IsEmpty());

    microphone.setPlugged(true);
    hearVoice(200ms);
    EXPECT_THAT(takeEvents(), ElementsAre("active"));
}

TEST_F(VoiceControllerTest, ACommandOutlivesAnUnpluggedMicrophone) {
    listen();
    voice.startCommand(false);
    hearVoice(200ms);
    recognizer.understand("set a timer");
    takeEvents();

    microphone.setPlugged(false);
    // A gap of 800 ms is bridged: the command stays open and takes further words.
    hearSilence(800ms);
    microphone.setPlugged(true);
    hearVoice(200ms);
    recognizer.understand("set a timer for one hour");
    EXPECT_THAT(takeEvents(),
                ElementsAre("Microphone restart failed", "…set a timer for one hour"));

    microphone.setPlugged(false); // and stays so
    // Two seconds are too long: the command ends with an explanation and is not handed over.
    hearSilence(2s);
    EXPECT_THAT(takeEvents(),
                ElementsAre("Microphone restart failed", "ends",
                            "The microphone was gone in the middle of your request: say it again.",
                            "waits"))
        << "half a command is none";
}

TEST_F(VoiceControllerTest, HearsAnAnswerFromTheEndOfTheQuestionOn) {
    listen();
    voice.setMuted(true);
    hear(AudioBuffer(pieceSize, 0.2F), 1s); // the question
    // Four pieces of the answer come before listenForAnswer() and six after it, and all ten must
    // arrive. So the controller has to reach back by at least 80 ms, but by no more than 120 ms,
    // or more than two pieces of the question get in.
    hear(AudioBuffer(pieceSize, 0.1F), 4 * piece);
    voice.listenForAnswer({});
    hear(AudioBuffer(pieceSize, 0.1F), 6 * piece);
    hearSilence(1500ms);
    EXPECT_GE(recognizer.heard.count(0.1F), 10 * pieceSize);
    EXPECT_LE(recognizer.heard.count(0.2F), 2 * pieceSize);
}

TEST_F(VoiceControllerTest, TheNearestVoiceAnswers) {
    listen();
    hear(AudioBuffer(pieceSize, 0.05F), 5s); // others talk
    voice.listenForAnswer({});
    hear(AudioBuffer(pieceSize, 0.05F), 1s);
    recognizer.understand("we should go to the beach");
    hear(AudioBuffer(pieceSize, 0.12F), 400ms);
    hear(AudioBuffer(pieceSize, 0.05F), 1500ms); // and go on
    // The answer, 2.4 times as loud as the talk, gets through whole. Of the 2.5 seconds of talk
    // since listenForAnswer() at most half a second may.
    EXPECT_EQ(recognizer.heard.count(0.12F), 400 * audioRate / 1000);
    EXPECT_LE(recognizer.heard.count(0.05F), 500 * audioRate / 1000);
    recognizer.finish("yes", 0.2);
    EXPECT_THAT(takeEvents(), testing::Contains("=yes"));
    EXPECT_LT(voice.clarity(), 1);
}

TEST_F(VoiceControllerTest, ACallInTheMiddleOfTalkMayBeNone) {
    listen();
    // Both rounds have the same talk before the call; a pause of 400 ms is enough to make it a
    // call of its own.
    for (const auto &[pause, isInTalk] : {std::pair{0ms, true}, std::pair{400ms, false}}) {
        hearSilence(3s);
        hearVoice(2500ms);
        hearSilence(pause);
        hearVoice(1s);
        recognizer.understand("hey vebo");
        EXPECT_TRUE(voice.isTakingCommand());
        EXPECT_EQ(voice.wasCalledInTalk(), isInTalk) << pause.count();
        voice.cancel();
    }
}

TEST_F(VoiceControllerTest, IsNotWornOutByNoise) {
    listen();
    // Steady noise opens one check and then counts as background, so the rest of the minute opens
    // none. The hum, about four times as loud, must still get through.
    hear(AudioBuffer(pieceSize, 0.015F), 1min);
    EXPECT_THAT(takeEvents(), ElementsAre("active", "waits"));
    hearVoice(200ms);
    recognizer.understand("hey vebo stop");
    EXPECT_THAT(takeEvents(), testing::Contains("…stop"));
}

TEST_F(VoiceControllerTest, SaysOnceWhatALanguageNeeds) {
    listen();
    voice.setLocale("it-IT");
    EXPECT_EQ(recognizer.request.localeID, "it-IT");
    EXPECT_THAT(takeEvents(), IsEmpty());
    for (const char *language : {"de-DE", "en-US", "de-DE"})
        voice.setLocale(language);
    EXPECT_THAT(takeEvents(), ElementsAre("no model for de-DE"));
    EXPECT_FALSE(voice.canListen());
    EXPECT_FALSE(microphone.isOpen);

    recognizer.languages += "de-DE";
    // The recogniser reports its new language, and the microphone opens without another call to
    // the controller.
    recognizer.onChange();
    EXPECT_TRUE(microphone.isOpen);
}

} // namespace
