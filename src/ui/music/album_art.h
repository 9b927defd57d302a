#pragma once

#include <QQuickPaintedItem>

namespace vebo {

/// A cover in a square with round corners, or a note in its place.
class AlbumArt : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariant image READ image WRITE setImage)
    Q_PROPERTY(double size READ width WRITE setSide REQUIRED)
    Q_PROPERTY(double corner MEMBER corner_ REQUIRED)

public:
    using QQuickPaintedItem::QQuickPaintedItem;

    QVariant image() const { return image_; }
    void setImage(const QVariant &image);
    void setSide(double side) { setSize({side, side}); }

private:
    void paint(QPainter *painter) override;

    QImage image_;
    double corner_ = 0;
};

} // namespace vebo
