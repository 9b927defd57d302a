#pragma once

#include <deque>

#include <QHash>

#include "platform/ocr/piece_reader.h"

namespace vebo {

/// Cuts the text of a picture into pieces, which are read side by side. One that stood anywhere in
/// the picture before is not read again.
class PictureReader {
public:
    PictureReader();

    bool isReady() const;
    QList<OcrLink::Line> read(const OcrLink::Picture &picture);

private:
    std::deque<PieceReader> readers_;
    QHash<QByteArray, QList<OcrLink::Line>> known_; ///< by the pixels of their piece
};

} // namespace vebo
