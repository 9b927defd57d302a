#include "ui/panel/band_content.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/notch/band_metrics.h"
#include "platform/desktop_limits.h"

namespace vebo {

BandContent::BandContent(const StealthBand &band)
    : symbol(band.source == StealthBand::Source::call ? "phone.fill" : "person.wave.2.fill")
    , label(BandMetrics::label(band))
    , question(capitalized(band.question.value_or(QString())))
    , answer(BandMetrics::answerLines(band))
    , shortcut(answer.isEmpty() || DesktopLimits::isWayland()
                   ? QString()
                   : localized("Alt+Maiusc+D", "Alt+Shift+D")) {}

} // namespace vebo
