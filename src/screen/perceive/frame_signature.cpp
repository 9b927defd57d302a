/*
 * Reduces a picture to a grid of mean brightnesses, and compares two such grids to find where
 * something changed. sample() reads the same number of pixels for each cell, picked at even
 * distances. changedRegion() needs no picture any more, only the two signatures.
 */
#include "screen/perceive/frame_signature.h"

namespace vebo {

namespace {

constexpr int samples = 8; // across a cell, and down it

/// Near the middle of each of so many equal bands.
template <int count>
std::array<int, count> sampleLines(int length) {
    // For 2560 pixels and 1024 lines this gives 1, 3, 6 and so on up to 2558. If there are fewer
    // pixels than lines, some are taken more than once.
    std::array<int, count> lines{};
    for (int i = 0; i < count; ++i)
        lines[i] = std::min(length / (2 * count) + length * i / count, length - 1);
    return lines;
}

} // namespace

FrameSignature FrameSignature::sample(const QImage &picture) {
    FrameSignature signature;
    // A null picture gives a signature of zeros, the same as a black one.
    if (picture.isNull())
        return signature;
    // In this format each pixel is one QRgb, which the cast below relies on.
    const QImage colors = picture.convertToFormat(QImage::Format_RGB32);
    const auto xs = sampleLines<columns * samples>(colors.width());
    const auto ys = sampleLines<rows * samples>(colors.height());
    for (int row = 0; row < rows; ++row) {
        std::array<unsigned, columns> sums{};
        for (int line = row * samples; line < (row + 1) * samples; ++line) {
            const auto *const pixels =
                reinterpret_cast<const QRgb *>(colors.constScanLine(ys[line]));
            // It isn't set back between cells: each takes the next eight columns.
            const int *x = xs.data();
            for (unsigned &sum : sums)
                for (const int *const end = x + samples; x < end; ++x) {
                    const QRgb pixel = pixels[*x];
                    // The weights add up to 256, so the shift by 8 brings white back to 255.
                    sum += (77 * (pixel >> 16 & 255) + 150 * (pixel >> 8 & 255) +
                            29 * (pixel & 255)) >>
                           8;
                }
        }
        // At most 64 * 255 / 64 = 255, which just fits the byte.
        for (int column = 0; column < columns; ++column)
            signature.cells[row * columns + column] = quint8(sums[column] / (samples * samples));
    }
    return signature;
}

std::optional<QRectF> FrameSignature::changedRegion(const FrameSignature &since,
                                                    int threshold) const {
    QRect changed;
    // Cell 130 is in column 2 of row 1. A difference equal to the threshold is no change yet.
    for (int cell = 0; cell < columns * rows; ++cell)
        if (std::abs(cells[cell] - since.cells[cell]) > threshold)
            changed |= QRect(cell % columns, cell / columns, 1, 1);
    if (changed.isNull())
        return std::nullopt;
    return QTransform::fromScale(1.0 / columns, 1.0 / rows).mapRect(QRectF(changed));
}

} // namespace vebo
