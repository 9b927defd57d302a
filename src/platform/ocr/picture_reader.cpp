#include "platform/ocr/picture_reader.h"

#include <atomic>
#include <ranges>
#include <thread>

#include <QDeadlineTimer>

#include "platform/ocr/ink.h"
#include "platform/ocr/pieces.h"

namespace vebo {

namespace {

/// What is unread by then is left out. A screen full of small print takes about half of it.
constexpr std::chrono::seconds mostTime(8);

} // namespace

PictureReader::PictureReader()
    : readers_(std::clamp(std::thread::hardware_concurrency(), 1U, 4U)) {}

bool PictureReader::isReady() const {
    return readers_.front().isLoaded();
}

QList<OcrLink::Line> PictureReader::read(const OcrLink::Picture &picture) {
    const QList<Piece> pieces = piecesOf(inkOf(picture));
    std::vector<std::optional<QList<OcrLink::Line>>> read(size_t(pieces.size()));
    const QDeadlineTimer deadline(mostTime);
    std::atomic<qsizetype> next = 0;
    const auto readWith = [&](PieceReader &reader) {
        if (!reader.isLoaded())
            return;
        for (qsizetype i = next++; i < pieces.size() && !deadline.hasExpired(); i = next++) {
            const auto seen = known_.constFind(pieces[i].picture.brightness);
            read[size_t(i)] = seen != known_.cend() ? *seen : reader.read(pieces[i].picture);
        }
    };
    std::vector<std::jthread> threads;
    for (PieceReader &reader : readers_ | std::views::take(pieces.size()))
        threads.emplace_back(readWith, std::ref(reader));
    threads.clear(); // waits for them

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
