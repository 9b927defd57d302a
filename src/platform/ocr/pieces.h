#pragma once

#include "platform/ocr/ocr_link.h"

namespace vebo {

/// Ink that hangs together: mostly a line of text or a label, sometimes a few lines.
struct Piece {
    QPoint corner;
    OcrLink::Picture picture; ///< with a margin, and as dark as it can be
};

/// Between the words of a line of this height, in pixels. A wider gap parts the titles of a menu
/// bar.
double widestSpace(int height, double pixelsPerPoint);

/// Leaves out what is shaped like an icon or a photograph.
QList<Piece> piecesOf(const OcrLink::Picture &ink);

} // namespace vebo
