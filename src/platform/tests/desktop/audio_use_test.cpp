/*
 * Starts programs that record or play under chosen names and checks whom AudioUse reports, then
 * swaps the default output to check how it knows headphones. The programs run as long as their
 * SoundProgram objects live, so the end of a scope is what silences them. The sound server tells
 * of changes with a delay, which is why results are waited for rather than read once.
 */
#include "platform/audio_use.h"

#include <gmock/gmock.h>
#include <QDir>
#include <QStandardPaths>

#include "platform/sound.h"
#include "system/process/child_process.h"
#include "testing/pactl.h"

using namespace vebo;

namespace {

/// A program that plays or records, for as long as this exists.
class SoundProgram {
public:
    // Each of these is really pacat; the property makes the sound server list it under the given
    // name.
    SoundProgram(const QString &name, const QStringList &arguments) {
        const QString property = "--property=application.process.binary=" + name;
        EXPECT_TRUE(program_.start({"/usr/bin/pacat",
                                    QStringList{property} + arguments,
                                    {},
                                    QProcessEnvironment::systemEnvironment()}));
    }

private:
    ChildProcess program_;
};

Task<> playOurselves() {
    const Channel<QByteArray> sound;
    // Nothing closes the channel here, so the sound has no end of its own and our stream stays
    // while the others are counted.
    sound.push(QByteArray(1000, 0));
    (void)co_await playSound(sound, 22050);
}

const QStringList plays{"--playback", "/dev/zero"};
const QStringList records{"--record", "/dev/null"};

struct AudioUseTest : testing::Test {
    SystemClock clock;
    std::unique_ptr<AudioUse> use = AudioUse::ofSystem(clock);
};

TEST_F(AudioUseTest, NamesWhoRecordsAndWhoPlays) {
    const QDir menu(QStandardPaths::writableLocation(QStandardPaths::ApplicationsLocation));
    QFile entry(menu.filePath("arecorder.desktop"));
    ASSERT_TRUE(menu.mkpath(".") && entry.open(QFile::WriteOnly));
    entry.write("[Desktop Entry]\nType=Application\nName=Recorder\nExec=true\n");
    // Closing writes the entry out before the program it belongs to starts.
    entry.close();
    {
        const SoundProgram tool("parec", records);
        const SoundProgram call("zoom", records);
        const SoundProgram recorder("arecorder", records);
        const SoundProgram meter("meter", records + QStringList{"--property=resample.peaks=true"});
        const SoundProgram loopback("loopback",
                                    records + QStringList{"--device=@DEFAULT_MONITOR@"});
        const SoundProgram music("spotify", plays);
        const SoundProgram second("spotify", plays);
        const SoundProgram click("shell", plays + QStringList{"--property=media.role=event"});
        const SoundProgram elsewhere("elsewhere", plays + QStringList{"--device=micfeed"});
        const TaskSlot ourselves(playOurselves());
        // All are there, and all but these are left out.
        EXPECT_TRUE(waitUntil([&] {
            // Line breaks are one fewer than streams. Five streams play: two of spotify, then
            // shell, elsewhere and ourselves. Six record: the five programs and the microphone's
            // own. Without this wait, a stream that hasn't come yet would look as if it had been
            // left out.
            return pactl({"list", "short", "sink-inputs"}).count('\n') == 4 &&
                   pactl({"list", "short", "source-outputs"}).count('\n') == 5;
        }));
        EXPECT_TRUE(waitUntil([&] {
            // Two streams of spotify make one entry. Left out are the level meter, the recording
            // of a monitor, the event sound, what plays into the microphone's feed, and our own
            // sound.
            return use->microphoneUsers() == QStringList{"Zoom", "arecorder"} &&
                   use->players() == QStringList{"Spotify"};
        }));
    }
    EXPECT_TRUE(
        waitUntil([&] { return use->microphoneUsers().isEmpty() && use->players().isEmpty(); }));
}

TEST_F(AudioUseTest, KnowsHeadphones) {
    const auto areWorn = [&](bool wanted) {
        return waitUntil([&] { return use->usesHeadphones() == wanted; });
    };
    // Either sign must do: the form factor, or, where that isn't given, a USB device whose
    // description speaks of a headset.
    for (const char *properties :
         {"device.form_factor=headset", "device.bus=usb device.description='USB Headset'"}) {
        const QString module =
            pactl({"load-module", "module-null-sink", "sink_name=headset",
                   QString("sink_properties=\"%1\"").arg(QLatin1StringView(properties))});
        pactl({"set-default-sink", "headset"});
        EXPECT_TRUE(areWorn(true)) << properties;
        // The default output goes with its module, and the server falls back to another one, which
        // is no headset.
        pactl({"unload-module", module});
        EXPECT_TRUE(areWorn(false));
    }
}

} // namespace
