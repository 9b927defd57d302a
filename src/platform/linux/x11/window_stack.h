#pragma once

#include <QRegion>

#include "platform/linux/x11/x11.h"

namespace vebo::X11 {

/// A window that lies directly on the screen: a frame with a program's window in it, a menu, a
/// panel. Places are pixels.
struct Layer {
    xcb_window_t window = XCB_NONE;
    xcb_window_t client = XCB_NONE; ///< the program's own window: inside the frame, or the same
    QRect place;
    QRegion shape;
    bool isOpaque = true;
    bool isOwn = false;
};

/// Where it takes the pointer: its shadow, or a veil over the whole screen, lets it through.
QRegion inputArea(const Layer &layer);

/// All that can be seen, from the bottom upwards.
QList<Layer> windowStack();

} // namespace vebo::X11
