#pragma once

#include <vector>

#include <QPolygonF>
#include <QRgb>

#include "ui/pet/pet_space.h"

namespace vebo {

/// What waits for a user who is away.
enum class PetRingKind { alarm, permission, question, failed, finished };

/// The light that runs round the notch to call them.
namespace PetRing {

struct Style {
    QRgb color;
    double peak;     ///< its greatest intensity
    double sweep;    ///< the seconds that it takes to run round
    double pause;    ///< the seconds of darkness after that
    double tail;     ///< how far its end is behind its head, in sweeps
    bool alternates; ///< runs to and fro
};

/// A stretch of the outline that is lit. Its ends are parts of the outline's length.
struct Highlight {
    double from;
    double to;
    double intensity;
    double width;
};

const Style &style(PetRingKind kind);

/// The head comes first. `time` is in seconds.
std::vector<Highlight> light(PetRingKind kind, double time);

/// Points at even distances: down the left side of the notch, under it and up its right side.
QPolygonF outline(const PetSpace &space);

} // namespace PetRing

} // namespace vebo
