#pragma once

#include <optional>

#include "answers/conversation/overheard_words.h"
#include "base/clock.h"

namespace vebo {

/// Puts a question together again that a pause has cut in two.
class QuestionJoiner {
public:
    struct Joined {
        QString text;
        bool joined = false; ///< the sentence before stands at its start
    };
    Joined join(const QString &text, SpeakerOrigin origin, milliseconds now);

    /// It ends with a word like "and" or "the".
    static bool isDangling(const QString &text);

private:
    struct Sentence {
        QString text;
        SpeakerOrigin origin;
        milliseconds at;
    };
    std::optional<Sentence> last_;
};

} // namespace vebo
