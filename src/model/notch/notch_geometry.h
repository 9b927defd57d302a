#pragma once

#include <QRectF>
#include <QStringList>

namespace vebo {

/// Where the notch is; everything around it is placed from here. In points on the screen, whose y
/// grows upwards.
struct NotchGeometry {
    QRectF screenFrame;
    QSizeF notchSize{190, 32};
    bool hasNotch = false; ///< a real one, around a camera
    double centerX = 0;
    double barHeight = 0; ///< of a bar of the desktop, under which the notch must hang

    /// The edge from which the notch hangs.
    double top() const { return screenFrame.y() + screenFrame.height() - barHeight; }

    /// No desktop tells whether its screen has a notch; VEBO_NOTCH does, with its size: "185x32".
    static NotchGeometry on(const QRectF &screenFrame, double barHeight = 0,
                            const QString &notch = qEnvironmentVariable("VEBO_NOTCH")) {
        NotchGeometry geometry{.screenFrame = screenFrame,
                               .centerX = screenFrame.center().x(),
                               .barHeight = barHeight};
        const QStringList sides = notch.split('x');
        const QSizeF size(sides.value(0).toUInt(), sides.value(1).toUInt());
        if (!size.isEmpty()) {
            geometry.notchSize = size.boundedTo({400, 80});
            geometry.hasNotch = true;
        }
        return geometry;
    }
};

} // namespace vebo
