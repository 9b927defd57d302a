#pragma once

#include "brains/tool_brain.h"

namespace vebo {

/// The beginning of an answer that may only announce a deed. It is held back until the deed is
/// done, for Vebo then tells of it. Whoever writes more than an announcement answers, and is heard
/// at once.
class HeldAnswer {
public:
    HeldAnswer(bool mayAnnounce, SentenceHandler say)
        : longest_(mayAnnounce ? longestAnnouncement : longestWord)
        , say_(std::move(say)) {}
    Q_DISABLE_COPY_MOVE(HeldAnswer)

    bool isHeard() const { return !heard_.isEmpty(); }
    /// The words before a call come last, and may guess what that will find out: they are held
    /// back, too.
    void settle(TurnResult &result) const {
        const QString heard = heard_.join(' ');
        const bool isMore = isHeard() && result.text.startsWith(heard) &&
                            result.text.size() > heard.size() + longestWord;
        result.isHeard = isHeard() && !isMore;
        result.heard = isMore ? heard : QString();
    }

    SentenceHandler listener() {
        return [this](const QString &sentence) {
            held_ += sentence;
            if (!isHeard() && held_.join(' ').size() <= longest_)
                return;
            heard_ += held_;
            for (const QString &one : std::exchange(held_, {}))
                say_(one);
        };
    }

    static constexpr qsizetype longestAnnouncement = 250;

    static constexpr qsizetype longestWord = 8; ///< "Done.", which tells nothing

private:
    qsizetype longest_;
    SentenceHandler say_;
    QStringList held_, heard_;
};

} // namespace vebo
