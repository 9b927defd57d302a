#pragma once

#include "platform/ocr/ocr_link.h"

namespace vebo {

/// The picture as dark ink on white paper, which is what Tesseract reads. A screen has light and
/// dark grounds side by side, and lines round its controls.
OcrLink::Picture inkOf(const OcrLink::Picture &picture);

} // namespace vebo
