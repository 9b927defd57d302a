#pragma once

#include "brains/tool_brain.h"

namespace vebo {

/// The beginning of an answer that may only announce a deed. It is held back until the deed is
/// done, for Vebo then tells of it. Whoever writes more than an announcement answers, and is heard
/// at once.
class HeldAnswer {
public:
    HeldAnswer(bool mayAnnounce, SentenceHandler say)
        : holds_(mayAnnounce)
        , say_(std::move(say)) {}
    Q_DISABLE_COPY_MOVE(HeldAnswer)

    bool isHeard() const { return isHeard_; }

    SentenceHandler listener() {
        return [this](const QString &sentence) {
            held_ += sentence;
            holds_ = holds_ && held_.join(' ').size() <= longestAnnouncement;
            if (holds_)
                return;
            isHeard_ = true;
            for (const QString &one : std::exchange(held_, {}))
                say_(one);
        };
    }

    static constexpr qsizetype longestAnnouncement = 250;

private:
    bool holds_;
    bool isHeard_ = false;
    SentenceHandler say_;
    QStringList held_;
};

} // namespace vebo
