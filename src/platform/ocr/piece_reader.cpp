#include "platform/ocr/piece_reader.h"

#include <tesseract/resultiterator.h>

#include "platform/ocr/pieces.h"
#include "platform/ocr/pixels.h"

namespace vebo {

/// Icons and pictures are read as short words, with little confidence. Of a long one that isn't in
/// its dictionary, such as a file's name, Tesseract is never sure.
static bool isWorthKeeping(const QString &word, float confidence) {
    return word != "|" && (word.size() > 5 || confidence > (word.size() > 2 ? 40.F : 70.F));
}

bool PieceReader::load() {
    if (engine_.Init(nullptr, "eng+ita", tesseract::OEM_LSTM_ONLY) != 0)
        return false;
    engine_.SetVariable("tessedit_do_invert", "0"); // all is dark on white already
    engine_.SetVariable("debug_file", "/dev/null");
    return true;
}

QList<OcrLink::Line> PieceReader::read(const OcrLink::Picture &piece) {
    // With two pixels for each point, even the smallest text of a screen is read.
    const float scale = piece.pixelsPerPoint < 1.5 ? 2 : 1;
    const Pixels large(pixScale(toPixels(piece).get(), scale, scale));
    const bool isOneLine = piece.size.height() < 28 * piece.pixelsPerPoint;
    engine_.SetPageSegMode(isOneLine ? tesseract::PSM_SINGLE_LINE : tesseract::PSM_SINGLE_BLOCK);
    engine_.SetImage(large.get());
    engine_.SetSourceResolution(192);
    QList<OcrLink::Line> lines;
    const std::unique_ptr<tesseract::ResultIterator> words(
        engine_.Recognize(nullptr) == 0 ? engine_.GetIterator() : nullptr);
    if (!words)
        return lines;
    bool isInLine = false;
    QRectF last; // word, be it kept or not
    do {
        isInLine = isInLine && !words->IsAtBeginningOf(tesseract::RIL_TEXTLINE);
        const std::unique_ptr<char[]> letters(words->GetUTF8Text(tesseract::RIL_WORD));
        const QString word = QString::fromUtf8(letters.get()).trimmed();
        int left = 0, top = 0, right = 0, bottom = 0;
        if (!words->BoundingBox(tesseract::RIL_WORD, &left, &top, &right, &bottom))
            continue;
        const QRectF place(QPointF(left, top) / scale, QPointF(right, bottom) / scale);
        // The frame of a button holds it together with what stands beside it.
        const double gap = place.left() - std::exchange(last, place).right();
        isInLine = isInLine && gap <= widestSpace(int(place.height()), piece.pixelsPerPoint);
        if (word.isEmpty() || !isWorthKeeping(word, words->Confidence(tesseract::RIL_WORD)))
            continue;
        if (std::exchange(isInLine, true)) {
            lines.last().first += ' ' + word;
            lines.last().second |= place;
        } else {
            lines.emplace_back(word, place);
        }
    } while (words->Next(tesseract::RIL_WORD));
    return lines;
}

} // namespace vebo
