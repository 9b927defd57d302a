#pragma once

#include <functional>

#include <QBasicTimer>
#include <QRegion>
#include <QWindow>

namespace vebo {

/// With each picture that GNOME's compositor gets through XWayland it forgets where the window
/// takes the pointer, unless that has changed since the last one. So it changes each time, by a
/// pixel. And only when windows come or go it notices that a resting pointer is now in another.
class InputReminder : public QObject {
public:
    /// `remind` gives the window the area again, as `changed()` makes it.
    InputReminder(QWindow &window, std::function<void()> remind);

    /// In pixels.
    QRegion changed(const QRegion &area);

private:
    bool eventFilter(QObject *, QEvent *event) override;
    void timerEvent(QTimerEvent *) override;
    static void showWindow();

    std::function<void()> remind_;
    bool isMarked_ = false;
    bool isTold_ = false; ///< since the last picture
    QBasicTimer telling_;
};

} // namespace vebo
