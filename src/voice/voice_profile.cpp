#include "voice/voice_profile.h"

#include <cmath>
#include <numeric>

namespace vebo {

static constexpr qsizetype mostSamples = 40;
static constexpr qsizetype fewestSamples = 3;

/// How much each of VoiceFeatures' numbers varies between the sentences of one speaker. A few
/// samples tell less about that than about the voice, so it counts like two more of them.
static constexpr double usualDeviations[] = {6.0, 4.6, 4.3, 2.9, 2.8, 2.2, 2.1,
                                             1.8, 1.9, 1.7, 1.6, 1.5, 1.3};
static constexpr double weightOfUsual = 2;

std::optional<double> VoiceProfile::distance(const VoiceSample &sample) const {
    if (samples.size() < fewestSamples || sample.size() != std::ssize(usualDeviations))
        return std::nullopt;
    const auto count = double(samples.size());
    double sum = 0;
    for (qsizetype i = 0; i < sample.size(); ++i) {
        const auto total = [&](auto value) {
            return std::accumulate(
                samples.begin(), samples.end(), 0.0,
                [&](double part, const VoiceSample &known) { return part + value(known[i]); });
        };
        const double mean = total([](double x) { return x; }) / count;
        const double variance = (total([&](double x) { return std::pow(x - mean, 2); }) +
                                 weightOfUsual * std::pow(usualDeviations[i], 2)) /
                                (count + weightOfUsual);
        sum += std::pow(sample[i] - mean, 2) / (variance * (1 + 1 / count));
    }
    return std::sqrt(sum / double(sample.size()));
}

void VoiceProfile::learn(const VoiceSample &sample) {
    if (sample.size() != std::ssize(usualDeviations))
        return;
    samples.append(sample);
    if (samples.size() > mostSamples)
        samples.removeFirst();
}

} // namespace vebo
