#pragma once

#include <QQuickPaintedItem>

#include "base/observable.h"

namespace vebo {

/// A blurred disc or capsule. It lies `reach` inside the item's edges, to leave room for the blur.
class CapsuleShadow : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT

    VEBO_OBSERVABLE(QColor, color, setColor, Qt::black)
    VEBO_OBSERVABLE(double, radius, setRadius, 3) ///< of the blur
    Q_PROPERTY(double reach READ reach NOTIFY radiusChanged)

public:
    explicit CapsuleShadow(QQuickItem *parent = nullptr);

    double reach() const { return std::ceil(2.5 * radius()); }
    void paint(QPainter *painter) override;

    Q_SIGNAL void changed();
};

} // namespace vebo
