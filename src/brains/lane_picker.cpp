#include "brains/lane_picker.h"

#include "language/text_normalizer.h"

namespace vebo::LanePicker {

Lane lane(QStringView text, bool coding) {
    static const QStringList severalSteps{
        "e poi",     "dopodiche", "per ogni",    "tutti i",  "tutte le",    "progetti", "pianifica",
        "organizza", "confronta", "passo passo", "and then", "after that",  "for each", "all the",
        "projects",  "plan",      "organize",    "compare",  "step by step"};
    constexpr qsizetype manyWords = 23;

    const QStringList words = TextNormalizer::words(text);
    if (coding || words.size() >= manyWords)
        return Lane::think;
    const QString padded = ' ' + words.join(' ') + ' ';
    const bool thinks = std::ranges::any_of(
        severalSteps, [&](const QString &marker) { return padded.contains(' ' + marker + ' '); });
    return thinks ? Lane::think : Lane::quick;
}

} // namespace vebo::LanePicker
