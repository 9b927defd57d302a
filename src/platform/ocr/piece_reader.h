#pragma once

#include <tesseract/baseapi.h>

#include "platform/ocr/ocr_link.h"

namespace vebo {

/// One instance of Tesseract, for one thread at a time.
class PieceReader {
public:
    void load();
    bool isLoaded() const { return isLoaded_; }

    QList<OcrLink::Line> read(const OcrLink::Picture &piece);

private:
    tesseract::TessBaseAPI engine_;
    bool isLoaded_ = false;
};

} // namespace vebo
