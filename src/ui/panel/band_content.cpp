/*
 * Fills the answer band's sign and texts from a StealthBand, once, at construction.
 */
#include "ui/panel/band_content.h"

#include "base/characters.h"
#include "model/notch/band_metrics.h"

namespace vebo {

// A missing question becomes an empty string.
BandContent::BandContent(const StealthBand &band)
    : symbol(band.source == StealthBand::Source::call ? "phone.fill" : "person.wave.2.fill")
    , label(BandMetrics::label(band))
    , question(capitalized(band.question.value_or(QString())))
    , answer(BandMetrics::answerLines(band)) {}

} // namespace vebo
