#include "language/utterance.h"

#include "language/text_normalizer.h"

namespace vebo {

Utterance::Utterance(QStringView text) {
    const auto addWritten = [this](QStringView written) {
        if (written.isEmpty())
            return;
        for (QString &word : TextNormalizer::words(written)) {
            words.append(std::move(word));
            originIndex.append(originalWords.size());
        }
        originalWords.append(written.toString());
    };
    qsizetype start = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        if (text[i].isSpace()) {
            addWritten(text.sliced(start, i - start));
            start = i + 1;
        }
    }
    addWritten(text.sliced(start));
}

QString Utterance::original(qsizetype from, std::optional<qsizetype> to) const {
    const qsizetype end = std::min(to.value_or(words.size()), words.size());
    if (from >= end)
        return {};
    const qsizetype first = originIndex[from];
    const QString text = originalWords.sliced(first, originIndex[end - 1] - first + 1).join(u' ');
    const auto start = std::ranges::find_if_not(
        text, [](QChar character) { return character.isPunct() || character.isSpace(); });
    return text.sliced(start - text.begin());
}

} // namespace vebo
