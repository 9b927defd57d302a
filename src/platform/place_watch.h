#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QRectF>

#include "base/clock.h"
#include "base/task.h"

namespace vebo {

/// Tells what other programs show at a place of the screen that Vebo would like to use too.
class PlaceWatch : public QObject, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    explicit PlaceWatch(Clock &clock);

    /// In points on the screen, whose y grows upwards.
    void setPlace(const QRectF &place);

    /// Nothing lies there but the desktop's background. False where that can't be known.
    bool isFree() const { return isFree_; }
    /// The program in front there fills the whole screen, as a film does.
    bool isFullScreen() const { return isFullScreen_; }
    /// How far down from the top of the screen the desktop's own notification reaches, where that
    /// hangs in the middle. 0 while there is none, or where that can't be known.
    double notificationEnd() const { return notificationEnd_; }
    Q_SIGNAL void changed();

private:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override;
    void look();
    void noteFilled(bool isFilled);

    Clock &clock_;
    QRect place_; ///< in pixels
    bool isFree_ = false;
    bool isFullScreen_ = false;
    bool isFilled_ = false; ///< as the desktop tells, where it has windows that aren't X11's
    DelayedCall looking_;
    double notificationEnd_ = 0;
    TaskSlot following_;
};

} // namespace vebo
