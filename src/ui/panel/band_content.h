#pragma once

#include <QtQml/qqmlregistration.h>

#include "base/observable.h"
#include "model/notch/stealth_band.h"

namespace vebo {

/// The texts and the sign of the answer band.
struct BandContent {
    Q_GADGET
    QML_VALUE_TYPE(bandContent)

public:
    BandContent() = default;
    explicit BandContent(const StealthBand &band);

    VEBO_SHOWN(QString, symbol) ///< where the question came from
    VEBO_SHOWN(QString, label)
    VEBO_SHOWN(QString, question) ///< empty: there is no header either
    VEBO_SHOWN(QString, answer)   ///< empty while it is awaited

    bool operator==(const BandContent &) const = default;
};

} // namespace vebo
