/*
 * Keeps the profile of the user's voice, gathered from commands and from calibration, and judges
 * by it whose voice a sound is. Each change of the profile goes through changed(), which hands it
 * to the wake guard and updates the status in the model. Samples are saved as they are kept, and
 * read again when this is built. Apart from that, it lists the installed voices that fit the
 * language.
 */
#include "assistant/voice/voice_training.h"

#include <QFile>

#include "base/log.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "base/worker.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/voice_state.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"
#include "voice/voice_features.h"

namespace vebo {

static QString profilePath() {
    return VeboFiles::path("voice-profile.json");
}

// Learns the samples one by one, so that a loaded profile is built in the same way as one gathered
// live.
static VoiceProfile profileOf(const QList<VoiceSample> &samples) {
    VoiceProfile profile;
    for (const VoiceSample &sample : samples)
        profile.learn(sample);
    return profile;
}

VoiceTraining::VoiceTraining(Clock &clock, AppModel &model, Speaker &speaker,
                             VoiceController &voice, std::unique_ptr<AudioCapture> microphone)
    : model_(model)
    , speaker_(speaker)
    , voice_(voice)
    , calibration_(clock, std::move(microphone))
    , profile_(profileOf(VeboFiles::loadAs<VoiceProfile>(profilePath()).samples)) {
    changed();
}

void VoiceTraining::learn(const VoiceSample &sample) {
    // Until there are three samples each one is kept unchecked; from the fourth on, a sample must
    // be judged to be the user's.
    if (!isCalibrated() || voiceVerdict(profile_.distance(sample)) == VoiceVerdict::you)
        keep(sample);
}

void VoiceTraining::keep(const VoiceSample &sample) {
    profile_.learn(sample);
    // Comes before saving, so a sample counts for this run even if the file can't be written.
    changed();
    if (!savesVoice_)
        return;
    if (const auto saved = VeboFiles::save(profile_, profilePath()); !saved)
        qCWarning(assistantLog, "the voice profile: %s", qPrintable(saved.error().detail));
}

void VoiceTraining::tryOut(const QList<VoiceSample> &samples) {
    // Nothing sets this to true again, so later samples stay in memory as well.
    savesVoice_ = false;
    profile_ = profileOf(samples);
    changed();
}

// Takes the sound by value, because a reference could dangle once the coroutine is suspended.
Task<VoiceVerdict> VoiceTraining::whoseVoice(QList<AudioBuffer> sound) {
    if (sound.isEmpty() || !isCalibrated())
        co_return VoiceVerdict::unknown;
    const auto sample = co_await inThread([sound] { return VoiceFeatures::of(sound); });
    // The profile is read after the wait, so samples learned meanwhile count. Sound without usable
    // features goes in as no distance.
    co_return voiceVerdict(sample ? profile_.distance(*sample) : std::nullopt);
}

void VoiceTraining::calibrate() {
    // A second request during a recording is ignored and doesn't restart it.
    if (!recording_.isRunning())
        recording_.start(recordVoice());
}

Task<> VoiceTraining::recordVoice() {
    model_.voice().setCalibratingVoice(true);
    const QList<VoiceSample> samples = co_await calibration_.record(8s);
    model_.voice().setCalibratingVoice(false);
    // Calls keep() and not learn(): the user asked for this, so the samples aren't compared with
    // the old profile.
    for (const VoiceSample &sample : samples)
        keep(sample);
    if (samples.size() < 2)
        model_.notch().showError(
            localized("Non ti ho sentito bene: riprova", "I couldn't hear you well: try again"),
            "xmark", 2500ms);
    else
        model_.notch().showToast(
            {localized("Voce calibrata", "Voice calibrated"), "waveform.badge.checkmark"}, 2500ms);
}

void VoiceTraining::forget() {
    profile_ = {};
    // The file must go too, or the next start would load the old voice.
    QFile::remove(profilePath());
    changed();
}

void VoiceTraining::setMediaAloud(bool mediaAloud) {
    mediaAloud_ = mediaAloud;
    // The status doesn't depend on media, so only the guard is renewed.
    voice_.setWakeGuard(mediaAloud_, profile_);
}

void VoiceTraining::changed() {
    voice_.setWakeGuard(mediaAloud_, profile_);
    model_.voice().setVoiceProfileStatus(
        isCalibrated()
            ? localized("Pronta · %1 campioni", "Ready · %1 samples").arg(profile_.samples.size())
            : localized("Da calibrare", "Not calibrated"));
}

void VoiceTraining::followLanguage() {
    // The status is a finished text in the old language and must be made again.
    changed();
    reading_.start(readVoices());
}

Task<> VoiceTraining::readVoices() {
    QList<VoiceInfo> voices = co_await speaker_.installedVoices();
    // Compares only the first two letters: "it_IT" gives "it", which also keeps Italian voices of
    // other regions.
    voices.removeIf([language = Settings::shared().localeID().left(2)](const VoiceInfo &voice) {
        return !voice.locale.startsWith(language);
    });
    // Takes the first voice in the speaker's own order, so this must come before the sorting. No
    // match gives no label.
    model_.voice().setSystemVoiceLabel(
        voices.isEmpty() ? std::nullopt : std::optional(voices.first().displayName));
    std::ranges::sort(voices, {}, &VoiceInfo::displayName);
    model_.voice().setVoices(voices);
}

} // namespace vebo
