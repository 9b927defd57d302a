#pragma once

#include <QDateTime>

#include "screen/draw/svg_art.h"

namespace vebo::ExcalidrawClipboard {

/// The drawing as Excalidraw copies its own: one group of elements that can be edited. Their
/// identifiers follow from the time, so that each paste has new ones.
QByteArray json(const SVGArt &art, double size, const QDateTime &now);

} // namespace vebo::ExcalidrawClipboard
