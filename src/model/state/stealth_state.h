#pragma once

#include "model/notch/stealth_band.h"
#include "model/state/model_part.h"

namespace vebo {

/// Silent answers.
class StealthState : public ModelPart {
    Q_OBJECT

    VEBO_OBSERVABLE(bool, isOn, setIsOn, false)
    VEBO_OBSERVABLE_AS(QVariant, std::optional<StealthBand>, band, setBand, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<StealthDetails>, details, setDetails, {})
    /// The key that opens them; empty while there is none.
    VEBO_OBSERVABLE(QString, detailsKey, setDetailsKey, {})
};

} // namespace vebo
