#pragma once

#include <memory>
#include <span>

#include <QStringList>

struct ps_decoder_s;

namespace vebo {

/// Finds out which of the expected answers was said, with pocketsphinx: each is compared with the
/// others, and with the sounds that fit best, whether they make words or not.
class AnswerCheck {
public:
    /// The model is the English one. Nothing when it can't be read.
    static std::unique_ptr<AnswerCheck> load(const QString &modelFolder);
    AnswerCheck(const AnswerCheck &) = delete;
    AnswerCheck &operator=(const AnswerCheck &) = delete;
    ~AnswerCheck();

    /// Takes the ways to say each answer, and gives one of them, or nothing when it may as well
    /// have been something else: a recogniser must have understood the same answer.
    QString hear(std::span<const int16_t> sound, const QList<QStringList> &answers,
                 const QString &understood);

private:
    explicit AnswerCheck(ps_decoder_s *decoder);

    struct Fit {
        QString text;
        double score = 0; ///< for each frame
    };
    Fit fitOfAnything(std::span<const int16_t> sound);
    Fit fitOf(const QStringList &ways, std::span<const int16_t> sound);
    Fit decode(std::span<const int16_t> sound);

    ps_decoder_s *decoder_;
};

} // namespace vebo
