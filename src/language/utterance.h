#pragma once

#include <QString>

#include <optional>
#include <vector>

namespace vebo {

/// One request, word by word: the normalized words to recognise it by, and the way back from each
/// of them to the text as it was written or said.
class Utterance {
public:
    Utterance() = default;
    explicit Utterance(QStringView text);

    /// The written words behind the normalized words from `from` up to and without `to` (the end
    /// when absent), without leading punctuation: for a note or a search text, with its capitals.
    QString original(qsizetype from, std::optional<qsizetype> to = std::nullopt) const;

    /// The same as the name of something: it never ends as its sentence does, in "." or "?".
    QString name(qsizetype from, std::optional<qsizetype> to = std::nullopt) const;

    std::vector<QStringView> words;         ///< normalized
    std::vector<QStringView> originalWords; ///< the text split at white space
    std::vector<qsizetype> originIndex;     ///< for each of `words` its place in `originalWords`

private:
    void tidy();

    std::vector<qsizetype> origins_; ///< for each of `words` its place in the text
    // The words point into these texts, which copies share.
    QString text_;
    QString normalized_;
};

} // namespace vebo
