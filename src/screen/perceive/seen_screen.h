#pragma once

#include <QImage>

#include "platform/screen_capture.h"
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

    const QList<ScreenLayer> &layers() const { return layers_; }
    /// The window that had the keyboard; 0 when none had.
    quint32 keyboard() const { return keyboard_; }

    /// Whether a click there would still reach the same window.
    bool hasSameWindowAt(Desktop &desktop, QPointF point) const;
    /// A control counts by its name and its place, whatever it looks like.
    Task<bool> stillHas(Desktop &desktop, UIControl control) const;
    /// What is no control counts by its pixels.
    Task<bool> looksTheSame(Desktop &desktop, QRectF area) const;

private:
    QList<ScreenLayer> layers_;
    quint32 keyboard_ = 0;
    QImage picture_;
    QRectF display_;
};

} // namespace vebo
