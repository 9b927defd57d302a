#include "ui/buddy/capsule_shadow.h"

#include <numbers>

#include <QPainter>

namespace vebo {

CapsuleShadow::CapsuleShadow(QQuickItem *parent)
    : QQuickPaintedItem(parent) {
    connect(this, &CapsuleShadow::changed, this, [this] { update(); });
}

void CapsuleShadow::paint(QPainter *painter) {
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

} // namespace vebo
