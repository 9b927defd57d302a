/*
 * Makes short sounds out of fading sine tones and plays them. The first time a name is played, its
 * tones are mixed into samples that stay in made_. Each time, these are scaled by the volume,
 * turned into 16-bit numbers and given to a task in playing_.
 */
#include "platform/earcons.h"

#include <cmath>
#include <numbers>

#include "platform/sound.h"

namespace vebo {

namespace {

constexpr int samplesPerSecond = 44100;

/// A struck tone that fades by itself.
struct Tone {
    double start;     ///< seconds
    double frequency; ///< Hz
    double glide;     ///< the factor by which the frequency grows within a second
    double fading;    ///< seconds until little more than a third is left
    double loudness;
};

const QHash<QString, QList<Tone>> &earcons() {
    static const QHash<QString, QList<Tone>> all{
        {"Pop", {{0, 420, 60, 0.03, 0.9}}},
        {"Tink", {{0, 1760, 1, 0.08, 0.5}, {0, 4750, 1, 0.03, 0.2}, {0.002, 2640, 1, 0.05, 0.2}}},
        {"Basso", {{0, 165, 0.4, 0.12, 0.7}, {0, 330, 0.4, 0.05, 0.2}}},
        {"Ring",
         {{0, 784, 1, 0.1, 0.4},
          {0, 1568, 1, 0.06, 0.15},
          {0.18, 1047, 1, 0.12, 0.4},
          {0.18, 2093, 1, 0.08, 0.15}}},
    };
    return all;
}

// Adds up the tones, each from its own start, in a buffer that grows to the latest end. "Pop"
// takes 0.03 * 7 = 0.21 seconds, about 9,261 samples.
std::vector<float> synthesised(const QList<Tone> &tones) {
    constexpr double attack = 0.003; // softens the beginning
    constexpr double inaudible = 7;  // times the fading
    std::vector<float> samples;
    for (const Tone &tone : tones) {
        const size_t first = size_t(tone.start * samplesPerSecond);
        const size_t count = size_t(tone.fading * inaudible * samplesPerSecond);
        samples.resize(std::max(samples.size(), first + count));
        double phase = 0;
        for (size_t i = 0; i < count; ++i) {
            const double time = double(i) / samplesPerSecond;
            const double envelope = std::min(time / attack, 1.0) * std::exp(-time / tone.fading);
            samples[first + i] += float(tone.loudness * envelope * std::sin(phase));
            // The phase is summed up step by step because the frequency changes: "Pop" rises from
            // 420 Hz to about 475 within 0.03 seconds, as 60 to the power of 0.03 is about 1.13.
            phase += 2 * std::numbers::pi * tone.frequency * std::pow(tone.glide, time) /
                     samplesPerSecond;
        }
    }
    return samples;
}

Task<> playOnce(QByteArray bytes) {
    const Channel<QByteArray> samples;
    samples.push(std::move(bytes));
    samples.close();
    (void)co_await playSound(samples, samplesPerSecond); // without sound there is nothing to hear
}

} // namespace

void Earcons::play(const QString &name, double volume) {
    // An unknown name has no tones, so its samples stay empty and nothing is started below.
    if (!made_.contains(name))
        made_[name] = synthesised(earcons().value(name));
    QByteArray bytes;
    for (const float sample : made_[name]) {
        // Tones that overlap, or a high volume, can exceed 1, which wouldn't fit into 16 bits.
        const auto loud = qint16(std::clamp(sample * volume, -1.0, 1.0) * 32767);
        bytes.append(reinterpret_cast<const char *>(&loud), sizeof loud);
    }
    if (!bytes.isEmpty())
        playing_.start(playOnce(std::move(bytes)));
}

} // namespace vebo
