#pragma once

#include "screen/draw/svg_art.h"

/// A drawing as a transparent, square picture whose side is `size` points. For any thread.
namespace vebo::ArtRenderer {

QByteArray png(const SVGArt &art, double size, double scale);
QByteArray pdf(const SVGArt &art, double size);

} // namespace vebo::ArtRenderer
