#pragma once

#include <optional>

namespace vebo {

/// Whose voice something was said in.
enum class VoiceVerdict {
    you,
    likelyYou, ///< a single word may lie so far from what its speaker has said before
    other,
    unknown, ///< too short, too quiet, or nobody's voice is known yet
};

/// By its distance from the user's voice profile.
inline VoiceVerdict voiceVerdict(std::optional<double> distance) {
    if (distance && *distance < 2.2)
        return VoiceVerdict::you;
    if (distance && *distance > 3.0)
        return VoiceVerdict::other;
    return distance ? VoiceVerdict::likelyYou : VoiceVerdict::unknown;
}

} // namespace vebo
