/*
 * Compares a voice with a stored profile to decide whether a call by name counts. That guard works
 * only while media plays aloud; voices are described for others to use only while it doesn't.
 */
#include "voice/voice_check.h"

#include <QLoggingCategory>

#include "base/enum_names.h"
#include "base/worker.h"
#include "language/wake_word_matcher.h"
#include "voice/voice_features.h"

namespace vebo {

static Q_LOGGING_CATEGORY(voiceLog, "vebo.voice", QtInfoMsg)

    VoiceVerdict VoiceCheck::speakerOf(const Sound &sound) const {
    const std::optional<VoiceSample> sample = VoiceFeatures::of(sound);
    const std::optional<double> distance = sample ? profile_.distance(*sample) : std::nullopt;
    qCInfo(voiceLog) << "a voice at a distance of" << distance.value_or(-1);
    return voiceVerdict(distance);
}

bool VoiceCheck::letsCall(const Sound &sound, const QString &text) const {
    if (!mediaAloud_)
        return true;
    const VoiceVerdict verdict = speakerOf(sound);
    // The verdict other refuses without a look at the text; with any other verdict the text must
    // still pass isCalled.
    const bool passes = verdict != VoiceVerdict::other && WakeWordMatcher::isCalled(text);
    qCInfo(voiceLog) << "called by name while media plays, voice" << enumName(verdict)
                     << (passes ? "accepted" : "ignored");
    return passes;
}

// Both parameters are values, since the coroutine can outlive the call that starts it and a
// reference could dangle meanwhile.
static Task<> describeVoice(VoiceCheck::Sound sound,
                            std::function<void(const VoiceSample &)> tell) {
    if (const auto sample = co_await inThread([sound] { return VoiceFeatures::of(sound); }))
        tell(*sample);
}

void VoiceCheck::describe(const Sound &sound, std::function<void(const VoiceSample &)> tell) {
    if (!mediaAloud_)
        describing_.start(describeVoice(sound, std::move(tell)));
}

} // namespace vebo
