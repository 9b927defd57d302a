#pragma once

#include <QImage>

namespace vebo {

/// Vebo's own application icon, 1024 pixels wide and high: the mascot on a dark tile.
QImage appIconArtwork();

} // namespace vebo
