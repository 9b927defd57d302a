#pragma once

#include <algorithm>

#include <QColor>
#include <QtQml/qqmlregistration.h>

#include "base/observable.h"

namespace vebo {

/// The named colours, as they are on black.
class Colors : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

    /// Vebo's own colour.
    VEBO_CONSTANT(QColor, veboOrange, 255, 95, 31)
    /// What is switched on.
    VEBO_CONSTANT(QColor, accent, 10, 132, 255)
    /// Text that explains other text.
    VEBO_CONSTANT(QColor, secondary, 255, 255, 255, 140)
    VEBO_CONSTANT(QColor, red, 255, 69, 58)
    VEBO_CONSTANT(QColor, orange, 255, 159, 10)
    VEBO_CONSTANT(QColor, green, 50, 215, 75)
    VEBO_CONSTANT(QColor, teal, 106, 196, 220)
    VEBO_CONSTANT(QColor, indigo, 94, 92, 230)
    VEBO_CONSTANT(QColor, purple, 191, 90, 242)
    VEBO_CONSTANT(QColor, pink, 255, 55, 95)
    VEBO_CONSTANT(QColor, gray, 152, 152, 157)

public:
    /// White, or black, seen through. A spring moves the opacity a little beyond its end.
    Q_INVOKABLE static QColor white(double opacity) {
        return QColor::fromRgbF(1, 1, 1, float(std::clamp(opacity, 0., 1.)));
    }
    Q_INVOKABLE static QColor black(double opacity) {
        return QColor::fromRgbF(0, 0, 0, float(std::clamp(opacity, 0., 1.)));
    }
};

} // namespace vebo
