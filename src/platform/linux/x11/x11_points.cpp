#include "platform/linux/x11/x11_points.h"

#include <QGuiApplication>

#include "platform/screens.h"

namespace vebo::X11 {

static QTransform pointsOn(const QScreen *screen) {
    const QPointF corner = screen ? screen->geometry().topLeft() : QPoint(); // Qt doesn't scale it
    const QPointF origin = Screens::flipped(corner);
    const double scale = screen ? screen->devicePixelRatio() : 1;
    return QTransform()
        .translate(origin.x(), origin.y())
        .scale(1 / scale, -1 / scale)
        .translate(-corner.x(), -corner.y());
}

static QTransform pixelsAround(QPointF point) {
    const QScreen *screen = QGuiApplication::screenAt(Screens::flipped(point).toPoint());
    return pointsOn(screen ? screen : QGuiApplication::primaryScreen()).inverted();
}

QTransform pointsAround(QPoint pixel) {
    for (const QScreen *screen : QGuiApplication::screens())
        if (QRect(screen->geometry().topLeft(), screen->size() * screen->devicePixelRatio())
                .contains(pixel))
            return pointsOn(screen);
    return pointsOn(QGuiApplication::primaryScreen());
}

QRectF toPoints(const QRect &pixels) {
    return pointsAround(pixels.center()).mapRect(QRectF(pixels));
}

QRect toPixels(const QRectF &area) {
    QList<QRect> parts;
    for (const QScreen *screen : QGuiApplication::screens())
        if (const QRectF part = area & Screens::flipped(QRectF(screen->geometry()));
            !part.isEmpty())
            parts += pointsOn(screen).inverted().mapRect(part).toRect();
    if (parts.size() < 2)
        return pixelsAround(area.center()).mapRect(area).toRect();
    return std::accumulate(parts.begin(), parts.end(), QRect(), std::bit_or());
}

QPoint toPixel(QPointF point) {
    return pixelsAround(point).map(point).toPoint();
}

} // namespace vebo::X11
