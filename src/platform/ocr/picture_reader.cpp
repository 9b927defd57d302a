/*
 * Turns a picture of brightness into lines of text with their places. It is redrawn as dark on
 * white and cut into pieces, which up to four threads take from a shared counter; their lines are
 * then moved back to the picture's coordinates and sorted from the top down. While the threads run
 * they only look things up in known_, which is rebuilt once they have ended, so it needs no lock.
 */
#include "platform/ocr/picture_reader.h"

#include <atomic>
#include <cmath>
#include <ranges>
#include <thread>
#include <vector>

#include <QDeadlineTimer>

#include "platform/ocr/ocr_link.h"
#include "platform/ocr/pieces.h"

namespace vebo {

/// The picture as dark ink on white paper, which is what Tesseract reads. A screen has light and
/// dark grounds side by side, and lines round its controls.
static OcrLink::Picture inkOf(const OcrLink::Picture &picture) {
    const auto [width, height] = picture.size;
    const auto *const pixels = reinterpret_cast<const uchar *>(picture.brightness.constData());
    const int longRun = int(24 * picture.pixelsPerPoint);

    // Ground is what goes on for long in one brightness, across or downwards. So are lines.
    std::vector<short> ground(size_t(width) * size_t(height), -1);
    // Each pixel is compared with the first of its run, not with its neighbour, so a slow gradient
    // is split up instead of passing as one brightness. Runs under 24 points leave their pixels at
    // -1, which later means possible ink.
    const auto markRuns = [&](int first, int step, int count, const auto &isLetter) {
        for (int begin = 0, end = 0; begin < count; begin = end) {
            const uchar value = pixels[first + begin * step];
            for (end = begin + 1; end < count && std::abs(pixels[first + end * step] - value) <= 6;)
                ++end;
            if (end - begin < longRun || isLetter(begin, end))
                continue;
            for (int i = begin; i < end; ++i)
                ground[first + i * step] = pixels[first + i * step];
        }
    };
    for (int y = 0; y < height; ++y)
        markRuns(y * width, 1, width, [](int, int) { return false; });
    const int thickestLine = int(std::ceil(2 * picture.pixelsPerPoint));
    for (int x = 0; x < width; ++x)
        markRuns(x, width, height, [&](int begin, int end) { // the stem of a large one
            const uchar *const row = pixels + (begin + end) / 2 * width;
            int left = x, right = x;
            while (left > 0 && x - left < thickestLine && std::abs(row[left - 1] - row[x]) <= 6)
                --left;
            while (right + 1 < width && right - x < thickestLine &&
                   std::abs(row[right + 1] - row[x]) <= 6)
                ++right;
            return right - left >= thickestLine && end - begin < 5 * longRun;
        });

    // Letters stand on the ground that is above and below them.
    OcrLink::Picture ink{picture, QByteArray(picture.brightness.size(), char(255))};
    char *const out = ink.brightness.data();
    for (int x = 0; x < width; ++x)
        for (int begin = 0, end = 0; begin < height; begin = end + 1) {
            for (end = begin; end < height && ground[end * width + x] < 0;)
                ++end;
            const short above = begin > 0 ? ground[(begin - 1) * width + x] : short(-1);
            const short below = end < height ? ground[end * width + x] : short(-1);
            // A column without any ground counts as white paper.
            const int paper = above >= 0 ? above : below >= 0 ? below : 255;
            for (int y = begin; y < end; ++y) {
                // Contrast is stretched to the room on the pixel's side of the paper: on paper 30,
                // a pixel of 230 has 225 of room, gets depth 226 and comes out as 29. The floor of
                // 100 keeps faint noise faint: on paper 20, a 10 becomes 230 instead of 128.
                const int room = pixels[y * width + x] < paper ? paper : 255 - paper;
                const int depth =
                    std::abs(pixels[y * width + x] - paper) * 255 / std::max(room, 100);
                out[y * width + x] = char(255 - std::min(depth, 255));
            }
        }
    return ink;
}

/// What is unread by then is left out. A screen full of small print takes about half of it.
static constexpr std::chrono::seconds mostTime(8);

// hardware_concurrency() may give 0, hence the lower bound.
PictureReader::PictureReader()
    : readers_(std::clamp(std::thread::hardware_concurrency(), 1U, 4U)) {}

// Blocks until the first reader's models have loaded or failed.
bool PictureReader::isReady() const {
    return readers_.front().isLoaded();
}

QList<OcrLink::Line> PictureReader::read(const OcrLink::Picture &picture) {
    const QList<Piece> pieces = piecesOf(inkOf(picture));
    // An empty slot is a piece that nobody got to; an empty list is one without text.
    std::vector<std::optional<QList<OcrLink::Line>>> read(size_t(pieces.size()));
    const QDeadlineTimer deadline(mostTime);
    std::atomic<qsizetype> next = 0;
    const auto readWith = [&](PieceReader &reader) {
        if (!reader.isLoaded())
            return;
        // The deadline is checked before each piece, so one that is begun still gets finished.
        for (qsizetype i = next++; i < pieces.size() && !deadline.hasExpired(); i = next++) {
            const auto seen = known_.constFind(pieces[i].picture.brightness);
            read[size_t(i)] = seen != known_.cend() ? *seen : reader.read(pieces[i].picture);
        }
    };
    std::vector<std::jthread> threads;
    for (PieceReader &reader : readers_ | std::views::take(pieces.size()))
        threads.emplace_back(readWith, std::ref(reader));
    threads.clear(); // waits for them

    // Only the latest picture's pieces are kept, so this can't pile up. Unread ones aren't stored
    // and get another try if they come again.
    known_.clear();
    QList<OcrLink::Line> all;
    for (auto lines = read.begin(); const Piece &piece : pieces) {
        if (*lines)
            known_[piece.picture.brightness] = **lines;
        for (const auto &[text, place] : lines++->value_or(QList<OcrLink::Line>()))
            all.emplace_back(text, place.translated(piece.corner));
    }
    std::ranges::sort(all, {}, [](const OcrLink::Line &line) { return line.second.top(); });
    return all;
}

} // namespace vebo
