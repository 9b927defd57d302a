#pragma once

#include <QImage>

#include "platform/windows.h"

namespace vebo {

/// Pictures of the screens with all their pixels, without the pointer and without Vebo's own
/// windows. A failure's message, where it has one, tells the user why.
class ScreenCapture {
public:
    virtual ~ScreenCapture() = default;

    /// Where the screens are, the main one first.
    virtual QList<QRectF> displays() = 0;

    /// An area of one screen, or of several.
    virtual Task<Result<QImage>> grab(QRectF area) = 0;
    /// A window with its program's dialogs. Where the desktop allows it, the windows of other
    /// programs that cover it are left out.
    virtual Task<Result<QImage>> grabWindow(AppWindow window) {
        co_return co_await grab(window.frame);
    }
};

} // namespace vebo
