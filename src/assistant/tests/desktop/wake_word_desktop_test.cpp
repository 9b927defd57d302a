#include "model/settings.h"
#include "testing/loudspeakers.h"
#include "testing/pactl.h"
#include "testing/speech_recording.h"
#include "testing/vebo_test.h"

using namespace vebo;

TEST_F(VeboTest, AnswersAloudOnlyToItsName) {
    Settings::shared().setLocaleID("en-US");
    Settings::shared().setEarcons(false); // only an answer can be heard
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("QT_LOGGING_RULES", "vebo.voice.debug=true");
    start(environment);
    ASSERT_TRUE(waitUntil([] { return !pactl({"list", "short", "source-outputs"}).isEmpty(); }));
    const Loudspeakers loudspeakers;
    const auto say = [](const QString &words) {
        QProcess::execute("paplay", {"--device=micfeed", speechRecording(words)});
    };

    say("What time is it?");
    EXPECT_TRUE(waitUntil([this] { return log.contains("recognition stops"); }, 30s));
    EXPECT_FALSE(loudspeakers.firstSound);
    say("Hey Vebo, what time is it?");
    EXPECT_TRUE(waitUntil([&] { return loudspeakers.firstSound.has_value(); }, 30s));
}
