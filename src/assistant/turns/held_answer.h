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

    bool isHeard() const { return isHeard_; }

    SentenceHandler listener() {
        return [this](const QString &sentence) {
            held_ += sentence;
            if (!isHeard_ && held_.join(' ').size() <= longest_)
                return;
            isHeard_ = true;
            for (const QString &one : std::exchange(held_, {}))
                say_(one);
        };
    }

    static constexpr qsizetype longestAnnouncement = 250;

    static constexpr qsizetype longestWord = 8; ///< "Done.", which tells nothing

private:
    qsizetype longest_;
    bool isHeard_ = false;
    SentenceHandler say_;
    QStringList held_;
};

} // namespace vebo
