#pragma once

#include <QList>
#include <QRectF>
#include <QString>

/// What Vebo and the process that reads text in pictures say to each other, through the latter's
/// input and output: a picture, and then the list of its lines.
namespace vebo::OcrLink {

struct Header {
    QSize size;
    double pixelsPerPoint = 1;
};

/// Sent as it stands in memory: the header, then the pixels.
struct Picture : Header {
    QByteArray brightness; ///< a byte for each pixel, row by row
};

/// Its text, and its place in pixels. The list of them is sent through a QDataStream.
using Line = std::pair<QString, QRectF>;

} // namespace vebo::OcrLink
