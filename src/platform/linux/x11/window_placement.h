#pragma once

#include <QMargins>
#include <QRect>

#include "model/deeds/values.h"

/// Places on the screens, in pixels.
namespace vebo::WindowPlacement {

/// What the window's frame adds on each side, or its own shadow takes away.
QMargins frame(quint32 window);

/// The window's place without its frame.
QRect place(quint32 window);
void setPlace(quint32 window, const QRect &place);

/// Where the action takes the window with its frame.
QRect destination(quint32 window, WindowAction action);

} // namespace vebo::WindowPlacement
