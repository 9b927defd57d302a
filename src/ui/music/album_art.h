/*
 * An item for QML that paints an album cover, clipped by filling a rounded path with an image
 * brush. Setting the image only stores it and asks for a repaint; without one, paint draws a note.
 */
#pragma once

#include <QQuickPaintedItem>

#include "ui/kit/colors.h"
#include "ui/kit/continuous_rectangle.h"
#include "ui/symbols/symbol_picture.h"

namespace vebo {

/// A cover in a square with round corners, or a note in its place.
class AlbumArt : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariant image READ image WRITE setImage)
    Q_PROPERTY(double size READ width WRITE setSide REQUIRED)
    Q_PROPERTY(double corner MEMBER corner_ REQUIRED)

public:
    QVariant image() const { return image_; }
    void setImage(const QVariant &image) {
        image_ = image.value<QImage>();
        update();
    }
    // QML sees one number as the size, while size() in paint is still the item's width and height.
    void setSide(double side) { setSize({side, side}); }

private:
    void paint(QPainter *painter) override {
        const double ratio = painter->deviceTransform().m11();
        const QPainterPath shape = continuousRectangle(boundingRect(), corner_);
        painter->setRenderHint(QPainter::Antialiasing);
        if (!image_.isNull()) {
            // Expanding fills the square and lets the longer side run over: a 2 to 1 cover shows
            // its left half, as the brush starts at the origin.
            QBrush cover(image_.scaled((size() * ratio).toSize(), Qt::KeepAspectRatioByExpanding,
                                       Qt::SmoothTransformation));
            cover.setTransform(QTransform::fromScale(1 / ratio, 1 / ratio));
            return painter->fillPath(shape, cover);
        }
        painter->fillPath(shape, Colors::white(0.12));
        drawSymbol(*painter, "music.note", {width() * 0.45, QFont::DemiBold, Colors::white(0.6)},
                   boundingRect().center());
    }

    QImage image_;
    double corner_ = 0;
};

} // namespace vebo
