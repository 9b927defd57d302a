#include "language/utterance.h"

#include "language/text_normalizer.h"

#include <algorithm>

namespace vebo {

Utterance::Utterance(QStringView text)
    : text_(text.toString()) {
    const qsizetype about = text.count(u' ') + 4;
    normalized_.reserve(text.size());
    originalWords.reserve(about);
    originIndex.reserve(about);
    TextNormalizer::Buffer buffer;
    const QStringView whole = text_;
    for (qsizetype end = 0; end < whole.size();) {
        const auto isSpace = [](QChar character) { return character.isSpace(); };
        const auto start = std::find_if_not(whole.begin() + end, whole.end(), isSpace);
        const auto stop = std::find_if(start, whole.end(), isSpace);
        end = stop - whole.begin();
        if (start == stop)
            break;
        const QStringView written(start, stop);
        const QStringView normal = TextNormalizer::normalize(written, buffer);
        if (!normal.isEmpty()) {
            normalized_.append(normal).append(u' ');
            for (auto count = normal.count(u' '); count >= 0; --count)
                originIndex.append(originalWords.size());
        }
        originalWords.append(written);
    }
    words.reserve(originIndex.size());
    for (const QStringView word : QStringView(normalized_).tokenize(u' ', Qt::SkipEmptyParts))
        words.append(word);
}

QString Utterance::original(qsizetype from, std::optional<qsizetype> to) const {
    const qsizetype end = std::min(to.value_or(words.size()), words.size());
    if (from >= end)
        return {};
    QString text;
    for (qsizetype i = originIndex[from]; i <= originIndex[end - 1]; ++i)
        text.append(originalWords[i]).append(u' ');
    text.chop(1);
    const auto start = std::ranges::find_if_not(
        text, [](QChar character) { return character.isPunct() || character.isSpace(); });
    return text.sliced(start - text.begin());
}

} // namespace vebo
