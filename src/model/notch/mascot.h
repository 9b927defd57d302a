#pragma once

#include <cstdint>
#include <optional>

#include <QStringView>

/// What the mascot shows besides its character (MascotKind): who answers and how the assistant
/// feels. Colours are packed as 0xRRGGBB.
namespace vebo {

/// The family of the brain that answers.
enum class MascotBrain { local, claude, openai, gemini, cloud };

enum class MascotMood { idle, listening, thinking, speaking, waiting, done, error, sleeping };

/// The family of a provider by its identifier, such as "codex".
MascotBrain mascotBrainOf(QStringView provider);

/// While it thinks or speaks, the mascot has the tint of the brain.
std::uint32_t mascotTint(MascotMood mood, std::optional<MascotBrain> brain);

} // namespace vebo
