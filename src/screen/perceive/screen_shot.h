#pragma once

#include <QImage>

#include "base/error.h"
#include "base/task.h"

namespace vebo {

struct Desktop;

/// A picture of exactly one display.
struct ScreenImage {
    QImage image;
    QRectF displayFrame;
    QImage whole = {}; ///< before it was scaled
};

namespace ScreenShot {

/// The display with this point on it, or else the main one; empty when there is none.
QRectF displayAt(Desktop &desktop, QPointF point);

/// The display with this point on it, scaled so that its longer side has `maxSide` pixels. A
/// failure's message is a sentence for the user.
Task<Result<ScreenImage>> take(Desktop &desktop, QPointF point, int maxSide);

/// With the user's stroke drawn on it in red.
QImage burnIn(const QList<QPointF> &stroke, QImage image, const QRectF &display);

/// From points of the display to pixels of its picture.
QTransform toPicture(const QRectF &display, QSize picture);

/// The picture as JPEG in Base64, as models take it; empty when that fails. It takes some
/// milliseconds.
QByteArray jpegBase64(const QImage &image, int quality);

} // namespace ScreenShot

} // namespace vebo
