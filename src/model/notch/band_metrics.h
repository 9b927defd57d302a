#pragma once

#include "model/notch/stealth_band.h"

/// How the answer band is measured, for the notch's layout and for the view alike.
namespace vebo::BandMetrics {

/// How tall the band is when it is `width` wide.
double height(const StealthBand &band, double width);

/// Where the answer comes from and what it is about: "Zoom · Biologia".
QString label(const StealthBand &band);

/// The answer with each of its bullets on a line of its own.
QString answerLines(const StealthBand &band);

} // namespace vebo::BandMetrics
