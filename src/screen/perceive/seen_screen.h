#pragma once

#include "base/clock.h"
#include "platform/screen_capture.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/picture_change.h"
#include "screen/perceive/ui_map.h"

namespace vebo {

struct Desktop;

/// What lay where when a picture of the screen was taken. Whoever has thought about that picture
/// learns here whether a place is still what it showed.
class SeenScreen {
public:
    SeenScreen() = default;
    /// Make it before the picture is taken, so that what comes up meanwhile is noticed.
    explicit SeenScreen(Desktop &desktop);
    void setPicture(const QImage &picture, const QRectF &display);
    /// Learns what moves by itself, for as long as the task runs.
    Task<> watchMotion(Clock &clock, Desktop &desktop);
    const Motion &motion() const { return motion_; }

    const QList<ScreenLayer> &layers() const { return layers_; }
    /// The window that had the keyboard; 0 when none had.
    quint32 keyboard() const { return keyboard_; }

    /// The same lines, but for those that run on in another window, such as an open list: they are
    /// parted at its edge.
    QList<TextBox> apart(const QList<TextBox> &lines) const;
    /// The part of a window, or else of the display, that lies there in front
    QRectF partAt(QPointF point) const;
    /// Whether a click there would still reach the same window.
    bool hasSameWindowAt(Desktop &desktop, QPointF point) const;
    /// Whether its program still has it there, under this name.
    Task<bool> stillHas(Desktop &desktop, UIControl control) const;
    /// Whether the same thing can be seen there. What covers a control within its own window is
    /// told by no program, and by nothing but its pixels. `whole` is all of the control.
    Task<bool> looksTheSame(Desktop &desktop, QRectF area, PictureChange::Pointer pointer,
                            QRectF whole) const;
    /// The same of several places
    Task<bool> stillShows(Desktop &desktop, QList<QRectF> areas) const;
    /// Knows from now on how the screen looks now.
    Task<> refresh(Desktop &desktop);

private:
    QRect inPicture(const QRectF &part) const;

    QList<ScreenLayer> layers_;
    quint32 keyboard_ = 0;
    QImage picture_;
    QRectF display_;
    Motion motion_;
};

} // namespace vebo
