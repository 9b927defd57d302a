/*
 * Takes a picture of one display, scales it, draws on it and packs it for a model. Points on the
 * screen count upwards from the lower edge, pixels downwards from the upper, and toPicture leads
 * from the one to the other. Nothing is kept between calls.
 */
#include "screen/perceive/screen_shot.h"

#include <QBuffer>
#include <QPainter>

#include "base/text.h"
#include "base/worker.h"
#include "platform/desktop.h"
#include "platform/screen_capture.h"

namespace vebo::ScreenShot {

QRectF displayAt(Desktop &desktop, QPointF point) {
    const QList<QRectF> displays = desktop.capture->displays();
    for (const QRectF &display : displays) // the right and the lower edge are the neighbours'
        if (display.contains(point) && point.x() < display.right() && point.y() > display.y())
            return display;
    return displays.value(0);
}

Task<Result<ScreenImage>> take(Desktop &desktop, QPointF point, int maxSide) {
    const QRectF display = displayAt(desktop, point);
    Result<QImage> picture = co_await desktop.capture->grab(display);
    // Only an empty message is filled in, so that a more exact one from the grab reaches the user.
    if (!picture && picture.error().message.isEmpty())
        picture.error().message =
            localized("Non riesco a catturare lo schermo.", "I can't capture the screen.");
    const QImage whole = CO_TRY(picture);
    const QImage scaled = co_await inThread([whole, maxSide] {
        return whole.scaled(maxSide, maxSide, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    });
    co_return ScreenImage{scaled, display, whole};
}

QImage burnIn(const QList<QPointF> &stroke, QImage image, const QRectF &display) {
    if (stroke.size() < 2 || image.isNull())
        return image;
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    // A picture 1500 pixels wide gets a line of 5; below 900 it stays at 3.
    painter.setPen(QPen(QColor::fromRgbF(1, 0.1F, 0.1F), std::max(image.width() / 300.0, 3.0),
                        Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(toPicture(display, image.size()).map(QPolygonF(stroke)));
    // The painter must let go of the picture before it is handed back.
    painter.end();
    return image;
}

QTransform toPicture(const QRectF &display, QSize picture) {
    // The last call acts first: move, then scale and flip. With a display of 1000 by 500 at the
    // origin and a picture of 2000 by 1000, (100, 400) becomes (100, -100) and then (200, 200).
    return QTransform()
        .scale(picture.width() / display.width(), -picture.height() / display.height())
        .translate(-display.x(), -display.y() - display.height());
}

QByteArray jpegBase64(const QImage &image, int quality) {
    QBuffer jpeg;
    return image.save(&jpeg, "JPEG", quality) ? jpeg.data().toBase64() : QByteArray();
}

} // namespace vebo::ScreenShot
