/*
 * Feeds recorded files to voice training and live answers, and can switch the details at a set
 * time, each by its own variable.
 */
#include "developer/self_tests/stealth_hooks.h"

#include "assistant/services.h"
#include "platform/audio_file.h"
#include "platform/fake/recorded_sound.h"

namespace vebo {

StealthHooks::StealthHooks(Services &services)
    : services_(services) {
    if (qEnvironmentVariableIsSet("VEBO_VOICE_ENROLL"))
        enroll(qEnvironmentVariable("VEBO_VOICE_ENROLL"));

    bool isNumber = false;
    const double seconds = qEnvironmentVariable("VEBO_DETAILS_AT").toDouble(&isNumber);
    // An unset variable or one that is no number gives no call. The bounds keep out negative and
    // huge values before they become milliseconds: 1.5 makes 1500.
    if (isNumber && seconds >= 0 && seconds < 1e6)
        details_ = services.clock.after(milliseconds(qRound64(seconds * 1000)),
                                        [this] { services_.stealth.toggleDetails(); });

    // The file is read when the three seconds are over, not now.
    if (qEnvironmentVariableIsSet("VEBO_STEALTH_FILE"))
        replaying_ =
            services.clock.after(3s, [this] { replay(qEnvironmentVariable("VEBO_STEALTH_FILE")); });
}

void StealthHooks::enroll(const QString &file) {
    const QList<VoiceSample> samples = VoiceCalibration::samples(file);
    services_.training.tryOut(samples);
    qInfo("voice enroll (test): %lld samples", samples.size());
}

void StealthHooks::replay(const QString &file) {
    const Result<AudioBuffer> sound = readAudioFile(file);
    if (!sound)
        return qWarning("stealth replay: can't read %s", qPrintable(file));
    // Only the exact word "room" chooses the room. Anything else, or nothing, means the call.
    const bool isRoom = qgetenv("VEBO_STEALTH_SOURCE") == "room";
    services_.stealth.replay(std::make_unique<RecordedSound>(services_.clock, *sound),
                             isRoom ? StealthBand::Source::room : StealthBand::Source::call);
}

} // namespace vebo
