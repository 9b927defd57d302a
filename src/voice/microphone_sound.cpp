#include "voice/microphone_sound.h"

#include "base/text.h"

namespace vebo {

/// So commands still end.
static constexpr milliseconds standstill = 300ms;

MicrophoneSound::MicrophoneSound(Clock &clock, std::unique_ptr<AudioCapture> capture)
    : clock_(clock)
    , capture_(std::move(capture)) {
    capture_->onBuffer = [this](const AudioBuffer &sound) { take(sound); };
    capture_->onLost = [this] { lose(); };
    capture_->onBreak = [this] { onBreak(); };
}

void MicrophoneSound::close() {
    capture_->stop();
    lastSound_.reset();
}

void MicrophoneSound::await(bool isAwaited) {
    standstillCheck_.reset();
    if (!isAwaited)
        return;
    standstillCheck_ = clock_.after(standstill, [this] {
        await(true);
        if (clock_.uptime() - lastSound_.value_or(0ms) >= standstill)
            onSound({}, timeOf({}));
    });
}

/// On a busy computer pieces come late and then all at once, but the last one was still heard so
/// much after the first.
milliseconds MicrophoneSound::timeOf(const AudioBuffer &sound) {
    const milliseconds now = clock_.uptime();
    const milliseconds next =
        sound.isEmpty() ? now : soundTime_ + soundLength(sound.size()) + 1ms; // it catches up
    return soundTime_ = std::clamp(next, now - standstill, now);
}

void MicrophoneSound::take(const AudioBuffer &sound) {
    lastSound_ = clock_.uptime();
    hasFailed_ = false;
    onSound(sound, timeOf(sound));
}

void MicrophoneSound::lose() {
    if (!std::exchange(hasFailed_, true))
        onFailure(lastSound_ ? localized("Il microfono non si riavvia", "Microphone restart failed")
                             : localized("Microfono non disponibile", "Microphone unavailable"));
    lastSound_ ? onBreak() : onSilence();
}

} // namespace vebo
