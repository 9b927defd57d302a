#pragma once

#include "base/clock.h"
#include "screen/draw/svg_art.h"

/// Has the `codex` program draw, and keeps each drawing in the data folder.
namespace vebo::ArtStudio {

Task<bool> available();
QString folder();

/// Nothing, for whatever reason, when no drawing came of it.
Task<std::optional<ArtWork>> work(Clock &clock, QString subject, QString prompt);

/// The drawing in an answer, if it is worth showing and safe to hand on.
std::optional<ArtWork> read(const QString &subject, const QString &answer);

} // namespace vebo::ArtStudio
