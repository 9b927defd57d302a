#pragma once

#include <QImage>

#include "platform/windows.h"

namespace vebo {

/// What lies directly on the screen: a program's window, a menu, a panel.
struct ScreenLayer {
    quint32 window = 0;
    QList<QRectF> parts; ///< of which it consists: nearly always one

    bool contains(QPointF point) const {
        return std::ranges::any_of(parts, [&](const QRectF &part) { return part.contains(point); });
    }
};

/// The uppermost window there, or 0
inline quint32 windowAt(const QList<ScreenLayer> &layers, QPointF point) {
    const auto top =
        std::ranges::find_if(layers, [&](auto &layer) { return layer.contains(point); });
    return top == layers.end() ? 0 : top->window;
}

/// Pictures of the screens with all their pixels, without the pointer and without Vebo's own
/// windows. A failure's message, where it has one, tells the user why.
class ScreenCapture {
public:
    virtual ~ScreenCapture() = default;

    /// Where the screens are, the main one first.
    virtual QList<QRectF> displays() = 0;

    /// What lies there, from the top downwards. Nothing where the desktop doesn't tell.
    virtual QList<ScreenLayer> layers() { return {}; }

    /// An area of one screen, or of several.
    virtual Task<Result<QImage>> grab(QRectF area) = 0;
    /// A window with its program's dialogs. Where the desktop allows it, the windows of other
    /// programs that cover it are left out.
    virtual Task<Result<QImage>> grabWindow(AppWindow window) {
        co_return co_await grab(window.frame);
    }
};

} // namespace vebo
