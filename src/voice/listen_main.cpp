/*
 * Feeds one VoiceController from the microphone or a sound file and prints what it signals, each
 * line stamped with the seconds since the first one printed. With a file, a RecordedSound takes
 * the microphone's place and quitAfter() runs beside the event loop, reading the Doing flags that
 * two of the signal handlers set. Without a file nothing here ends the loop. The handlers are
 * connected before start(), so no early signal is missed.
 */
#include <iostream>

#include <QCommandLineParser>
#include <QCoreApplication>

#include "language/wake_word_matcher.h"
#include "platform/audio_file.h"
#include "platform/fake/recorded_sound.h"
#include "voice/voice_controller.h"

using namespace vebo;

namespace {

void print(const char *what, const QString &text = {}) {
    static const SystemClock clock;
    // Both statics are set up by the first call, so the first line shows about 0.00, and one that
    // comes 1234 ms later shows 1.23.
    static const milliseconds start = clock.uptime();
    const auto seconds = double((clock.uptime() - start).count()) / 1000;
    std::cout << qPrintable(QString::asprintf("%7.2f  %-10s ", seconds, what)) << qPrintable(text)
              << std::endl;
}

struct Doing {
    bool isActive = false;
    bool isListening = false; ///< also while the last word of a command is still awaited
};

/// Once the recording is over and Vebo no longer waits for more.
Task<> quitAfter(Clock &clock, milliseconds length, const Doing &doing) {
    co_await clock.pause(length);
    // The pause comes before the test, so the last sounds have at least half a second to set the
    // flags, and the end is noticed up to 500 ms late.
    do
        co_await clock.pause(500ms);
    while (doing.isActive || doing.isListening);
    QCoreApplication::quit();
}

} // namespace

int main(int argc, char *argv[]) {
    QCoreApplication application(argc, argv);
    QCommandLineParser options;
    options.setApplicationDescription(
        "Shows what Vebo hears: through the microphone until Ctrl+C, or in a recording.");
    options.addHelpOption();
    options.addPositionalArgument("recording", "a sound file of any common kind", "[FILE]");
    options.addOptions({{"language", "such as it-IT", "locale", "en-US"},
                        {"talk", "take a command at once, without the wake word"}});
    options.process(application);

    SystemClock clock;
    std::unique_ptr<AudioCapture> microphone = AudioCapture::ofSystem(clock);
    const QStringList files = options.positionalArguments();
    Doing doing;
    TaskSlot end;
    if (!files.isEmpty()) {
        const Result<AudioBuffer> sound = readAudioFile(files.first());
        if (!sound) {
            std::cerr << qPrintable(files.first() + ": " + sound.error().message) << std::endl;
            return 1;
        }
        microphone = std::make_unique<RecordedSound>(clock, *sound);
        // The task keeps references to `clock` and `doing`, which are declared before `end` and so
        // outlive it.
        end.start(quitAfter(clock, soundLength(sound->size()), doing));
    }

    VoiceController voice(clock, std::move(microphone), SpeechRecognizer::ofSystem(clock));
    // The controller is also the context object, so the connections end with it.
    const auto show = [&](auto signal, auto what) {
        QObject::connect(&voice, signal, &voice, what);
    };
    show(&VoiceController::activityChanged, [&doing](bool active) {
        doing.isActive = active;
        print(active ? "sound" : "waits");
    });
    show(&VoiceController::listeningChanged, [&doing](bool on) {
        doing.isListening = on;
        print(on ? "listens" : "listened");
    });
    show(&VoiceController::transcriptChanged, [](const QString &text) { print("hears", text); });
    show(&VoiceController::commandHeard, [](const QString &text) { print("command", text); });
    show(&VoiceController::wakeIgnored, [] { print("ignored"); });
    show(&VoiceController::voiceHeard, [](const VoiceSample &sample) {
        // The pitch counts in twelfths of an octave above 1 Hz: 84 gives 2 to the power of 7, so
        // 128 Hz.
        print("voice", QString("pitch %1 Hz").arg(std::exp2(sample.last() / 12), 0, 'f', 0));
    });
    show(&VoiceController::failed, [](const QString &reason) { print("failed", reason); });
    show(&VoiceController::languageMissing, [](const QString &advice) { print("failed", advice); });

    voice.setLocale(options.value("language"));
    voice.setContextualStrings(WakeWordMatcher::contextualStrings());
    voice.setWakeWordEnabled(true);
    voice.start();
    if (options.isSet("talk"))
        voice.toggleCommand();
    return QCoreApplication::exec();
}
