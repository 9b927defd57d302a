/*
 * Follows speech from the request to the loudspeakers, and checks which error comes back when a
 * part of that way is broken. The voice gets a clock that is moved by hand, so a timeout comes
 * when the test wants it. Programs are broken through PATH and the sound server through
 * PULSE_SERVER, and both are put back for the tests that follow.
 */
#include "platform/speech_voice.h"

#include <QFile>
#include <QTemporaryDir>

#include "testing/loudspeakers.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

const SpeechRequest request{.text = "Sono le dieci e un quarto.", .language = "it-IT"};

/// Puts a script in the place of the speech program.
class ReplacedProgram {
public:
    explicit ReplacedProgram(const QByteArray &script) {
        QFile file(folder_.filePath("espeak-ng"));
        EXPECT_TRUE(file.open(QFile::WriteOnly));
        file.write("#!/bin/sh\n" + script);
        file.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
        file.close();
        // The folder comes first, so the script is found before the real program. The usual
        // folders stay, since a script may need commands such as sleep.
        qputenv("PATH", folder_.path().toUtf8() + ":/usr/bin:/bin");
    }
    ~ReplacedProgram() { qputenv("PATH", path_); }

private:
    QTemporaryDir folder_;
    // Members are initialized before the constructor's body runs, so this still holds the old PATH
    // for the destructor to restore.
    QByteArray path_ = qgetenv("PATH");
};

struct SpeechVoiceTest : testing::Test {
    ManualClock clock;
    std::unique_ptr<SpeechVoice> voice = SpeechVoice::ofSystem(clock);

    // Gives nothing on success and the error's code otherwise, so that a test can compare a single
    // value.
    std::optional<Error::Code> speak() {
        const Result<> result = runTask(voice->speak(request, [] {}));
        return result ? std::nullopt : std::optional(result.error().code);
    }
};

TEST_F(SpeechVoiceTest, IsHeardAndEndsWithTheSound) {
    Loudspeakers loudspeakers;
    EXPECT_EQ(speak(), std::nullopt);
    const auto end = Loudspeakers::Time::clock::now();
    ASSERT_TRUE(loudspeakers.firstSound);
    EXPECT_GT(*loudspeakers.lastSound - *loudspeakers.firstSound, 1s);
    EXPECT_LT(end - *loudspeakers.lastSound, 1s);
}

TEST_F(SpeechVoiceTest, EnglishNeedsNoEspeak) {
    // espeak-ng would fail at once, so the success below proves that English is spoken without it.
    const ReplacedProgram broken("exit 1");
    Loudspeakers loudspeakers;
    EXPECT_TRUE(runTask(voice->speak({.text = "It’s −3°.", .language = "en-US"}, [] {})));
    ASSERT_TRUE(loudspeakers.firstSound);
    EXPECT_GT(*loudspeakers.lastSound - *loudspeakers.firstSound, 1s);
    EXPECT_FALSE(runTask(voice->speak({.text = "Hi", .voice = "Ben (English)"}, [] {})));
}

TEST_F(SpeechVoiceTest, IsSilentOnceTheTaskIsDropped) {
    Loudspeakers loudspeakers;
    const auto speak = [](SpeechVoice &speech) -> Task<> {
        (void)co_await speech.speak(request, [] {});
    };
    TaskSlot speaking(speak(*voice));
    ASSERT_TRUE(waitUntil([&] { return loudspeakers.firstSound.has_value(); }));
    speaking.stop();
    const auto stopped = Loudspeakers::Time::clock::now();
    // Waits for 300 ms of silence, so that lastSound is final when it is compared with the moment
    // of the stop.
    waitUntil([&] { return Loudspeakers::Time::clock::now() - *loudspeakers.lastSound > 300ms; });
    EXPECT_LT(*loudspeakers.lastSound - stopped, 300ms);
}

TEST_F(SpeechVoiceTest, SaysWhyItFailed) {
    {
        const ReplacedProgram broken("exit 1");
        EXPECT_EQ(speak(), Error::Code::invalid);
    }
    {
        const ReplacedProgram hanging("sleep 60");
        // speak() does not return before the speech ends, so the time has to move from within: a
        // call on the real clock advances the manual one by a minute, and the script's 60 seconds
        // need not pass.
        const DelayedCall later = SystemClock().after(0ms, [&] { clock.advance(1min); });
        EXPECT_EQ(speak(), Error::Code::timedOut);
    }
    const QByteArray path = qgetenv("PATH");
    qputenv("PATH", "/nowhere");
    EXPECT_EQ(speak(), Error::Code::notFound);
    // PATH must work again first, or the next failure would once more be a missing program and not
    // the missing sound server.
    qputenv("PATH", path);
    qputenv("PULSE_SERVER", "unix:/nowhere");
    EXPECT_EQ(speak(), Error::Code::unavailable);
    qunsetenv("PULSE_SERVER");
}

} // namespace
