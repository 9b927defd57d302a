#pragma once

#include <QString>

namespace vebo {

/// What a brain says when it is asked what is missing, in lines such as "ANSWER: six days" and
/// "CANNOT: book a taxi".
struct LabelledAnswer {
    QString answer, refusal, question;
    QString words; ///< behind WORDS
    bool isLabelled = false;
    bool areWordsEnough = false; ///< nothing was to be done, or nobody says otherwise

    explicit LabelledAnswer(const QString &given);
    /// "NONE", which is for nobody's ears
    static bool isNothing(const QString &text);

    QString spoken() const;
};

} // namespace vebo
