#pragma once

#include <memory>

#include <leptonica/allheaders.h>

#include "platform/ocr/ocr_link.h"

namespace vebo {

struct DestroyPixels {
    void operator()(Pix *pixels) const { pixDestroy(&pixels); }
};
/// A picture as Tesseract and its library of pictures, Leptonica, take it.
using Pixels = std::unique_ptr<Pix, DestroyPixels>;

inline Pixels toPixels(const OcrLink::Picture &picture) {
    const auto [width, height] = picture.size;
    Pixels pixels(pixCreate(width, height, 8));
    for (qsizetype y = 0; y < height; ++y)
        std::memcpy(pixGetData(pixels.get()) + y * pixGetWpl(pixels.get()),
                    picture.brightness.constData() + y * width, size_t(width));
    pixEndianByteSwap(pixels.get());
    return pixels;
}

} // namespace vebo
