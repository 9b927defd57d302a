#include "language/drawing_subjects.h"

#include <cmath>

#include "language/duration_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/drawing.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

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

std::optional<QString> symbolOf(const QString &word, Match matches) {
    for (const auto &[names, symbol] : V::drawingSubjects)
        for (const QString &name : QString::fromUtf8(names).split(' '))
            if (matches(word, name))
                return symbol;
    return std::nullopt;
}

} // namespace

std::optional<QString> symbol(const QString &text) {
    const QStringList words = TextNormalizer::words(text);
    for (const Match matches : {isSame, isFormOf})
        for (const QString &word : words)
            if (const auto named = symbolOf(word, matches))
                return named;
    return std::nullopt;
}

std::optional<QString> named(const QString &text) {
    const Request request(text);
    const Words words = request.words();
    for (const Match matches : {isSame, isFormOf})
        for (int i = 0; i < words.count(); ++i)
            if (symbolOf(words.word(i).toString(), matches)) {
                const auto leads = [&](int place) {
                    return isOneOf(words[place], V::beforeThings) ||
                           DurationWords::number(words.word(place));
                };
                int start = i;
                while (start > std::max(i - 3, 0) && !leads(start))
                    --start;
                start = leads(start) ? start : i;
                return words.from(start).first(i + 1 - start).name();
            }
    return std::nullopt;
}

int count(const QString &text) {
    const auto isOne = [](const QString &word) { return symbolOf(word, isSame).has_value(); };
    const QStringList words = TextNormalizer::words(text);
    const auto number = std::ranges::find_if(words, [&](const QString &word) {
        return DurationWords::number(word) || isOne(word) || symbolOf(word, isFormOf);
    });
    if (number == words.end() || number + 1 == words.end())
        return 1;
    const double amount = DurationWords::number(*number).value_or(1);
    const bool isQuality = !isOne(number[1]) && std::any_of(number + 2, words.end(), isOne);
    return isQuality || amount != std::floor(amount) ? 1 : int(std::clamp(amount, 1.0, 1000.0));
}

QStringList symbols() {
    QStringList all;
    for (const auto &subject : V::drawingSubjects)
        all += subject.value;
    all.sort();
    return all;
}

} // namespace vebo::DrawingSubjects
