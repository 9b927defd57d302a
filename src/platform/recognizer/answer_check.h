#pragma once

#include <memory>
#include <optional>
#include <span>

#include <QStringList>

#include "base/text.h"

struct ps_decoder_s;

namespace vebo {

/// Finds out whether an answer was really said, with pocketsphinx: it is compared with the other
/// answers, and with the sounds that fit best, whether they make words or not.
class AnswerCheck {
public:
    /// The model is the English one. Nothing when it can't be read.
    static std::unique_ptr<AnswerCheck> load(const QString &modelFolder, Language language);
    AnswerCheck(const AnswerCheck &) = delete;
    AnswerCheck &operator=(const AnswerCheck &) = delete;
    ~AnswerCheck();

    /// Takes what a recogniser has understood, and the ways to say each answer.
    bool isSaid(const QString &text, std::span<const int16_t> sound,
                const QList<QStringList> &answers);

private:
    AnswerCheck(ps_decoder_s *decoder, Language language);

    // For each frame; nothing when they don't fit at all.
    using Fit = std::optional<double>;
    Fit fitOfAnything(std::span<const int16_t> sound);
    Fit fitOf(const QStringList &ways, std::span<const int16_t> sound);
    Fit decode(std::span<const int16_t> sound);

    ps_decoder_s *decoder_;
    Language language_;
};

} // namespace vebo
