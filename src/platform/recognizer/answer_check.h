#pragma once

#include <span>

#include <QStringList>

#include "base/text.h"
#include "platform/recognizer/sphinx_decoder.h"

namespace vebo {

/// Tells which of some answers was said, with pocketsphinx: they are compared with each other, and
/// with the sounds that fit best, whether they make words or not.
class AnswerCheck {
public:
    /// The model is the English one. Nothing when it can't be read.
    static std::unique_ptr<AnswerCheck> load(const QString &modelFolder, Language language);

    struct Finding {
        QString text;         ///< one way to say the answer
        double certainty = 0; ///< from 0 to 1
    };
    /// Takes the ways to say each answer, and what a recogniser of another kind has understood:
    /// then it is only about that. Nothing when no answer is like the sound.
    std::optional<Finding> find(std::span<const int16_t> sound, const QList<QStringList> &answers,
                                const QString &understood = {});

private:
    AnswerCheck(SphinxDecoder decoder, Language language);

    // For each frame; nothing when they don't fit at all.
    using Fit = std::optional<double>;
    Fit fitOfAnything(std::span<const int16_t> sound);
    /// Leaves the way that fits best in `text_`.
    Fit fitOf(const QStringList &ways, std::span<const int16_t> sound);
    Fit decode(std::span<const int16_t> sound);

    SphinxDecoder decoder_;
    Language language_;
    QString text_;
};

} // namespace vebo
