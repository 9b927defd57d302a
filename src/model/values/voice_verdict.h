#pragma once

#include <optional>

namespace vebo {

/// Whose voice something was said in.
enum class VoiceVerdict { you, other, unknown };

/// By its distance from the user's voice profile.
inline VoiceVerdict voiceVerdict(std::optional<double> distance) {
    if (distance && *distance < 2.2)
        return VoiceVerdict::you;
    if (distance && *distance > 3.0)
        return VoiceVerdict::other;
    return VoiceVerdict::unknown;
}

} // namespace vebo
