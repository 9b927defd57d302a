#pragma once

#include <QPainter>
#include <QQuickPaintedItem>

namespace vebo {

/// A round spot. (A Rectangle is only round where its radius is whole.)
class Dot : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)

public:
    Dot() {
        connect(this, &Dot::changed, this, [this] { update(); });
    }

    void paint(QPainter *painter) override {
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setPen(Qt::NoPen);
        painter->setBrush(color_);
        painter->drawEllipse(boundingRect());
    }

    Q_SIGNAL void changed();

private:
    QColor color_ = Qt::white;
};

} // namespace vebo
