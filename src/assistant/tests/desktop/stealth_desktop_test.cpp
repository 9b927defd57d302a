#include "assistant/tests/local_turns_fixture.h"
#include "model/state/stealth_state.h"
#include "system/process/child_process.h"
#include "testing/desktop_user.h"
#include "testing/pactl.h"
#include "testing/speech_recording.h"

using namespace vebo;

TEST_F(LocalTurnsTest, AnswersWhatIsAskedInARealCall) {
    SystemClock realTime;
    stealthDevices = StealthListener::Devices::ofSystem(realTime);
    restart();
    ASSERT_TRUE(waitUntil([&] { return assistant->services().brains.local.isReady(); }));
    DesktopUser user;
    const auto ownRecordings = [] {
        return pactl({"list", "source-outputs"}).count("media.name = \"Vebo\"");
    };
    audioUse->recording = {"Zoom"};
    clock.advance(2s);
    assistant->handleUtterance("stealth mode on");

    // The first word comes once the capture has found the stream.
    ChildProcess zoom;
    ASSERT_TRUE(zoom.start({.program = "/usr/bin/pacat",
                            .arguments = {"--property=application.process.binary=zoom",
                                          "--rate=16000", "--channels=1", "--latency-msec=50"},
                            .environment = QProcessEnvironment::systemEnvironment(),
                            .keepsInputOpen = true}));
    ASSERT_TRUE(waitUntil([&] { return ownRecordings() == 1; }));
    QFile question(speechRecording("what is the capital of france"));
    ASSERT_TRUE(question.open(QFile::ReadOnly));
    modelServer.manners = {"say Paris.", "say At length."};
    zoom.write(question.readAll().sliced(44) + QByteArray(audioRate * 2 * 2, 0));
    ASSERT_TRUE(waitUntil([&] { return model.stealth().band()->answer == "Paris."; }, 60s));
    EXPECT_EQ(model.stealth().band()->question, "what is the capital of france");

    ASSERT_TRUE(waitUntil([&] { return !assistant->services().stealth.isAnswering(); }));
    user.press({"Alt_L", "Shift_L", "d"});
    EXPECT_TRUE(waitUntil([&] {
        return model.stealth().details() && model.stealth().details()->text == "At length.";
    }));

    assistant->handleUtterance("stealth off");
    EXPECT_TRUE(waitUntil([&] { return ownRecordings() == 0; }));
    assistant.reset();
}
