/*
 * Finds the pieces of a picture that may hold text. The ink is made black and white to find its
 * blobs, which are chained from left to right into lines; lines shaped unlike text are dropped,
 * and the rest are cut from the grey ink, not from the black and white. Limits are in points, so
 * that they hold at each pixel density.
 */
#include "platform/ocr/pieces.h"

#include "platform/ocr/pixels.h"

namespace vebo {

namespace {

constexpr double margin = 3; // in points; holds the dots and accents

// Takes points, not pixels. A square of 20 by 20 is dropped as an icon, a label of 60 by 20 is
// kept.
bool mayBeText(QSizeF size, double inkedShare) {
    const double shape = size.width() / size.height();
    const bool isIcon = shape > 0.85 && shape < 1.25 && size.height() < 70;
    const bool isEdge = shape < 0.3;
    const bool isPhotograph = size.height() > 40 && inkedShare > 0.4;
    return size.height() >= 5 && !isIcon && !isEdge && !isPhotograph;
}

Piece cutOut(const OcrLink::Picture &ink, QRect place) {
    const int more = int(margin * ink.pixelsPerPoint);
    place = place.adjusted(-more, -more, more, more) & QRect({}, ink.size);
    QByteArray pixels;
    for (qsizetype y = place.top(); y <= place.bottom(); ++y)
        pixels.append(ink.brightness.constData() + y * ink.size.width() + place.x(), place.width());
    // Starts at 1 so that a blank piece doesn't divide by zero.
    int deepest = 1;
    for (const char pixel : pixels)
        deepest = std::max(deepest, 255 - uchar(pixel));
    // The darkest pixel becomes 0 and the others follow: if it was 155, a 205 becomes 128.
    for (char &pixel : pixels)
        pixel = char(255 - (255 - uchar(pixel)) * 255 / deepest);
    return {place.topLeft(), {{place.size(), ink.pixelsPerPoint}, pixels}};
}

/// Roughly the words, from the left.
QList<QRect> blobsOf(Pix *inked, double pixelsPerPoint) {
    // The brick is one pixel high, so it closes gaps between letters but never joins one row of
    // text to the next.
    const Pixels joined(pixCloseSafeBrick(nullptr, inked, int(5 * pixelsPerPoint), 1));
    Boxa *boxes = pixConnCompBB(joined.get(), 8);
    QList<QRect> blobs;
    for (int i = 0, x = 0, y = 0, width = 0, height = 0; i < boxaGetCount(boxes); ++i)
        if (boxaGetBoxGeometry(boxes, i, &x, &y, &width, &height) == 0)
            blobs += QRect(x, y, width, height);
    boxaDestroy(&boxes);
    // linesOf() needs this order, as it adds blobs at a line's right end.
    std::ranges::sort(blobs, {}, &QRect::x);
    return blobs;
}

QList<QRect> linesOf(const QList<QRect> &blobs, double pixelsPerPoint) {
    QList<QRect> lines;
    for (const QRect &blob : blobs) {
        const auto goesOn = [&](const QRect &line) {
            const int height = std::max(line.height(), blob.height());
            // With heights of 10, tops that differ by 5 make 15, which is below 16 and level; a
            // difference of 6 isn't.
            const bool isLevel = (line | blob).height() < 1.4 * height + 2;
            const bool isAlike = height < 26 * pixelsPerPoint ||
                                 height < 1.5 * std::min(line.height(), blob.height());
            return isLevel && isAlike &&
                   blob.left() - line.right() <= widestSpace(height, pixelsPerPoint);
        };
        if (const auto line = std::find_if(lines.rbegin(), lines.rend(), goesOn);
            line != lines.rend())
            *line |= blob;
        else
            lines += blob;
    }
    return lines;
}

} // namespace

double widestSpace(int height, double pixelsPerPoint) {
    constexpr double least = 13; // points
    // At one pixel for each point, a height of 10 gives 13, and one of 40 gives 24.
    return std::max(least * pixelsPerPoint, 0.6 * height);
}

QList<Piece> piecesOf(const OcrLink::Picture &ink) {
    const double scale = ink.pixelsPerPoint;
    const Pixels inked(pixThresholdToBinary(toPixels(ink).get(), 215));
    QList<Piece> pieces;
    for (const QRect &line : linesOf(blobsOf(inked.get(), scale), scale)) {
        Box box{line.x(), line.y(), line.width(), line.height(), 1};
        int count = 0;
        pixCountPixelsInRect(inked.get(), &box, &count, nullptr);
        if (mayBeText(QSizeF(line.size()) / scale, double(count) / box.w / box.h))
            pieces += cutOut(ink, line);
    }
    return pieces;
}

} // namespace vebo
