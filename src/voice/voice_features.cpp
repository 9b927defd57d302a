/*
 * Turns recorded sound into the 13 numbers by which VoiceProfile compares speakers. The buffers
 * are joined into one run of samples; meanCepstrum averages the spectral shape of its loud frames,
 * then medianPitch looks for repetition in the same samples at half the rate. Either step can give
 * up, and then there is no result at all. The transforms share one set of tables, built at first
 * use and constant afterwards.
 */
#include "voice/voice_features.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>
#include <numbers>
#include <numeric>
#include <span>

namespace vebo::VoiceFeatures {

namespace {

using std::numbers::pi;
using Samples = std::span<const float>;

constexpr size_t shortest = audioRate * 4 / 10; ///< a single word

// At most fftSize, since powerSpectrum puts a frame into a block of that size and leaves the rest
// zero. Frames start every frameStep, so neighbours overlap.
constexpr size_t frameLength = audioRate / 40; // 25 ms
constexpr size_t frameStep = audioRate / 100;
constexpr size_t fftSize = 512;
constexpr size_t filterCount = 32;
constexpr size_t coefficientCount = 12;
constexpr double lowestFrequency = 80;
constexpr double highestFrequency = 7600;
constexpr size_t fewestVoicedFrames = 10;
constexpr float quiet = 0.003F;
/// Where a voice is so near its loudest, music and other voices change it least.
constexpr float loud = 0.4F;

using Bins = std::array<float, fftSize / 2>;
using Coefficients = std::array<double, coefficientCount>;

/// A triangle over the bins of a spectrum.
struct Filter {
    size_t left;
    size_t centre;
    size_t right;

    // Weights rise from 0 at left to 1 at centre and fall again towards right: with 2, 4 and 6,
    // bins 2 to 5 count 0, 0.5, 1 and 0.5. Where two corners share a bin, the loop between them
    // doesn't run, so nothing is divided by zero.
    float sum(const Bins &power) const {
        float energy = 0;
        for (size_t i = left; i < centre; ++i)
            energy += power[i] * float(i - left) / float(centre - left);
        for (size_t i = centre; i < right; ++i)
            energy += power[i] * float(right - i) / float(right - centre);
        return energy;
    }
};

/// What is the same for every frame.
struct Tables {
    std::array<float, frameLength> window;
    std::array<std::complex<float>, fftSize / 2> twiddles;
    std::array<size_t, fftSize> reversed; ///< the places with their bits in reverse order
    std::array<Filter, filterCount> filters;
    std::array<std::array<double, filterCount>, coefficientCount> cosines;

    Tables() {
        for (size_t i = 0; i < frameLength; ++i)
            window[i] = float(0.54 - 0.46 * std::cos(2 * pi * double(i) / frameLength));
        for (size_t i = 0; i < fftSize / 2; ++i)
            twiddles[i] = std::polar(1.0F, float(-2 * pi * double(i) / fftSize));
        reversed[0] = 0;
        // Builds on the entry for i / 2, which is already there, and puts the lowest bit of i on
        // top: reversed[3] is 384, so 6 gives 192 and 7 gives 192 + 256 = 448.
        for (size_t i = 1; i < fftSize; ++i)
            reversed[i] = reversed[i / 2] / 2 + (i % 2) * fftSize / 2;

        // Evenly spaced on the mel scale, as the ear hears them.
        const auto mel = [](double hertz) { return 2595 * std::log10(1 + hertz / 700); };
        const double step = (mel(highestFrequency) - mel(lowestFrequency)) / (filterCount + 1);
        const auto bin = [&](size_t point) {
            const double height = mel(lowestFrequency) + step * double(point);
            return size_t(700 * (std::pow(10, height / 2595) - 1) / audioRate * fftSize);
        };
        for (size_t i = 0; i < filterCount; ++i)
            filters[i] = {bin(i), bin(i + 1), bin(i + 2)};
        // Starts at i + 1 because a row for 0 would be flat and measure only loudness. The rows
        // used sum to zero, so a gain that adds the same to every log energy cancels out.
        for (size_t i = 0; i < coefficientCount; ++i)
            for (size_t j = 0; j < filterCount; ++j)
                cosines[i][j] = std::cos(pi * double(i + 1) * (double(j) + 0.5) / filterCount);
    }
};

const Tables &tables() {
    static const Tables tables;
    return tables;
}

Bins powerSpectrum(Samples frame) {
    const Tables &table = tables();
    std::array<std::complex<float>, fftSize> values{};
    for (size_t i = 0; i < frameLength; ++i)
        values[table.reversed[i]] = frame[i] * table.window[i];
    // Joins transforms of length half into ones twice as long, in place, which relies on the
    // bit-reversed order above. The stride through twiddles shrinks from 256 to 1 meanwhile.
    for (size_t half = 1; half < fftSize; half *= 2)
        for (size_t start = 0; start < fftSize; start += 2 * half)
            for (size_t i = 0; i < half; ++i) {
                std::complex<float> &low = values[start + i];
                std::complex<float> &high = values[start + i + half];
                const std::complex<float> turn = table.twiddles[i * (fftSize / 2 / half)];
                const std::complex<float> turned(
                    high.real() * turn.real() - high.imag() * turn.imag(),
                    high.real() * turn.imag() + high.imag() * turn.real());
                // Has to come before low changes, as both results need its old value.
                high = low - turned;
                low += turned;
            }
    Bins power;
    for (size_t i = 0; i < power.size(); ++i)
        power[i] = 4 * std::norm(values[i]);
    return power;
}

Coefficients cepstrum(Samples frame) {
    const Bins power = powerSpectrum(frame);
    std::array<double, filterCount> energies;
    // The floor keeps the logarithm finite when a filter gets no energy.
    for (size_t i = 0; i < filterCount; ++i)
        energies[i] = std::log(std::max(tables().filters[i].sum(power), 1e-10F));
    Coefficients result;
    for (size_t i = 0; i < coefficientCount; ++i)
        result[i] =
            std::inner_product(energies.begin(), energies.end(), tables().cosines[i].begin(), 0.0);
    return result;
}

std::optional<Coefficients> meanCepstrum(Samples samples) {
    std::vector<float> levels;
    for (size_t start = 0; start + frameLength <= samples.size(); start += frameStep)
        levels.push_back(level(samples.subspan(start, frameLength)));
    std::vector<float> sorted = levels;
    std::ranges::sort(sorted);
    // Not the maximum, so that a short click doesn't set the bar: of 38 frames it is index 34,
    // with three above. Needs at least one frame, which the length check in of() ensures.
    const float reference = sorted[sorted.size() * 9 / 10];
    if (reference <= quiet)
        return std::nullopt;

    Coefficients sums{};
    size_t voiced = 0;
    for (size_t i = 0; i < levels.size(); ++i) {
        if (levels[i] <= reference * loud)
            continue;
        ++voiced;
        const Coefficients frame = cepstrum(samples.subspan(i * frameStep, frameLength));
        std::ranges::transform(sums, frame, sums.begin(), std::plus());
    }
    if (voiced < fewestVoicedFrames)
        return std::nullopt;
    for (double &sum : sums)
        sum /= double(voiced);
    return sums;
}

// Pitch is looked for at half the rate, between 70 and 400 Hz.
constexpr size_t pitchRate = audioRate / 2;
constexpr size_t pitchFrame = pitchRate / 25;
constexpr size_t shortestLag = pitchRate / 400;
constexpr size_t longestLag = pitchRate / 70;
constexpr float likeness = 0.3F; ///< how alike the sound must be after a lag for that to count
constexpr size_t fewestPitches = 5;

/// The lag after which the sound repeats itself best, or 0 when it doesn't.
size_t bestLag(const float *sound) {
    const float energy = std::inner_product(sound, sound + pitchFrame, sound, 0.0F);
    // A root mean square of 0.01 or less is too quiet to judge. Leaving here also keeps the
    // division below from meeting zero energy.
    if (energy <= pitchFrame * 0.0001F)
        return 0;
    // The inner loop runs over the lags, so that the compiler can do several at once.
    std::array<float, longestLag - shortestLag + 1> products{};
    for (size_t i = 0; i < pitchFrame; ++i)
        for (size_t lag = 0; lag < products.size(); ++lag)
            products[lag] += sound[i] * sound[i + shortestLag + lag];
    const auto *const best = std::ranges::max_element(products);
    return *best / energy > likeness ? shortestLag + size_t(best - products.begin()) : 0;
}

std::optional<double> medianPitch(Samples samples) {
    std::vector<float> sound((samples.size() - 1) / 2);
    for (size_t i = 0; i < sound.size(); ++i)
        sound[i] = (samples[2 * i] + samples[2 * i + 1]) / 2;

    std::vector<size_t> lags;
    // Frames overlap by half. The bound leaves room for longestLag, as bestLag reads that far past
    // the end of its frame.
    for (size_t start = 0; start + pitchFrame + longestLag < sound.size(); start += pitchFrame / 2)
        if (const size_t lag = bestLag(&sound[start]))
            lags.push_back(lag);
    if (lags.size() < fewestPitches)
        return std::nullopt;
    std::ranges::sort(lags, std::greater()); // the longest lag is the lowest pitch
    return double(pitchRate) / double(lags[lags.size() / 2]);
}

} // namespace

std::optional<VoiceSample> of(const QList<AudioBuffer> &sound) {
    std::vector<float> samples;
    for (const AudioBuffer &buffer : sound)
        samples.insert(samples.end(), buffer.begin(), buffer.end());
    if (samples.size() < shortest)
        return std::nullopt;
    const std::optional<Coefficients> mean = meanCepstrum(samples);
    const std::optional<double> pitch = mean ? medianPitch(samples) : std::nullopt;
    if (!pitch)
        return std::nullopt;
    VoiceSample sample(mean->begin(), mean->end());
    // In semitones equal ratios are equal distances: 110 and 220 Hz lie 12 apart, as do 200 and
    // 400. The pitch has to stay last, since VoiceProfile matches its usual deviations by
    // position.
    sample.append(12 * std::log2(*pitch));
    return sample;
}

} // namespace vebo::VoiceFeatures
