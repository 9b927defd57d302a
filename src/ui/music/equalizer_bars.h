#pragma once

#include <QQuickPaintedItem>
#include <QTimer>

namespace vebo {

/// Four bars that move while music plays. As that goes on for hours, they are drawn only 20 times a
/// second.
class EqualizerBars : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)
    Q_PROPERTY(bool playing MEMBER playing_ NOTIFY changed)

public:
    EqualizerBars();

    Q_SIGNAL void changed();

private:
    void paint(QPainter *painter) override;
    void startOrStop();

    QColor color_ = Qt::white;
    bool playing_ = false;
    QTimer frames_;
};

} // namespace vebo
