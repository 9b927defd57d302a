/*
 * Fills a rounded shape with the cover, or with a pale ground and a note when there is no image.
 */
#include "ui/music/album_art.h"

#include <QPainter>

#include "ui/kit/colors.h"
#include "ui/kit/continuous_rectangle.h"
#include "ui/symbols/symbol_picture.h"

namespace vebo {

void AlbumArt::setImage(const QVariant &image) {
    // A variant without an image gives a null one, which brings the note back.
    image_ = image.value<QImage>();
    update();
}

void AlbumArt::paint(QPainter *painter) {
    const double ratio = painter->deviceTransform().m11();
    const QPainterPath shape = continuousRectangle(boundingRect(), corner_);
    painter->setRenderHint(QPainter::Antialiasing);
    if (!image_.isNull()) {
        // Scaled in device pixels, then shrunk by the brush: 40 units at ratio 2 take an 80 pixel
        // cover, which stays sharp.
        QBrush cover(image_.scaled((size() * ratio).toSize(), Qt::KeepAspectRatioByExpanding,
                                   Qt::SmoothTransformation));
        cover.setTransform(QTransform::fromScale(1 / ratio, 1 / ratio));
        return painter->fillPath(shape, cover);
    }
    painter->fillPath(shape, Colors::white(0.12));
    const QImage note =
        symbolPicture("music.note", {width() * 0.45, QFont::DemiBold, Colors::white(0.6)}, ratio);
    QRectF place({}, note.deviceIndependentSize());
    place.moveCenter(boundingRect().center());
    painter->drawImage(place, note);
}

} // namespace vebo
