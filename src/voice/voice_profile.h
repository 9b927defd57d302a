#pragma once

#include <optional>

#include "base/json_values.h"

namespace vebo {

/// 13 numbers that tell voices apart, see VoiceFeatures.
using VoiceSample = QList<double>;

/// What is known of the user's voice.
struct VoiceProfile {
    QList<VoiceSample> samples; ///< the oldest first

    /// How far a voice lies from the user's, in deviations: below 2 for the user, above 3 for
    /// somebody else.
    /// Nothing as long as there are fewer than three samples.
    std::optional<double> distance(const VoiceSample &sample) const;

    /// Adds one and forgets the oldest ones, so that the newest 40 remain. One of another length is
    /// left out.
    void learn(const VoiceSample &sample);

    bool operator==(const VoiceProfile &) const = default;

    static constexpr auto json = std::tuple(JsonMember{"samples", &VoiceProfile::samples});
};

} // namespace vebo
