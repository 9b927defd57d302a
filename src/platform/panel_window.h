#pragma once

#include <memory>

#include <QPainterPath>
#include <QWindow>

#include "base/task.h"

namespace vebo {

class Compositor;
class InputReminder;

/// What a window that hangs over everybody's work needs besides what Qt does for it. It stays above
/// the others and has neither a frame nor an entry in the taskbar.
class PanelWindow {
public:
    /// Make it before the window is shown.
    explicit PanelWindow(QWindow &window);
    ~PanelWindow();

    /// In points on the screen, whose y grows upwards.
    void place(const QRectF &frame);

    /// Where it takes the pointer, in its own points; the rest lets everything through.
    void setInputArea(const QRectF &area, const QRect &besides = {});

    /// While the result is kept, all of these windows let everything through.
    [[nodiscard]] static std::shared_ptr<void> letPointerThrough();

    /// On Wayland the pointer seems to stay where it has left the last of the X server's windows.
    /// From now on it is in none of them until it comes back.
    static void forgetPointer();

    /// What it draws on. Without a compositor the rest would be black, and is cut away.
    void setOutline(const QPainterPath &outline);

    /// Takes the keyboard, or gives it back to where it was. On Wayland that makes the window anew.
    void setTakesKeys(bool takesKeys);
    /// While it takes keys: fetches the keyboard back from a window that has got it since.
    void fetchKeyboard();

private:
    bool takesKeys() const { return !window_.flags().testFlag(Qt::WindowDoesNotAcceptFocus); }
    void applyInputArea();
    void applyOutline();
    void giveKeyboardBack();
    void recreate();

    QWindow &window_;
    QRegion inputArea_;
    QPainterPath outline_;
    std::unique_ptr<Compositor> compositor_;
    std::unique_ptr<InputReminder> reminder_; ///< where one is needed
    double scale_ = 1;
    int spareRow_ = 0;
    QList<quint32> formerFocus_; ///< the windows that it took the keyboard from, the latest first
};

} // namespace vebo
