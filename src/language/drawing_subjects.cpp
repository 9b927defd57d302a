#include "language/drawing_subjects.h"

#include "language/text_normalizer.h"
#include "language/vocabulary/drawing.h"

namespace vebo::DrawingSubjects {

namespace {

using Match = bool (*)(const QString &word, const QString &name);

bool isSame(const QString &word, const QString &name) {
    return word == name;
}

/// "cats" of "cat", "gatti" of "gatto".
bool isFormOf(const QString &word, const QString &name) {
    const auto hasEnding = [](const QString &one) {
        return one.size() > 3 && QStringView(u"aeio").contains(one.back());
    };
    return word == name + 's' ||
           (hasEnding(word) && hasEnding(name) && word.chopped(1) == name.chopped(1));
}

} // namespace

std::optional<QString> symbol(const QString &text) {
    const QStringList words = TextNormalizer::words(text);
    for (const Match matches : {isSame, isFormOf})
        for (const QString &word : words)
            for (const auto &[names, symbol] : V::drawingSubjects)
                for (const QString &name : QString::fromUtf8(names).split(' '))
                    if (matches(word, name))
                        return symbol;
    return std::nullopt;
}

QStringList symbols() {
    QStringList all;
    for (const auto &subject : V::drawingSubjects)
        all += subject.value;
    all.sort();
    return all;
}

} // namespace vebo::DrawingSubjects
