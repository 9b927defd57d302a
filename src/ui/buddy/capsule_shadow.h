#pragma once

#include <numbers>

#include <QPainter>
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
    CapsuleShadow() {
        connect(this, &CapsuleShadow::changed, this, [this] { update(); });
    }

    double reach() const { return std::ceil(2.5 * radius()); }
    void paint(QPainter *painter) override {
        QImage image(size().toSize(), QImage::Format_ARGB32);
        const double endRadius = height() / 2 - reach();
        const double straight = (width() - height()) / 2; // on each side of the middle
        const QRgb solid = color().rgb();
        for (int y = 0; y < image.height(); ++y) {
            for (int x = 0; x < image.width(); ++x) {
                const double along = std::max(std::abs(x + 0.5 - width() / 2) - straight, 0.0);
                const double outside = std::hypot(along, y + 0.5 - height() / 2) - endRadius;
                const double cover = std::erfc(outside / (std::numbers::sqrt2 * radius())) / 2;
                image.setPixel(x, y, (solid & RGB_MASK) | QRgb(color().alpha() * cover) << 24);
            }
        }
        painter->setRenderHint(QPainter::SmoothPixmapTransform);
        painter->drawImage(boundingRect(), image);
    }

    Q_SIGNAL void changed();
};

} // namespace vebo
