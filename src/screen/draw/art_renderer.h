#pragma once

#include "screen/draw/svg_art.h"

/// A drawing as a transparent, square picture whose side is `size` points. For any thread.
namespace vebo::ArtRenderer {

QByteArray png(const ArtWork &work, double size, double scale);
QByteArray pdf(const ArtWork &work, double size);

} // namespace vebo::ArtRenderer
