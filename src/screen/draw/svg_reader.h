#pragma once

#include "screen/draw/svg_art.h"

namespace vebo::SVGReader {

/// The document with nothing but what draws shapes, since it may also name files and addresses, or
/// run scripts. Nothing when it is broken or has no size.
std::optional<QString> plain(const QString &document);

/// The shapes of such a document, as Qt paints them.
SVGArt read(const QString &plain);

} // namespace vebo::SVGReader
