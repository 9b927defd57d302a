/*
 * Works out where the notch hangs on a screen and how big it is, from the screen's frame and a
 * size written as text.
 */
#include "model/notch/notch_geometry.h"

#include <QStringList>

namespace vebo {

NotchGeometry NotchGeometry::on(const QRectF &screenFrame, double barHeight, const QString &notch) {
    NotchGeometry geometry{
        .screenFrame = screenFrame, .centerX = screenFrame.center().x(), .barHeight = barHeight};
    // A missing part or one that is no number becomes 0, so "185" alone is an empty size and the
    // default stays.
    const QStringList sides = notch.split('x');
    const QSizeF size(sides.value(0).toUInt(), sides.value(1).toUInt());
    if (!size.isEmpty()) {
        geometry.notchSize = size.boundedTo({400, 80});
        geometry.hasNotch = true;
    }
    return geometry;
}

} // namespace vebo
