#pragma once

#include <mutex>

#include "platform/linux/x11/pixel_reader.h"
#include "platform/linux/x11/window_stack.h"

namespace vebo::X11 {

/// Makes a picture of the screen without some of its windows, by painting the others once more
/// where those stood. For any thread.
class StackPainter {
public:
    struct Order {
        xcb_window_t root = XCB_NONE;
        xcb_pixmap_t wallpaper = XCB_NONE; ///< not every desktop offers it
        QRect area;
        QList<Layer> wanted;
        QList<Layer> unwanted;
        bool hasCompositor = true;
    };

    /// Null when the server gives no picture.
    QImage paint(const Order &order);

private:
    void keepCoveredPixels(xcb_window_t root);
    QRegion drawn(const Order &order, const QRegion &within);
    QRegion drawnAtRest(const Order &order, const QRegion &within);
    QRegion drawnPart(const Layer &layer, const QRegion &within);
    void paintWallpaper(QPainter &painter, const Order &order, const QRegion &part);

    std::mutex mutex_;
    std::optional<PixelReader> reader_;
    bool keepsCoveredPixels_ = false;
    std::optional<QRegion> drawn_; ///< by unwanted windows, when last looked at
};

} // namespace vebo::X11
