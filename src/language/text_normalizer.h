#pragma once

#include <QString>
#include <QStringList>
#include <QVarLengthArray>

#include <vector>

/// One normal form for every comparison of spoken or typed text with a word, a name or a phrase:
/// without case, accents and punctuation, so that "Può", "puo" and "PUÒ" are the same.
namespace vebo::TextNormalizer {

/// Letters, numbers, "%" and the dot inside a word stay; all else separates words, which one space
/// holds apart: "Apri l'app Note, v2.1!" becomes "apri l app note v2.1".
QString normalize(QStringView text);

/// The same without an allocation for short texts; the result stands in the buffer. When asked,
/// tells for each of its words where it begins in the text.
using Buffer = QVarLengthArray<char16_t, 256>;
QStringView normalize(QStringView text, Buffer &buffer, std::vector<qsizetype> *origins = nullptr);

/// The words of the normal form.
QStringList words(QStringView text);

/// The letters and numbers of the normal form alone, the key for comparing names:
/// "visualstudiocode".
QString compact(QStringView text);

} // namespace vebo::TextNormalizer
