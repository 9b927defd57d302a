#pragma once

#include <optional>

#include <QString>

/// Finds the questions among overheard sentences. It goes by their words, since recognisers write
/// no question marks.
namespace vebo::QuestionDetector {

struct Candidate {
    enum class Kind {
        question,
        fragment, ///< a plain sentence, of which only a model can say whether it asks for something
    };
    Kind kind;
    QString text; ///< as it was written, without fillers at its start
};

std::optional<Candidate> classify(const QString &text);

/// What follows "let's talk about" and the like.
std::optional<QString> announcedTopic(const QString &text);

} // namespace vebo::QuestionDetector
