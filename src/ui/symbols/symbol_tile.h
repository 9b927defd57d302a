#pragma once

#include <QQuickPaintedItem>

namespace vebo {

/// The rounded tile of one colour, a little lighter above, on which a row's symbol stands.
class SymbolTile : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_)

public:
    using QQuickPaintedItem::QQuickPaintedItem;

    void paint(QPainter *painter) override;

private:
    QColor color_;
};

} // namespace vebo
