#pragma once

#include <future>

#include <tesseract/baseapi.h>

#include "platform/ocr/ocr_link.h"

namespace vebo {

/// One instance of Tesseract, for one thread at a time. Its models load in the background, from the
/// start.
class PieceReader {
public:
    /// Waits for them.
    bool isLoaded() const { return isLoaded_.get(); }

    QList<OcrLink::Line> read(const OcrLink::Picture &piece);

private:
    bool load();

    tesseract::TessBaseAPI engine_;
    std::shared_future<bool> isLoaded_ = std::async(std::launch::async, [this] { return load(); });
};

} // namespace vebo
