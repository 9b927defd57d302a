#pragma once

#include <QQuickPaintedItem>

namespace vebo {

/// A round spot. (A Rectangle is only round where its radius is whole.)
class Dot : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color READ color WRITE setColor NOTIFY colorChanged)

public:
    using QQuickPaintedItem::QQuickPaintedItem;

    QColor color() const { return color_; }
    void setColor(const QColor &color);
    Q_SIGNAL void colorChanged();

    void paint(QPainter *painter) override;

private:
    QColor color_ = Qt::white;
};

} // namespace vebo
