#include "language/utterance.h"

#include "language/text_normalizer.h"

#include <algorithm>

namespace vebo {

static std::vector<QStringView> splitAtWhiteSpace(QStringView text) {
    std::vector<QStringView> parts;
    parts.reserve(static_cast<size_t>(text.count(u' ')) + 1);
    const QChar *const end = text.end();
    for (const QChar *next = text.begin();;) {
        while (next != end && next->isSpace())
            ++next;
        if (next == end)
            return parts;
        const QChar *const start = next;
        while (next != end && !next->isSpace())
            ++next;
        parts.emplace_back(start, next);
    }
}

Utterance::Utterance(QStringView text)
    : text_(text.toString()) {
    originIndex.reserve(static_cast<size_t>(text.count(u' ')) + 1);
    TextNormalizer::Buffer buffer;
    normalized_ = TextNormalizer::normalize(text_, buffer, &originIndex).toString();
    words = splitAtWhiteSpace(normalized_);
    originalWords = splitAtWhiteSpace(text_);

    // From places in the text to places among the written words.
    qsizetype written = 0;
    for (qsizetype &origin : originIndex) {
        while (originalWords[written].end() <= text_.constBegin() + origin)
            ++written;
        origin = written;
    }
}

QString Utterance::original(qsizetype from, std::optional<qsizetype> to) const {
    const auto count = static_cast<qsizetype>(words.size());
    const qsizetype end = std::min(to.value_or(count), count);
    if (from >= end)
        return {};
    const QStringView written(originalWords[originIndex[from]].begin(),
                              originalWords[originIndex[end - 1]].end());
    const auto *const start = std::ranges::find_if_not(
        written, [](QChar character) { return character.isPunct() || character.isSpace(); });
    return QStringView(start, written.end()).toString().simplified();
}

} // namespace vebo
