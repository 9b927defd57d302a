/*
 * Records a voice until the time is up or the microphone is lost, cuts the sound into pieces and
 * takes the features of each, which record() does in another thread.
 */
#include "voice/voice_calibration.h"

#include <QScopeGuard>

#include "base/worker.h"
#include "platform/audio_file.h"
#include "voice/voice_features.h"

namespace vebo {

static QList<VoiceSample> samplesOf(const AudioBuffer &sound) {
    constexpr qsizetype pieceSize = 2 * audioRate;
    QList<VoiceSample> samples;
    // A rest shorter than two seconds is left out, as is a piece without a voice: 5 seconds give
    // two samples at most.
    for (qsizetype start = 0; start + pieceSize <= sound.size(); start += pieceSize)
        if (const auto sample = VoiceFeatures::of({sound.mid(start, pieceSize)}))
            samples.append(*sample);
    return samples;
}

VoiceCalibration::VoiceCalibration(Clock &clock, std::unique_ptr<AudioCapture> capture)
    : clock_(clock)
    , capture_(std::move(capture)) {}

Task<QList<VoiceSample>> VoiceCalibration::record(milliseconds duration) {
    const AudioBuffer heard = co_await listen(duration);
    co_return co_await inThread([heard] { return samplesOf(heard); });
}

Task<AudioBuffer> VoiceCalibration::listen(milliseconds duration) {
    AudioBuffer heard;
    const Completion<> end;
    // Declared after heard, so it stops the capture before the buffer goes away that onBuffer
    // writes to, even if the task is dropped midway.
    const auto closing = qScopeGuard([this] { capture_->stop(); });
    capture_->onBuffer = [&heard](const AudioBuffer &sound) { heard += sound; };
    capture_->onLost = [end] { end.complete(); };
    capture_->start();
    const DelayedCall alarm = clock_.after(duration, [end] { end.complete(); });
    co_await end;
    co_return heard;
}

QList<VoiceSample> VoiceCalibration::samples(const QString &file) {
    return samplesOf(readAudioFile(file).value_or(AudioBuffer()));
}

} // namespace vebo
