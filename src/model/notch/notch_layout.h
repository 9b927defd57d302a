#pragma once

#include <QSizeF>

#include "base/observable.h"

namespace vebo {

/// The sizes of the black shape at one moment: a body around the camera, two wings beside it and a
/// drip, the bubble that hangs under it with a line of text. In points; y grows downwards.
struct NotchLayout {
    Q_GADGET

public:
    /// The height of what is left at rest where the screen has no notch of its own.
    static constexpr double strip = 5;

    VEBO_SHOWN(QSizeF, bodySize)
    VEBO_SHOWN(double, bottomRadius)
    QSizeF wingSize;
    /// From the notch's centre to that of each wing; 0 without wings.
    VEBO_SHOWN(double, wingSpread)
    VEBO_SHOWN(QSizeF, dripSize)
    VEBO_SHOWN(double, dripTop)
    bool dripVisible = false;
    double shoulders = 0; ///< the curves where the body meets the screen's edge
    std::optional<QString> dripText;

    bool operator==(const NotchLayout &) const = default;
};

} // namespace vebo
