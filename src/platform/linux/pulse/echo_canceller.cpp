#include "platform/linux/pulse/echo_canceller.h"

#include <speex/speex_echo.h>

namespace vebo {

static constexpr size_t frame = audioRate / 100;
/// From the sound server through the room and back.
static constexpr int longestEcho = audioRate * 3 / 10;
/// The server hands over the two sounds in pieces that don't come together.
static constexpr size_t longestWait = audioRate / 10;

static void append(std::vector<int16_t> &samples, const AudioBuffer &sound) {
    for (const float sample : sound)
        samples.push_back(int16_t(std::clamp(sample, -1.F, 1.F) * 32767));
}

static void append(AudioBuffer &sound, std::span<const int16_t> samples) {
    for (const int16_t sample : samples)
        sound.append(float(sample) / 32767);
}

EchoCanceller::EchoCanceller()
    : state_(speex_echo_state_init(frame, longestEcho), speex_echo_state_destroy) {
    int rate = audioRate;
    speex_echo_ctl(state_.get(), SPEEX_ECHO_SET_SAMPLING_RATE, &rate);
}

void EchoCanceller::play(const AudioBuffer &sound) {
    append(played_, sound);
    if (played_.size() > 2 * longestWait)
        played_.erase(played_.begin(), played_.end() - longestWait);
}

AudioBuffer EchoCanceller::clean(const AudioBuffer &heard) {
    append(heard_, heard);
    AudioBuffer result;
    std::array<int16_t, frame> left;
    while (heard_.size() >= frame && (played_.size() >= frame || heard_.size() > longestWait)) {
        played_.resize(std::max(played_.size(), frame));
        speex_echo_cancellation(state_.get(), heard_.data(), played_.data(), left.data());
        append(result, left);
        heard_.erase(heard_.begin(), heard_.begin() + frame);
        played_.erase(played_.begin(), played_.begin() + frame);
    }
    return result;
}

AudioBuffer EchoCanceller::rest() const {
    AudioBuffer result;
    append(result, heard_);
    return result;
}

} // namespace vebo
