#include "voice/voice_profile.h"

#include <cmath>
#include <numeric>

#include <QJsonArray>
#include <QJsonObject>

namespace vebo {

namespace {

constexpr qsizetype mostSamples = 40;
constexpr qsizetype fewestSamples = 3;

} // namespace

std::optional<double> VoiceProfile::distance(const VoiceSample &sample) const {
    if (samples.size() < fewestSamples || sample.size() != samples.first().size())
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
        const double variance = total([&](double x) { return (x - mean) * (x - mean); }) / count;
        sum += std::pow((sample[i] - mean) / std::max(std::sqrt(variance), 1.0), 2);
    }
    return std::sqrt(sum / double(sample.size()));
}

void VoiceProfile::learn(const VoiceSample &sample) {
    if (sample.isEmpty() || (!samples.isEmpty() && sample.size() != samples.first().size()))
        return;
    samples.append(sample);
    if (samples.size() > mostSamples)
        samples.removeFirst();
}

QJsonDocument VoiceProfile::toJson() const {
    QJsonArray array;
    for (const VoiceSample &sample : samples) {
        QJsonArray numbers;
        std::ranges::copy(sample, std::back_inserter(numbers));
        array.append(numbers);
    }
    return QJsonDocument(QJsonObject{{"samples", array}});
}

std::optional<VoiceProfile> VoiceProfile::fromJson(const QJsonDocument &json) {
    if (!json["samples"].isArray())
        return std::nullopt;
    VoiceProfile profile;
    for (const QJsonValue &numbers : json["samples"].toArray()) {
        VoiceSample sample;
        for (const QJsonValue &number : numbers.toArray())
            sample.append(number.toDouble());
        profile.learn(sample);
    }
    return profile;
}

} // namespace vebo
