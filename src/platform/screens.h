#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QRectF>
#include <QScreen>

/// Where the screens are. Above this folder, points on them have a y that grows upwards from the
/// bottom of the main screen.
namespace vebo {

class Screens : public QObject, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    Screens();

    /// Whether there is anywhere to draw. Can be asked before Qt has started.
    static bool canBeReached();

    /// The main one first.
    static QList<QRectF> frames();
    /// The main screen, or something of its size while there is none.
    static QRectF mainFrame();

    /// Of GNOME's bar on the main screen, which is black, has the clock in its middle and takes all
    /// clicks. 0 on other desktops.
    static double topBarHeight();

    /// From Qt's points, whose y grows downwards, to ours and back.
    static QRectF flipped(const QRectF &area);
    static QPointF flipped(const QPointF &point);

    /// A screen has come, gone, moved, or changed its size, its scale or its bar.
    Q_SIGNAL void changed();

private:
    void watch(QScreen *screen);
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override;
};

} // namespace vebo
