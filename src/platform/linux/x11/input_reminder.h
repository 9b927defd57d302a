#pragma once

#include <functional>

#include <QBasicTimer>
#include <QRegion>
#include <QWindow>

namespace vebo {

/// With each picture that GNOME's compositor gets through XWayland it forgets where the window
/// takes the pointer, unless that has changed since the last one; and it hears of a change only
/// with a picture. So both come after the last one once more, with a change by a pixel. And only
/// when windows come or go it notices that a resting pointer is now in another.
class InputReminder : public QObject {
public:
    /// `remind` gives the window the area again, as `changed()` makes it.
    InputReminder(QWindow &window, std::function<void()> remind);

    /// In pixels.
    QRegion changed(const QRegion &area);

private:
    bool eventFilter(QObject *, QEvent *event) override;
    void timerEvent(QTimerEvent *) override;
    void paintNothing() const;
    static void showWindow();

    QWindow &window_;
    std::function<void()> remind_;
    bool isMarked_ = false;
    int step_ = 0; ///< since the last picture
    QBasicTimer telling_;
};

} // namespace vebo
