#pragma once

#include <QObject>
#include <QRectF>
#include <QScreen>

/// Where the screens are. Above this folder, points on them have a y that grows upwards from the
/// bottom of the main screen.
namespace vebo {

class Screens : public QObject {
    Q_OBJECT

public:
    Screens();

    /// The main one first.
    static QList<QRectF> frames();
    /// The main screen, or something of its size while there is none.
    static QRectF mainFrame();

    /// From Qt's points, whose y grows downwards, to ours and back.
    static QRectF flipped(const QRectF &area);
    static QPointF flipped(const QPointF &point);

    /// One has come, gone, moved, or changed its size or scale.
    Q_SIGNAL void changed();

private:
    void watch(QScreen *screen);
};

} // namespace vebo
